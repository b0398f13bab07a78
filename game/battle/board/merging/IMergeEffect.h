#pragma once

#include "game/battle/board/TowerType.h"

namespace TDCore {

class Merge;
class UnitTower;

/// Something that a tower does when it merges, in addition to the regular result or instead of it. Most effects
/// have no state, so their files create a single object, which is found by the `MergeEffect` or `TowerType` passed to
/// the constructor. A tower's script may supply an effect of its own.
class IMergeEffect {
public:
    /// If both towers have the same level and an effect, the effect whose priority is listed first runs, or in a tie
    /// the dragged tower's.
    enum class Priority { Melts, Replaces, Adds };

    IMergeEffect() = default;
    explicit IMergeEffect(MergeEffect kind, Priority priority = Priority::Adds);
    /// Creates an effect for all towers of a type, whatever their `mergeEffect` is.
    explicit IMergeEffect(TowerType type);
    virtual ~IMergeEffect() = default;

    virtual bool CanTrigger(const UnitTower& dragged, const UnitTower& target) const {
        return CanStandardMerge(dragged, target);
    }
    /// Runs the effect. Returns true if the regular result should be built as well.
    virtual bool Trigger(Merge& merge) const = 0;
    /// Shows and reports the effect. Runs on both devices, while both towers still exist.
    virtual void Show(const Merge&) const {}

    const MergeEffect kind = MergeEffect::Random;
    const Priority priority = Priority::Adds;

    /// Returns nullptr if the tower has no effect.
    static const IMergeEffect* GetEffect(const UnitTower& tower);
    /// Returns whether the towers have the same level, and either the same card or exactly one wildcard.
    static bool CanStandardMerge(const UnitTower& dragged, const UnitTower& target);
    static bool OnlyOneHas(MergeEffect kind, const UnitTower& dragged, const UnitTower& target);
};

} // namespace TDCore
