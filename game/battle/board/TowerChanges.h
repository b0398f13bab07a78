#pragma once

namespace TDCore {

class UnitTower;

/// A tower becomes another one on its node. The master does it; a guest lets his tower rest until its successor comes.
class TowerChanges {
public:
    /// A level down, with its running state. From the lowest level it is gone.
    static void Demote(UnitTower& tower);
    static void Promote(UnitTower& tower);
    /// Into a random card, a level up.
    static void Grow(UnitTower& tower);
    /// Into a random card of a random level; the cracked sprout goes one level up or down.
    static void RandomSprout(UnitTower& tower);
    /// Into a random card of its level.
    static void Transform(UnitTower& tower);
};

} // namespace TDCore
