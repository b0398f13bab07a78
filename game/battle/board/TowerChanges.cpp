/*
 * Swaps a tower for another on the same node by turning it into a contract, removing it and
 * building from that contract. Each change first asks `Begin`, so it happens on the master alone,
 * and `Vacate` does the removal. Anything that needs the old tower, such as its payout or its
 * running state, is taken before `Vacate`. A level below 0 means that nothing is built in its
 * place.
 */
#include "game/battle/board/TowerChanges.h"

#include "game/battle/board/BoardVisuals.h"
#include "game/battle/board/ItemConstants.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/effects/NukeLaunch.h"
#include "game/battle/fight/MatchRandom.h"
#include "game/battle/match/MergeGameStatTracker.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/core/utilities/NbRandom.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/opponents/CassetteController.h"
#include "game/opponents/recordings/CassettePlayer.h"

#include <numeric>

namespace TDCore {
namespace {

/// Relative frequency of each level, from the lowest up, if `useRandomSproutWeightedArray` is set.
constexpr std::array sproutLevelWeights{8, 8, 8, 8, 6, 3, 3};

/// Returns whether this device should change the tower now, and logs the change if so.
bool Begin(UnitTower& tower, std::string_view change) {
    // Callers must stop when this returns false. The first test keeps a tower that is already
    // destroyed from being replaced.
    if (tower.IsDestroyed() || !TowerManager::Available() || !RemoteCalls::IsMaster()) return false;
    TowerManager::LogTower(tower, change);
    return true;
}

/// Towers that pay hammers or launch a rocket when they merge also do so when they are demoted or transformed.
void Discharge(UnitTower& tower) {
    if (tower.mergeEffect == MergeEffect::GainRsc)
        RscManager::GainBonusRsc(tower.GetRscGain(), RscManager::GainType::RscTower, tower.IsPlayer);
    if (tower.mergeEffect == MergeEffect::Nuke) NukeLaunch::SpawnNuke(tower);
}

/// Removes the tower and returns a contract that would rebuild it at `level`.
TowerContract Vacate(UnitTower& tower, int level, bool showMergeEffect) {
    // The contract is filled before the removal because it reads the card, side and node from the
    // tower.
    TowerContract contract = TowerContract::FromTower(tower);
    contract.level = level;
    contract.playStandardMergeEffect = showMergeEffect;
    TowerManager::RemoveTowerImmediate(tower);
    return contract;
}

// A level of -1 removes the tower and shows the effect without building anything.
void SproutInto(UnitTower& tower, int level, VisualEffectId visual) {
    const TowerContract contract = Vacate(tower, level, true);
    BoardVisuals::VisualEffect(visual, tower.IsPlayer, tower.nodeID);
    if (level >= 0) TowerManager::BuildRandomTower(contract);
    // `tower.level` still holds the old level here, since only the contract was changed.
    if (level > tower.level) onLevelIncreaseE(tower, tower.nodeID);
}

int DrawSproutLevel(bool isPlayer) {
    const int levels = static_cast<int>(sproutLevelWeights.size());
    // Test requests use their own random source, so nothing is drawn from `MatchRandom` in that
    // case.
    if (isPlayer && NbRandom::TestRequestsUse()) return NbRandom::Range(0, levels);
    if (!TowerManager::Instance()->useRandomSproutWeightedArray) return MatchRandom::Get().Range(0, levels);
    int roll = MatchRandom::Get().Range(0, std::reduce(sproutLevelWeights.begin(), sproutLevelWeights.end()));
    // Subtracts one weight after another until the roll is used up. The weights add up to 44. A
    // roll of 34 leaves 26, 18, 10 and 2 after the first four, then -4, so the level is 4.
    int level = 0;
    while ((roll -= sproutLevelWeights.at(level)) >= 0) ++level;
    return level;
}

} // namespace

void TowerChanges::Demote(UnitTower& tower) {
    if (CassettePlayer::IsReplaying(tower.IsPlayer) || !Begin(tower, "is demoting")) return;
    Discharge(tower);
    tower.effectDemoted.Spawn(tower.GetPos());
    // Must be taken before `Vacate` removes the tower.
    TowerArgs args = tower.GenerateTowerArgs();
    TowerContract contract = Vacate(tower, tower.level - 1, false);
    contract.towerArgs = std::move(args);
    if (contract.level >= 0) TowerManager::BuildTower(std::move(contract));
}

// The new tower starts afresh, as no cooldown, ammunition or arguments are passed on. At the
// card's highest level, `BuildTower` limits the level, so the tower is rebuilt as it was.
void TowerChanges::Promote(UnitTower& tower) {
    if (!Begin(tower, "is promote")) return;
    TowerManager::BuildTower(Vacate(tower, tower.level + 1, false));
    onLevelIncreaseE(tower, tower.nodeID);
}

void TowerChanges::Grow(UnitTower& tower) {
    if (Begin(tower, "is in growth")) SproutInto(tower, tower.level + 1, VisualEffectId::SproutEffect);
}

static void CountSprout(const Sender& sender, bool isPlayer) {
    MergeGameStatTracker::RandomSproutTransform(sender.Side(isPlayer));
}
static const RemoteCall<&CountSprout> sproutTransformed{"RandomSproutTransformed", From::Master};

void TowerChanges::RandomSprout(UnitTower& tower) {
    if (CassettePlayer::IsReplaying(tower.IsPlayer) || !Begin(tower, "is in growth")) return;
    if (tower.prefabID != ItemConstants::CRACKED_SPROUT_PREFAB_ID) {
        SproutInto(tower, DrawSproutLevel(tower.IsPlayer), VisualEffectId::RandomSproutEffect);
        sproutTransformed.ToAll(tower.IsPlayer);
        return;
    }
    // The roll is 0 to 99, so `customStat` is the chance of success in percent: 60 succeeds for
    // the rolls 0 to 59. A failure at level 0 leaves the node empty.
    const int roll = CassetteController::GetRandom(tower.IsPlayer, SpawnManager::IsBossWave()).Range(0, 100);
    if (tower.Get(&Stats::customStat) > static_cast<float>(roll))
        SproutInto(tower, tower.level + 1, VisualEffectId::CrackedSproutSuccess);
    else SproutInto(tower, tower.level - 1, VisualEffectId::CrackedSproutFail);
}

void TowerChanges::Transform(UnitTower& tower) {
    if (CassettePlayer::IsReplaying(tower.IsPlayer) || !Begin(tower, "is transforming")) return;
    Discharge(tower);
    // The merge effect accompanies the payout, so other towers transform without it.
    if (tower.mergeEffect == MergeEffect::GainRsc) tower.effectMerged.Spawn(tower.GetPos());
    TowerManager::BuildRandomTower(Vacate(tower, tower.level, false));
}

} // namespace TDCore
