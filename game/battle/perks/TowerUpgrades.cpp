/*
 * Sells tower upgrades and keeps both sides' levels in step between the two devices. Buy and
 * Repeat both go through Upgrade, which checks the price, purchases the perks and raises the
 * level. When the local player buys, Buy also records the action and announces the card to the
 * other device, where OnUpgradeTower applies it to the opponent's side.
 */
#include "game/battle/perks/TowerUpgrades.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/MergeGameStatTracker.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/PerkManager.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/multiplayer/state/PUNResourceTracker.h"
#include "game/opponents/recordings/CassetteRecorder.h"

namespace TDCore {

static const engine::Registered<TowerUpgrades> registeredTowerUpgrades;

// Levels are stored by deck position, so a slot must lie within both the fixed array and the
// actual deck, which may be shorter.
static bool IsSlot(bool isPlayer, int slot) {
    return slot >= 0 && slot < MatchSide::deckSize && slot < std::ssize(GameController::match.Side(isPlayer).deck);
}

static void OnUpgradeTower(const Sender& sender, int cardId) {
    // This device has already applied its own upgrade, and would otherwise give it to the opponent
    // as well.
    if (sender.isLocal) return;
    // The master knows what the guest can pay. The guest's count of the master's hammers may be outdated, so the guest
    // only repeats the upgrade.
    const int slot = GameController::match.opponent.SlotOf(cardId);
    if (sender.isMaster) TowerUpgrades::Repeat(false, slot);
    else TowerUpgrades::Buy(false, slot);
}
static const RemoteCall<&OnUpgradeTower> upgradeTower{NetworkGameEvent::UpgradeTower, From::Anyone};

int TowerUpgrades::LevelOfSlot(bool isPlayer, int slot) {
    if (!Available() || !IsSlot(isPlayer, slot)) return 0;
    return (isPlayer ? Instance()->playerLevels : Instance()->opponentLevels)[slot];
}

int TowerUpgrades::Level(bool isPlayer, int prefabID) {
    return LevelOfSlot(isPlayer, GameController::match.Side(isPlayer).SlotOf(Tower_DB::GetStaticId(prefabID)));
}

std::optional<int> TowerUpgrades::PriceOf(bool isPlayer, int slot) {
    const int level = LevelOfSlot(isPlayer, slot);
    // LevelOfSlot returns 0 for an invalid slot too, so the slot is checked again here. At
    // maxLevel, which is 4, UpgradeCost has no entry left.
    if (!Available() || !IsSlot(isPlayer, slot) || level == maxLevel) return {};
    return UpgradeCost[level];
}

bool TowerUpgrades::CanBuy(bool isPlayer, int slot) {
    const std::optional<int> price = PriceOf(isPlayer, slot);
    return price && RscManager::HasSufficientRsc(*price, isPlayer);
}

bool TowerUpgrades::AnyLeft(bool isPlayer) {
    for (int slot = 0; slot < MatchSide::deckSize; ++slot)
        if (PriceOf(isPlayer, slot)) return true;
    return false;
}

bool TowerUpgrades::Buy(bool isPlayer, int slot) {
    if (!Upgrade(isPlayer, slot, true)) return false;
    // The rest concerns only the local player. Announcing an opponent's upgrade would send it back
    // as one of ours.
    if (!isPlayer) return true;
    const int cardId = GameController::match.player.deck[slot].id;
    CassetteRecorder::RecordAction(fmt::format("Purchase perk:{}", cardId));
    MergeGameStatTracker::TowerPoweredUp(LevelOfSlot(true, slot), maxLevel);
    // Upgrade has already raised the level, so the price belongs to the level below. After the
    // first upgrade the level is 1, and Announce gets 0, which stands for 100 hammers.
    Announce(slot, LevelOfSlot(true, slot) - 1);
    if (GameController::IsTutorialGame()) onTutorialActionE(TutorialStep::UpgradedTower);
    return true;
}

void TowerUpgrades::Announce(int slot, int fromLevel) {
    upgradeTower.ToOthers(GameController::match.player.deck.at(slot).id);
    PUNResourceTracker::NoteRequest(UpgradeCost.at(fromLevel), false);
}

bool TowerUpgrades::Repeat(bool isPlayer, int slot) { return Upgrade(isPlayer, slot, false); }

bool TowerUpgrades::Upgrade(bool isPlayer, int slot, bool mustPay) {
    const std::optional<int> price = PriceOf(isPlayer, slot);
    // A price also proves that the slot is valid and the level below the maximum, so both can be
    // used as indices below.
    if (!price || !GameControl::IsReady() || GameControl::IsGameOver()) return false;
    const int prefabID =
        Tower_DB::GetByPlayerInfoStaticID(GameController::match.Side(isPlayer).deck[slot].id)->prefabID;
    int& level = (isPlayer ? Instance()->playerLevels : Instance()->opponentLevels)[slot];
    // The level rises only once the purchase has succeeded. At level 1, this takes the perks at
    // index 1 for 200 hammers, and the event then reports level 2.
    if (!PerkManager::PurchasePerkList(Tower_DB::PerksOf(prefabID).upgrades.at(level), *price, isPlayer, mustPay))
        return false;
    TowerManager::PlayUpgradeTowerAnim(isPlayer, prefabID);
    onTowerUpgradedE(++level, prefabID, isPlayer);
    return true;
}

} // namespace TDCore
