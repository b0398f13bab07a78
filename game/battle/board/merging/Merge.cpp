#include "game/battle/board/merging/Merge.h"

#include "game/battle/board/BoardRequests.h"
#include "game/battle/board/BoardVisuals.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/effects/BoardEffects.h"
#include "game/battle/board/merging/IMergeEffect.h"
#include "game/battle/looks/AudioBridge.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/RscManager.h"
#include "game/opponents/recordings/CassetteRecorder.h"

namespace TDCore {

// ---------------------------------------------------------------- which towers can merge

static bool IsAvailable(const UnitTower& tower) {
    return !tower.IsDestroyed() && !tower.isPreview && !tower.isMerging && !tower.guestDeleted;
}

Merge::Verdict Merge::Test(const UnitTower& dragged, const UnitTower& target) {
    using enum MergeEffect;
    const auto either = [&](MergeEffect kind) { return dragged.mergeEffect == kind || target.mergeEffect == kind; };

    if (&dragged == &target || dragged.IsPlayer != target.IsPlayer) return Verdict::NoPair;
    if (!IsAvailable(dragged) || !IsAvailable(target)) return Verdict::NoPair;
    if (dragged.IsStunned() || target.IsStunned()) return Verdict::Stunned;
    if (dragged.level != target.level) {
        const bool ignoresLevels = dragged.mergeEffect == Smelt || dragged.mergeEffect == Jolt;
        return ignoresLevels && GetPriorityMergeEffect(dragged, target) ? Verdict::Allowed : Verdict::OtherLevel;
    }
    if (either(Duplicate) || either(Swap) || dragged.mergeEffect == Smelt) return Verdict::Allowed;
    if (target.level >= target.HighestLevel()) return Verdict::HighestLevel;
    const bool fits =
        dragged.prefabID == target.prefabID || either(Supplement) || either(Wildcard) || either(Math) || either(Jolt);
    return fits ? Verdict::Allowed : Verdict::OtherCard;
}

const IMergeEffect* Merge::GetPriorityMergeEffect(const UnitTower& dragged, const UnitTower& target) {
    const auto triggered = [&](const UnitTower& holder) {
        const IMergeEffect* effect = IMergeEffect::GetEffect(holder);
        return effect != nullptr && effect->CanTrigger(dragged, target) ? effect : nullptr;
    };
    const IMergeEffect* ofDragged = triggered(dragged);
    // If the towers' levels differ, only the dragged tower's effect counts. Otherwise a jolt that is dragged onto a
    // swap or clone tower would trigger that tower's effect instead of its own.
    const IMergeEffect* ofTarget = dragged.level == target.level ? triggered(target) : nullptr;
    if (ofDragged == nullptr || ofTarget == nullptr) return ofDragged != nullptr ? ofDragged : ofTarget;
    return ofTarget->priority < ofDragged->priority ? ofTarget : ofDragged;
}

// ---------------------------------------------------------------- the merge

bool Merge::Run() {
    dragged.isMerging = target.isMerging = true;
    onPreprocessMergeE(dragged, target);
    if (!target.isMerging) {
        dragged.isMerging = false;
        return false;
    }

    StartBoardEffect();
    if (isPlayer) AudioBridge::OnTowerMerged(target.level);
    effect = GetPriorityMergeEffect(dragged, target);
    if (effect == nullptr || effect->Trigger(*this)) regularResult = GetRegularMergeContract();
    TowerManager::ModifyMergeResult(*this);
    if (effect != nullptr) effect->Show(*this);
    onSettledE(*this);
    BoardRequests::SendMerge(*this);

    BuildAndRecord();
    Finish(target, destroyTargetTower);
    Finish(dragged, destroyOldTower);
    if (const UnitTower* result = TowerManager::GetTowerOnNode(isPlayer, target.nodeID))
        TowerManager::LogTower(*result, "was built by a merge");

    Count();
    return true;
}

void Merge::Follow() {
    if (isPlayer) AudioBridge::OnTowerMerged(target.level);
    effect = GetPriorityMergeEffect(dragged, target);
    if (effect != nullptr) effect->Show(*this);
    onSettledE(*this);
    Count();
}

void Merge::ShowResult(UnitTower* result) const {
    (target.effectMerged.obj ? target : dragged).effectMerged.Spawn(target.GetPos());
    if (result != nullptr) onMergeTowerE(*result);
    onLevelIncreaseE(target, target.nodeID);
}

void Merge::Count() const {
    ++TowerManager::GetSide(isPlayer).towerMergeCount[dragged.prefabID];
    onMergeTowerE(dragged);
    if (GameController::IsTutorialGame()) onTutorialActionE(TutorialStep::TowerMerged);
}

void Merge::StartBoardEffect() const {
    if (dragged.mergeEffect == MergeEffect::Wildcard) BoardEffects::Start(target.mergeEffect, target);
    else if (target.mergeEffect == MergeEffect::Wildcard || target.mergeEffect == dragged.mergeEffect)
        BoardEffects::Start(dragged.mergeEffect, target);
}

TowerContract Merge::GetRegularMergeContract() const {
    TowerContract contract{.isPlayer = isPlayer, .nodeId = target.nodeID, .level = target.level + 1};
    if (const auto& checkBonus = TowerManager::Instance()->rules.checkMergeBonus) checkBonus(contract.level, isPlayer);
    return contract;
}

void Merge::BuildAndRecord() {
    int resultCard = -1, resultNode = -1;
    if (effectResult && effectResult->prefab != nullptr) {
        TowerManager::BuildWithoutPreProcess(WithReplacedTowers(*effectResult));
        resultCard = effectResult->CardId();
        resultNode = effectResult->nodeId;
    }
    if (const UnitTower* drawn =
            regularResult ? TowerManager::BuildRandomTower(WithReplacedTowers(*regularResult)) : nullptr) {
        resultCard = drawn->PlayerInfoStaticId;
        resultNode = target.nodeID;
        BoardVisuals::MergeVisualEffect(isPlayer, resultNode, target.PlayerInfoStaticId, resultCard);
        UnitTower* result = TowerManager::GetTowerOnNode(isPlayer, resultNode);
        if (result == &target) result = nullptr;
        BoardRequests::SendMergeResult(*this, result);
        ShowResult(result);
    }
    if (isPlayer)
        CassetteRecorder::RecordAction(fmt::format("Merge:{},{},{},{},{},{}", dragged.PlayerInfoStaticId,
                                                   dragged.nodeID, target.PlayerInfoStaticId, target.nodeID, resultCard,
                                                   resultNode));
}

void Merge::Finish(UnitTower& tower, bool destroy) const {
    if (destroy) TowerManager::RemoveTowerImmediate(tower);
    else tower.isMerging = false;
}

// ---------------------------------------------------------------- for merge effects

TowerContract Merge::WithReplacedTowers(TowerContract contract) const {
    contract.oldTower = destroyOldTower ? &dragged : nullptr;
    contract.otherOldTower = destroyTargetTower ? &target : nullptr;
    if (!contract.oldTower) std::swap(contract.oldTower, contract.otherOldTower);
    return contract;
}

void Merge::LevelUpTowerToValue(UnitTower& tower, int level) {
    if (tower.mergeEffect == MergeEffect::GainRsc) {
        RscManager::GainBonusRsc(tower.GetRscGain(), RscManager::GainType::RscTower, isPlayer);
        tower.effectMerged.Spawn(tower.GetPos());
    }
    BoardVisuals::VisualEffect(VisualEffectId::HelperEffect, isPlayer, target.nodeID);
    if (level < 0) return;

    if (tower.towerType == TowerType::Combo) TowerManager::IncrementComboTowerCount(isPlayer);
    effectResult = TowerContract::FromTower(tower);
    effectResult->nodeId = target.nodeID;
    effectResult->level = level;
    effectResult->towerArgs = tower.GenerateTowerArgs();
    onLevelIncreaseE(tower, target.nodeID);
}

} // namespace TDCore
