/*
 * Turns events of the collection into analytics. Each function fills a fresh PlayerStat, packs
 * several numbers into its text fields with underscores between them, and sends it under an event
 * name. The order of the numbers is the format, so a changed order changes the meaning of the
 * reports.
 */
#include "game/cards/inventory/CardReports.h"

#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/cards/catalog/PlayerInfoStatic.h"

void Report::CardUnlocked(const PlayerInfoStatic& card) {
    PlayerStat stat;
    stat.counter = StatConsts::counterGrant;
    stat.type = "unlock_card";
    stat.endState = std::to_string(card.id);
    stat.SendEvent(StatConsts::search);
    // The same filled report goes out a second time under another name, so a legendary card causes
    // two events.
    if (card.rarity == "Legendary") stat.SendEvent("Legendary_Unlocked");
}

void Report::CardUpgraded(const PlayerInfoStatic& card, int copies, int coins, int experience) {
    PlayerStat stat;
    stat.counter = StatConsts::counterGrant;
    stat.type = "upgrade_card";
    // Coins are negative because they were spent: 100 coins and 20 experience give
    // "-100_0_0_20_0".
    stat.gameMode = fmt::format("{}_0_0_{}_0", -coins, experience);
    stat.endState = fmt::format("{}_{}", card.id, copies);
    // CardUpgrades::Step raises the level before it reports, so this is the level after the
    // upgrade.
    stat.currentLevel = card.DisplayLevel();
    stat.SendEvent(StatConsts::search);
}

void Report::UpgradeUnaffordable(const PlayerInfoStatic& card) {
    PlayerStat stat;
    stat.counter = "pinch";
    stat.type = "upgrade_card";
    stat.gameMode = fmt::format("{}_0_0_0_0", -card.GetUpgradeCurrencyCost());
    stat.endState = std::to_string(card.DisplayLevel());
    stat.currentLevel = card.id;
    stat.SendEvent(StatConsts::registrationComplete);
}

void Report::DeckEdited(const std::vector<const PlayerInfoStatic*>& deck, int arena) {
    PlayerStat stat;
    stat.counter = "loadout";
    stat.type = "roster_edit";
    stat.price = static_cast<float>(arena);
    stat.gameMode = "playerroster";
    // Empty slots are left out, so a pair's position doesn't tell its slot. Card 4 at shown level
    // 3 and card 9 at shown level 1 give "playerroster_4_3_9_1".
    for (const PlayerInfoStatic* card : deck)
        if (card != nullptr) stat.gameMode += fmt::format("_{}_{}", card->id, card->DisplayLevel());
    stat.SendEvent(StatConsts::tutorialComplete);
}
