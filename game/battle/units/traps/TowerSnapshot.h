#pragma once

#include "engine/core/Ref.h"
#include "game/battle/units/attack/Recycled.h"

namespace TDCore {

class Unit;
class UnitTower;

/// A copy of a tower, with which its traps attack, so that they stay as strong when the tower itself is merged or sold.
/// Traps with the same card, side, level and upgrades can share a copy.
class TowerSnapshot {
public:
    using Shared = Recycled<TowerSnapshot>;
    static Shared Of(Unit& source);
    /// Makes the next trap take a new copy.
    static void Forget(const Shared& tower);

    static void ForgetAll() { Live().clear(); }

    UnitTower* Get() const;
    void Clear() {} // the object is kept for the next tower

private:
    struct Key {
        int prefabID = -1;
        bool isPlayer = false;
        int level = 0, upgrades = 0;
        bool operator==(const Key&) const = default;
    };
    void CopyFrom(Unit& source);
    static std::vector<Shared>& Live();

    Key key;
    engine::Ref<UnitTower> tower;
};

} // namespace TDCore
