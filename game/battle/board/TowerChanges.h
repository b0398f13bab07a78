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
    /// Turns the tower into a random card of a random level. The cracked sprout only rises or falls by one level.
    static void RandomSprout(UnitTower& tower);
    /// Turns the tower into a random card of the same level.
    static void Transform(UnitTower& tower);
};

} // namespace TDCore
