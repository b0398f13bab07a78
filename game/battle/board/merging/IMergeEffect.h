#pragma once

#include "game/battle/board/TowerType.h"

namespace TDCore {

class Merge;
class UnitTower;

/// What a tower adds to a merge, or does in its place. An effect has no state: its file holds the one object of it,
/// which is found by the `MergeEffect` that it was made with. A tower's script may supply one of its own.
class IMergeEffect {
public:
    /// When both towers have an effect, the earlier one happens; of equal ones, the dragged tower's.
    enum class Priority { Melts, Replaces, Adds };

    IMergeEffect() = default;
    explicit IMergeEffect(MergeEffect kind, Priority priority = Priority::Adds);
    /// For all towers of a type, whatever their `mergeEffect` says.
    explicit IMergeEffect(TowerType type);
    virtual ~IMergeEffect() = default;

    virtual bool CanTrigger(const UnitTower& dragged, const UnitTower& target) const {
        return CanStandardMerge(dragged, target);
    }
    /// True when the regular result is to be built as well.
    virtual bool Trigger(Merge& merge) const = 0;
    /// What it only shows and reports: on both devices, while both towers still stand.
    virtual void Show(const Merge&) const {}

    const MergeEffect kind = MergeEffect::Random;
    const Priority priority = Priority::Adds;

    /// None when the tower has none.
    static const IMergeEffect* GetEffect(const UnitTower& tower);
    /// The same level, and the same card or one wildcard.
    static bool CanStandardMerge(const UnitTower& dragged, const UnitTower& target);
    static bool OnlyOneHas(MergeEffect kind, const UnitTower& dragged, const UnitTower& target);
};

} // namespace TDCore
