#pragma once

#include "game/battle/board/TowerContract.h"

#include <optional>

namespace TDCore {

class IMergeEffect;

/// A merge: one tower is dropped on another. Usually both are removed, and a random card of the next level appears on
/// the target's node. A merge effect can change this through the fields below, and so can listeners of
/// `TowerManager::ModifyMergeResult`.
class Merge {
public:
    enum class Verdict { Allowed, NoPair, Stunned, OtherLevel, OtherCard, HighestLevel };
    static Verdict Test(const UnitTower& dragged, const UnitTower& target);
    static bool CanMergeTower(const UnitTower& dragged, const UnitTower& target) {
        return Test(dragged, target) == Verdict::Allowed;
    }
    /// Returns the effect that merging these towers would have, or nullptr for a plain merge.
    static const IMergeEffect* GetPriorityMergeEffect(const UnitTower& dragged, const UnitTower& target);

    Merge(UnitTower& dragged, UnitTower& target) : dragged(dragged), target(target), isPlayer(target.IsPlayer) {}
    /// Returns false if a listener of `onPreprocessMergeE` has cancelled the merge by clearing `target.isMerging`.
    bool Run();
    /// Called on a guest to show and count a merge that the master runs.
    void Follow();
    /// Shows that the merge has built its random card. Call this while both merged towers still exist. `result` is the
    /// tower that now stands on the target's node, or nullptr if that node has no new tower.
    void ShowResult(UnitTower* result) const;

    UnitTower& dragged;
    UnitTower& target;
    const bool isPlayer;
    const IMergeEffect* effect = nullptr;
    bool destroyOldTower = true, destroyTargetTower = true;
    std::optional<TowerContract> effectResult;
    std::optional<TowerContract> regularResult; ///< The card is drawn when the tower is built.

    /// Raised while both merged towers still exist. Effects may have built other towers.
    inline static engine::Event<const Merge&> onSettledE;

    // These are for merge effects.
    /// Returns the tower that has this effect, or the dragged one if both have it.
    UnitTower& Holder(MergeEffect kind) const { return dragged.mergeEffect == kind ? dragged : target; }
    UnitTower& PartnerOf(const UnitTower& tower) const { return &tower == &dragged ? target : dragged; }
    void Keep(const UnitTower& tower) { (&tower == &dragged ? destroyOldTower : destroyTargetTower) = false; }
    /// Returns the contract, changed so that it replaces the towers that the merge removes.
    TowerContract WithReplacedTowers(TowerContract contract) const;
    /// Lets one of the towers keep its card and running state, but continue at another level on the target's node. If
    /// the level is below 0, the tower is removed.
    void LevelUpTowerToValue(UnitTower& tower, int level);

private:
    void StartBoardEffect() const;
    TowerContract GetRegularMergeContract() const;
    void BuildAndRecord();
    void Count() const;
    void Finish(UnitTower& tower, bool destroy) const;
};

} // namespace TDCore
