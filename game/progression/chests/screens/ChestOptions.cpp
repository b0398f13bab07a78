/*
 * Gives testers options to pick a chest type and an arena, and actions that open, show or log
 * chests. The options write straight into two variables, and the actions read them when they run.
 * Actions that use the picked chest depend on `HasChest`, because they dereference the result of
 * the catalog lookup without checking it again.
 */
#include "game/battle/match/stakes/ChestCycle.h"
#include "game/core/NbGameManager.h"
#include "game/core/testers/Option.h"
#include "game/persistence/prefs/TimePref.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/chests/ChestSaveContainer.h"
#include "game/progression/chests/Chests.h"
#include "game/progression/chests/screens/ChestFacts.h"
#include "game/progression/chests/screens/ChestPurchaseWindow.h"
#include "game/progression/chests/screens/OpenChest.h"
#include "game/ui/shell/StandardUIController.h"

namespace ChestOptions {
namespace {

int arena = 0;
Chests::ChestType type = Chests::ChestType::WoodenChest;

// An arena without an entry of its own still passes, because the lookup falls back to the last
// chest of the type. Only a type that the catalog lacks fails.
bool HasChest() { return StandardUIController::MainMenuActive() && Chests::GetChestInfo(type, arena) != nullptr; }

void ShowContentsCard() {
    const ChestInfo& chest = *Chests::GetChestInfo(type, arena);
    // Leaves the text empty if there is nothing to show: 0 and 0 give "", 20 and 40 give "20 -
    // 40".
    const auto range = [](int min, int max) { return std::max(min, max) > 0 ? ChestFacts::Range(min, max) : ""; };
    // Passes the same number twice, so that `Range` returns a single number. Chances of extra
    // cards aren't included.
    const auto copies = [&](int rarity) {
        return range(chest.cards[rarity].guaranteed, chest.cards[rarity].guaranteed);
    };
    StandardUIController::Instance()
        ->OpenWindow("chests/ContentsCard")
        ->GetComponent<OpenChest>()
        ->SetInfo({copies(0), copies(1), copies(2), range(chest.goldMin, chest.goldMax),
                   range(chest.gemMin, chest.gemMax), Chests::GetChestSprite(type)});
}

void LogChestSlots() {
    for (const ChestSlotInfo& slot : ChestSaveContainer::Instance()->Slots()) engine::Log::Info("{}", slot.ToString());
}

/// Starts the plain timer and opens its window.
void ShowPlainChestTimer() {
    NbPrefs::SetInt("chestMenu0", 1);
    TimePref{"timeToOpen0"} = NbGameManager::GetUtcNow();
    StandardUIController::Instance()->OpenWindow("chests/PlainTimer");
}

// The addresses of `arena` and `type` are handed over, so both variables have to outlive the
// options.
const testers::Option options[] = {
    {"Test Chest", "TestChestArena", &arena, {.min = 0, .sort = -1, .announced = "testChestArena"}},
    {"Test Chest", "TestChestType", &type, {.sort = -1, .announced = "testChestType"}},
};
// "OpenTestChest" is a real opening: the player keeps the contents, and the total of opened chests
// rises. "OpenTestChestWindow" only shows the chest, at price 0 and without the button to buy it.
const testers::Action actions[] = {
    {"Test Chest",
     "OpenTestChest",
     [] { Chests::OpenChest(*Chests::GetChestInfo(type, arena), arena, false, Chests::ChestOrigin::Test); },
     {.needs = &HasChest, .closes = true}},
    {"Test Chest",
     "OpenTestChestWindow",
     [] { ChestPurchaseWindow::Open().Initialize(*Chests::GetChestInfo(type, arena), 0, false); },
     {.needs = &HasChest, .closes = true}},
    {"Test Chest", "ShowTestChestContents", &ShowContentsCard, {.needs = &HasChest, .closes = true}},
    {"Test Chest", "LogChestSlots", &LogChestSlots, {.needs = &UserData::Available}},
    {"Test Chest",
     "ShowPlainChestTimer",
     &ShowPlainChestTimer,
     {.needs = &StandardUIController::MainMenuActive, .closes = true}},
    {"Test Chest",
     "GetGameWinChest",
     [] { ChestCycle::DetermineAndGrantReward(UserData::Instance()->Arena()); },
     {.needs = &UserData::Available}},
};

} // namespace
} // namespace ChestOptions
