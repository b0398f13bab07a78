#include "game/battle/perks/TowerUpgrades.h"

#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/PerkManager.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/opponents/CassettePlayer.h"

namespace TDCore {

static const engine::Registered<TowerUpgrades> registered;

engine::Ref<TowerUpgrades> TowerUpgrades::instance;

void TowerUpgrades::OnCreate() { instance = this; }

static bool IsSlot(bool isPlayer, int slot) {
    return slot >= 0 && slot < MatchSide::deckSize && slot < std::ssize(GameController::match.Side(isPlayer).deck);
}

int TowerUpgrades::LevelOfSlot(bool isPlayer, int slot) {
    if (!instance || !IsSlot(isPlayer, slot)) return 0;
    return (isPlayer ? instance->playerLevels : instance->opponentLevels)[slot];
}

int TowerUpgrades::Level(bool isPlayer, int prefabID) {
    const MatchSide& side = GameController::match.Side(isPlayer);
    const MatchCard* card = side.FindCard(Tower_DB::GetStaticId(prefabID));
    return card != nullptr ? LevelOfSlot(isPlayer, static_cast<int>(card - side.deck.data())) : 0;
}

std::optional<int> TowerUpgrades::PriceOf(bool isPlayer, int slot) {
    const int level = LevelOfSlot(isPlayer, slot);
    if (!instance || !IsSlot(isPlayer, slot) || level == maxLevel) return {};
    return UpgradeCost[level];
}

bool TowerUpgrades::CanBuy(bool isPlayer, int slot) {
    const std::optional<int> price = PriceOf(isPlayer, slot);
    return price && RscManager::HasSufficientRsc(*price, isPlayer);
}

bool TowerUpgrades::Buy(bool isPlayer, int slot) {
    if (!Upgrade(isPlayer, slot, true)) return false;
    if (!isPlayer) return true;
    MatchRecorder::RecordAction(fmt::format("Purchase perk:{}", GameController::match.player.deck[slot].id));
    if (GameController::IsTutorialGame()) onTutorialActionE(TutorialStep::UpgradedTower);
    return true;
}

bool TowerUpgrades::Repeat(bool isPlayer, int slot) { return Upgrade(isPlayer, slot, false); }

bool TowerUpgrades::Upgrade(bool isPlayer, int slot, bool mustPay) {
    const std::optional<int> price = PriceOf(isPlayer, slot);
    if (!price || !GameControl::IsReady() || GameControl::IsGameOver()) return false;
    const int prefabID =
        Tower_DB::GetByPlayerInfoStaticID(GameController::match.Side(isPlayer).deck[slot].id)->prefabID;
    int& level = (isPlayer ? instance->playerLevels : instance->opponentLevels)[slot];
    if (!PerkManager::PurchasePerkList(Tower_DB::PerksOf(prefabID).upgrades.at(level), *price, isPlayer, mustPay))
        return false;
    onTowerUpgradedE(++level, prefabID, isPlayer);
    return true;
}

} // namespace TDCore
