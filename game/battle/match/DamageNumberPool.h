#pragma once

#include "engine/core/Color.h"

namespace TDCore {

class Unit;

/// The numbers that rise from units that were hit.
class DamageNumberPool {
public:
    static void Show(Unit& owner, int damage, bool isCritical, const engine::Color& colour);
};

} // namespace TDCore
