#pragma once

#include "game/battle/board/TowerContract.h"

#include <optional>

namespace TDCore {

class IMergeEffect;

/// One tower dropped on another. As a rule both go, and a random card of the next level takes the target's node; a
/// merge effect, and then whoever listens to `TowerManager::ModifyMergeResult`, may change that here.
class Merge {
public:
    enum class Verdict { Allowed, NoPair, Stunned, OtherLevel, OtherCard, HighestLevel };
    static Verdict Test(const UnitTower& dragged, const UnitTower& target);
    static bool CanMergeTower(const UnitTower& dragged, const UnitTower& target) {
        return Test(dragged, target) == Verdict::Allowed;
    }
    /// The effect that a merge of the two would have. None for a plain one.
    static const IMergeEffect* GetPriorityMergeEffect(const UnitTower& dragged, const UnitTower& target);

    Merge(UnitTower& dragged, UnitTower& target) : dragged(dragged), target(target), isPlayer(target.IsPlayer) {}
    /// False when a listener of `onPreprocessMergeE` has stopped it, by clearing the target's `isMerging`.
    bool Run();
    /// On a guest: shows and counts a merge that the master runs.
    void Follow();
    /// The drawn card has come, or was replaced at once (none), and the two have not gone yet.
    void ShowResult(UnitTower* result) const;

    UnitTower& dragged;
    UnitTower& target;
    const bool isPlayer;
    const IMergeEffect* effect = nullptr;
    bool destroyOldTower = true, destroyTargetTower = true;
    std::optional<TowerContract> effectResult;
    std::optional<TowerContract> regularResult; ///< Its card is drawn when it is built.

    /// All is settled, and nothing is built or removed yet.
    inline static engine::Event<const Merge&> onSettledE;

    // For effects.
    /// The one of the two that has this effect; the dragged one when both have.
    UnitTower& Holder(MergeEffect kind) const { return dragged.mergeEffect == kind ? dragged : target; }
    UnitTower& PartnerOf(const UnitTower& tower) const { return &tower == &dragged ? target : dragged; }
    void Keep(const UnitTower& tower) { (&tower == &dragged ? destroyOldTower : destroyTargetTower) = false; }
    /// Names the towers that go as those that the contract replaces.
    TowerContract WithReplacedTowers(TowerContract contract) const;
    /// One of the two keeps its card and its running state, and goes on at another level on the target's node. Below
    /// the lowest level nothing is left.
    void LevelUpTowerToValue(UnitTower& tower, int level);

private:
    void StartBoardEffect() const;
    TowerContract GetRegularMergeContract() const;
    void BuildAndRecord();
    void Count() const;
    void Finish(UnitTower& tower, bool destroy) const;
};

} // namespace TDCore
