#include "game/battle/board/TowerManager.h"
#include "game/battle/board/merging/IMergeEffect.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/perks/LevelPerk.h"
#include "game/opponents/recordings/CassettePlayer.h"

#include <set>

namespace TDCore {

/// When a clone has turned into another tower, it changes back after a while, and must then recover before it can copy
/// again. Both devices run the timers, but only the master rebuilds towers.
class CloneShapeMemory : public LevelPerk {
public:
    float secondsUntilRevert = 0, secondsCloneRecovery = 0;

    void Describe(engine::Fields& f) override {
        LevelPerk::Describe(f);
        f("secondsUntilRevert", secondsUntilRevert)("secondsCloneRecovery", secondsCloneRecovery);
    }

private:
    void OnMergeSettled(const Merge& merge) override {
        if (merge.effect == nullptr || merge.effect->kind != MergeEffect::Duplicate) return;
        const UnitTower& clone = merge.Holder(MergeEffect::Duplicate);
        if (IsOfCard(clone)) pendingClones[clone.nodeID] = merge.PartnerOf(clone).PlayerInfoStaticId;
    }

    void OnTowerBuilt(UnitTower& tower) override {
        // A tower that changes back is removed only after its successor was built.
        const engine::Ref<UnitTower> former = std::exchange(copies[tower.nodeID], nullptr);
        if (const auto pending = pendingClones.extract(tower.nodeID)) {
            if (pending.mapped() != tower.PlayerInfoStaticId) return;
            copies[tower.nodeID] = &tower;
            StartRoutine(Revert(&tower));
        } else if (former && former->level == tower.level && IsOfCard(tower)) {
            ShowSign(tower);
            StartRoutine(Recover(&tower));
        }
    }

    void OnPreprocessMerge(UnitTower& dragged, UnitTower& target) override {
        if (IsOfCard(dragged) && IsOfCard(target)) return;
        for (UnitTower* tower : {&dragged, &target}) {
            if (!recovering.contains(tower)) continue;
            target.isMerging = false;
            ShowSignOnBoth(IsPlayer, tower->nodeID);
        }
    }

    engine::Routine Revert(engine::Ref<UnitTower> copy) {
        co_await engine::StepSeconds(secondsUntilRevert);
        if (!copy || copy->IsDestroyed() || GameControl::IsGameOver() || CassettePlayer::IsReplaying(IsPlayer))
            co_return;
        for (const UnitTower* card : TowerManager::GetDeck(IsPlayer))
            if (IsOfCard(*card)) TowerManager::ReplaceTower(*copy, card->prefabID);
    }

    engine::Routine Recover(engine::Ref<UnitTower> clone) {
        recovering.insert(clone);
        for (float left = secondsCloneRecovery; left > 0 && clone; left -= engine::Time::FixedStep()) {
            clone->scripts.sign.SetProgress(left, secondsCloneRecovery);
            co_await engine::NextStep();
        }
        if (clone) clone->scripts.sign.progress.reset();
        recovering.erase(clone);
    }

    std::map<int, int> pendingClones;             ///< For each node, the card that the clone there is about to become.
    std::map<int, engine::Ref<UnitTower>> copies; ///< For each node, the tower that its clone has become.
    std::set<engine::Ref<UnitTower>> recovering;
};

static const engine::Registered<CloneShapeMemory> registeredCloneShapeMemory;

} // namespace TDCore
