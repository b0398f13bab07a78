#pragma once

#include "engine/scene/Component.h"

#include <span>

namespace TDCore {

class Unit;

/// Lightning that jumps from one unit to the next.
class ChainedDamageVis : public engine::Component {
public:
    float bend = 0.2f; ///< How far the lightning strays from a straight line, in units.

    void InitializeChainedDamageVis(std::span<Unit* const> chain);
    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
