#pragma once

namespace TDCore {

class UnitTower;

/// Replaces a tower with another one on its node. Only the master does this.
class TowerChanges {
public:
    /// Lowers the level by one and keeps the tower's running state. A tower of the lowest level is removed.
    static void Demote(UnitTower& tower);
    static void Promote(UnitTower& tower);
    /// Turns the tower into a random card, one level higher.
    static void Grow(UnitTower& tower);
    /// Turns the tower into a random card of a random level, which for a cracked sprout is one higher or lower.
    static void RandomSprout(UnitTower& tower);
    /// Turns the tower into a random card of the same level.
    static void Transform(UnitTower& tower);
};

} // namespace TDCore
