#pragma once

#include "engine/scene/Component.h"

#include <span>

namespace TDCore {

class Unit;

/// Lightning that jumps from one unit to the next.
class ChainedDamageVis : public engine::Component {
public:
    void InitializeChainedDamageVis(std::span<Unit* const> chain);
};

} // namespace TDCore
