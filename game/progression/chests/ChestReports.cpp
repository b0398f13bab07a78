/*
 * Builds analytics events about chests and sends them. Most start from Grant, which fills the
 * common fields, and then add amounts as text joined by underscores. Winning, buying and speeding
 * up are reported by explicit calls, while opened chests arrive through a subscription to
 * ChestRolls::onRolled. The count of empty slots is handed to PlayerStat as a function pointer
 * during static initialisation.
 */
#include "game/progression/chests/ChestReports.h"

#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/chests/ChestInfo.h"
#include "game/cards/chests/ChestRolls.h"
#include "game/core/NbGameManager.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/progression/chests/ChestSaveContainer.h"
#include "game/progression/chests/ChestSlotInfo.h"

#include <ranges>

static int CountEmptyChestSlots() {
    if (!ChestSaveContainer::Available()) return 0;
    const ArenaCatalog& switches = ArenaCatalog::Current();
    // The slots count unless the trophy pass is shown without chests; then the result is 0.
    return !switches.showTrophyPass || switches.showChests ? ChestSaveContainer::Instance()->NumEmptySlots() : 0;
}
// The comma expression stores the pointer as a side effect; the constant exists only so that this
// runs at startup.
static const bool eventsCountEmptySlots = (PlayerStat::countEmptyChestSlots = &CountEmptyChestSlots, true);

using Chests::ChestType;

namespace {

constexpr int trackedCards = 16;

// Reuses general fields: currentLevel carries the number of the chest type, and price carries the
// arena, not a cost.
PlayerStat Grant(const char* what, ChestType type, int arena) {
    PlayerStat stat;
    stat.counter = StatConsts::counterGrant;
    stat.type = what;
    stat.currentLevel = static_cast<int>(type);
    stat.price = static_cast<float>(arena);
    return stat;
}

// Spent gems are negative and stand second: 50 gems give "0_-50_0_0_0", and 0 gives "0_0_0_0_0".
std::string Gems(int spent) { return fmt::format("0_{}_0_0_0", -spent); }

const char* TimerLabel(ChestType type) {
    switch (type) {
    case ChestType::WoodenChest: return "Tutorial";
    case ChestType::SilverChest: return "Silver";
    case ChestType::GoldChest: return "Gold";
    case ChestType::PlatinumChest: return "Platinum";
    case ChestType::GiantChest: return "Giant";
    case ChestType::MagicalChest: return "Magical11";
    case ChestType::LegendaryChest: return "Legendary";
    case ChestType::TutorialLightningChestFirst: return "Magical99";
    default: return "PlatinumDefault";
    }
}

} // namespace

void Report::ChestWon(ChestType type, int arena) {
    PlayerStat stat = Grant("get_chest", type, arena);
    stat.gameMode = Gems(0);
    stat.SendEvent(StatConsts::search);
}

static void ReportOpenedChest(const ChestInfo& chest, const ChestContent& content, int arena,
                              const std::string& origin) {
    PlayerStat stat = Grant("open_chest", chest.chestType, arena);
    stat.type2 = origin;
    stat.gameMode = fmt::format("{}_{}_0_{}_0", content.coins, content.gems, chest.eventTickets);
    // Only the first 16 cards are listed. Three copies of card 7 and one of card 12 give
    // "7_3_12_1_", with an underscore at the end.
    for (const auto& [card, copies] : content.cards | std::views::take(trackedCards))
        stat.endState += fmt::format("{}_{}_", card->id, copies);
    stat.SendEvent(StatConsts::search);
}

static const engine::PermanentSubscription openedChestsAreReported(ChestRolls::onRolled, &ReportOpenedChest);

void Report::ChestBought(ChestType type, int arena, int price, bool isDailyDeal) {
    PlayerStat stat = Grant("buy_chest", type, arena);
    stat.type2 = isDailyDeal ? "daily_deal" : "";
    stat.gameMode = Gems(price);
    stat.SendEvent(StatConsts::search);
}

void Report::ChestSpedUp(ChestType type, int arena, int price) {
    PlayerStat stat = Grant("speed_chest", type, arena);
    stat.gameMode = Gems(price);
    stat.SendEvent(StatConsts::search);
}

void Report::ChestUnaffordable(ChestType type) {
    PlayerStat stat = Grant("buy_chest", type, 0);
    // Replaces the counter that Grant has set, so the event isn't counted as a grant.
    stat.counter = "pinch";
    stat.SendEvent(StatConsts::registrationComplete);
}

void Report::CheckChestTimer(const ChestSlotInfo& slot) {
    static bool reported = false;
    const int left = slot.TimeRemainingInSeconds();
    // The flag is set only when the first test fails, so slots with a plausible time don't use up
    // the single report.
    if (left <= slot.timeToOpen || std::exchange(reported, true)) return;
    constexpr const char* sortable = "%Y-%m-%dT%H:%M:%S";
    PlayerStat stat;
    stat.counter = "bug_track";
    stat.type = "chest_timer";
    // The time left is split into hours, minutes and seconds: 3725 seconds become 01:02:05.
    stat.gameMode = fmt::format("0_{}_1_{:02}:{:02}:{:02}_2_{}_3_{}", TimerLabel(slot.chestId), left / 3600,
                                left / 60 % 60, left % 60, engine::DateTime{slot.CountdownEndTime()}.Format(sortable),
                                NbGameManager::GetUtcNow().Format(sortable));
    stat.SendEvent(StatConsts::tutorialComplete);
}
