/*
 * Carries out parsed actions on the other side's board, with one `Play` overload for each type of
 * action. Most overloads translate the recorded node, find the tower there and pass it to the
 * board's managers. Only building and deleting share state: a count of recorded towers per node,
 * which tells a deletion whether it means the current tower or one that was already replaced. The
 * values should come from `Recorded::Parse`, because the casts and card lookups here rely on its
 * checks.
 */
#include "game/opponents/recordings/ReplayedBoard.h"

#include "game/battle/board/BoardVisuals.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/effects/BoardEffects.h"
#include "game/battle/board/effects/LeylineController.h"
#include "game/battle/board/effects/NukeLaunch.h"
#include "game/battle/board/scripts/cards/RageScript.h"
#include "game/battle/match/GameController.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/multiplayer/Sender.h"

using namespace TDCore;

// The board's functions take this as their player flag, so false selects the other side.
static constexpr bool side = false;

// Keeps -1 as it is, because it means "no node" and has no counterpart to translate to.
static int Here(int recordedNode) { return recordedNode < 0 ? -1 : TowerManager::NodeTranslator(recordedNode); }

UnitTower* ReplayedBoard::TowerOn(int recordedNode) { return TowerManager::GetTowerOnNode(side, Here(recordedNode)); }

void ReplayedBoard::Play(const Recorded::Build& build) {
    // For example, a merge on an occupied node raises the count from 1 to 2, and the old tower is
    // removed right here. The deletion that follows lowers it to 1 and leaves the new tower alone.
    // Only the next deletion reaches 0 and removes it.
    ++recordedTowers.at(build.node);
    if (UnitTower* old = TowerOn(build.node)) TowerManager::RemoveTowerImmediate(*old);
    // Skills can change a new tower before it is built. The recorded values include that, so skip it here.
    TowerManager::BuildWithoutPreProcess({.prefab = Tower_DB::GetByPlayerInfoStaticID(build.card),
                                          .isPlayer = side,
                                          .nodeId = Here(build.node),
                                          .level = build.level,
                                          .useRsc = build.useRsc && !GameController::IsTutorialGame(),
                                          .playStandardMergeEffect = build.showMergeEffect,
                                          .remainingAmmo = build.remainingAmmo,
                                          .cooldown = build.cooldown});
    // This follows the recorded flag, so the counter also rises in a tutorial, where the build
    // itself gets false.
    if (build.useRsc) ++TowerManager::GetSide(side).spawnCounter;
}

void ReplayedBoard::Play(const Recorded::Delete& removal) {
    int& towers = recordedTowers.at(removal.node);
    // A deletion without a recorded build must not leave -1 behind. The next build would then give
    // 0 and a replacement 1, so the deletion of the old tower would reach 0 and remove the new
    // one.
    towers = std::max(towers - 1, 0);
    UnitTower* tower = TowerOn(removal.node);
    if (towers == 0 && tower != nullptr) TowerManager::RemoveTowerImmediate(*tower);
}

void ReplayedBoard::Play(const Recorded::Merge& merge) {
    // The effect appears on the resulting tower, so that tower must already have been built when
    // this action is played.
    const UnitTower* result = merge.resultNode >= 0 ? TowerOn(merge.resultNode) : nullptr;
    if (result == nullptr || merge.resultCard < 0) return;
    // Only cards with a random merge show this effect. The lookup can't return null for a parsed
    // action, because `Parse` rejects unknown cards.
    if (Tower_DB::GetByPlayerInfoStaticID(merge.targetCard)->mergeEffect != MergeEffect::Random) return;
    result->effectMerged.Spawn(result->GetPos());
    BoardVisuals::MergeVisualEffect(side, result->nodeID, merge.targetCard, merge.resultCard);
}

void ReplayedBoard::Play(const Recorded::Refill& refill) {
    if (UnitTower* tower = TowerOn(refill.node)) TowerManager::RefillTowerAmmo(*tower);
}

void ReplayedBoard::Play(const Recorded::IncrementCombo&) { TowerManager::IncrementComboTowerCount(side); }

void ReplayedBoard::Play(const Recorded::LaunchNuke& nuke) {
    if (const UnitTower* tower = TowerOn(nuke.node)) NukeLaunch::SpawnNuke(*tower);
}

void ReplayedBoard::Play(const Recorded::WolfEffect& wolf) {
    if (UnitTower* tower = TowerOn(wolf.node)) BoardEffects::SetupWolfEffect(*tower);
}

void ReplayedBoard::Play(const Recorded::VisualEffect& visual) {
    // `Parse` limits the number to the known effects, which makes this cast valid.
    BoardVisuals::VisualEffect(static_cast<VisualEffectId>(visual.effect), side, Here(visual.node));
}

void ReplayedBoard::Play(const Recorded::TimeTriggered& trigger) {
    // Towers with a timer act by themselves in a replay, too. Rage also depends on the creeps, which differ, so this
    // only makes the tower ready for it.
    const UnitTower* tower = TowerOn(trigger.node);
    // The script may sit on a child object. Towers without it are left alone.
    if (auto* rage = tower != nullptr ? tower->object->GetComponentInChildren<RageScript>() : nullptr)
        rage->SkipCalming();
}

void ReplayedBoard::Play(const Recorded::BonusRsc& bonus) {
    RscManager::Amounts gain{bonus.hammers};
    RscManager::MatchRscList(gain, 0);
    RscManager::GainRsc(gain, RscManager::GainType::RscTower, side);
}

void ReplayedBoard::Play(const Recorded::PurchasePerk& upgrade) {
    // The recording names a card, but upgrades are repeated by slot, so the card is looked up
    // among the opponent's.
    TowerUpgrades::Repeat(side, GameController::match.opponent.SlotOf(upgrade.card));
}

// ---------------------------------------------------------------- leylines

void ReplayedBoard::Play(const Recorded::LeylineState& leyline) {
    // The state was limited to `Powered` when the line was parsed, so the cast gives a known
    // state.
    if (UnitTower* tower = TowerOn(leyline.node))
        LeylineController::Instance()->SetLeylineState(*tower, static_cast<LeylineController::State>(leyline.state));
}

void ReplayedBoard::Play(const Recorded::LeylineAttack& attack) {
    if (UnitTower* tower = TowerOn(attack.node))
        LeylineController::Instance()->Attack(*tower, attack.targetCount, attack.isPowered);
}

void ReplayedBoard::Play(const Recorded::LeylineMarker& marker) {
    // Unlike the other leyline actions, this one needs no tower. A marker that isn't on a node
    // passes -1 through `Here`.
    LeylineController::Instance()->SetMarkerState(Sender(), side, marker.index, marker.isActive, marker.isFilled,
                                                  Here(marker.node));
}
