#pragma once

#include "game/battle/units/traps/TrapObject.h"

namespace TDCore {

/// An atom that circles its tower permanently and hits the creeps in its way.
class AtomicTrap : public TrapObject {
public:
    void InitAtomicTrap(Unit& tower, int level);

protected:
    void DestroyTrap() override {} // the tower removes its atoms
};

} // namespace TDCore
