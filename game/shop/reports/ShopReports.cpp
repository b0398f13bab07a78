/*
 * Builds the shop's analytics events. The ShopStat helpers pack coins and gems into one text,
 * positive for income and negative for spending, and SendWithArena adds the player's arena. An
 * event with the counter "pinch" tells of something that the player couldn't afford; nothing was
 * spent, so its amount is positive.
 */
#include "game/shop/reports/ShopReports.h"

#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/cards/inventory/CardGrants.h"
#include "game/core/NbGameManager.h"
#include "game/core/diagnostics/FirebaseLog.h"
#include "game/economy/Price.h"
#include "game/goods/Goods.h"
#include "game/persistence/record/UserData.h"

namespace {

PlayerStat ShopStat(const char* counter, const char* type, int coins, int gems) {
    PlayerStat stat;
    stat.counter = counter;
    stat.type = type;
    stat.gameMode = fmt::format("{}_{}_0_0_0", coins, gems);
    return stat;
}

// The sign tells spending from a mere price: 100 gems with -1 give "0_-100_0_0_0", and 100 coins
// with 1 give "100_0_0_0_0". A kind other than Gems counts as coins.
PlayerStat ShopStat(const char* counter, const char* type, const Price& price, int sign) {
    const bool isGems = price.kind == Price::Kind::Gems;
    return ShopStat(counter, type, isGems ? 0 : sign * price.amount, isGems ? sign * price.amount : 0);
}

// The stat is a copy, so the caller's own isn't changed when `price` receives the arena.
void SendWithArena(PlayerStat stat, const char* eventName) {
    stat.price = static_cast<float>(UserData::Instance()->Arena());
    stat.SendEvent(eventName);
}

} // namespace

void Report::GiftClaimed(const Goods& gift) {
    SendWithArena(ShopStat(StatConsts::counterGrant, "daily_deal", gift.Coins(), gift.Gems()), StatConsts::search);
}

void Report::CardDealBought(int card, int copies, const Price& price) {
    PlayerStat stat = ShopStat(StatConsts::counterGrant, "buy_card", price, -1);
    stat.endState = CardGrants::GetEndStateCardString({{card, copies}});
    stat.SendEvent(StatConsts::search);
}

void Report::CardDealUnaffordable(const Price& price) {
    // The type names the currency that was short, so 40 gems are sent as "buy_gems" with
    // "0_40_0_0_0".
    ShopStat("pinch", price.kind == Price::Kind::Gems ? "buy_gems" : "buy_coins", price, 1)
        .SendEvent(StatConsts::registrationComplete);
}

void Report::DealsRefreshed(int coins, const std::string& deals) {
    PlayerStat stat = ShopStat(StatConsts::counterGrant, "coin_refresh", -coins, 0);
    stat.endState = deals;
    SendWithArena(stat, StatConsts::search);
}

void Report::DealsRefreshUnaffordable(int coins, const std::string& deals) {
    PlayerStat stat = ShopStat("pinch", "coin_refresh", coins, 0);
    stat.endState = deals;
    SendWithArena(stat, StatConsts::registrationComplete);
}

void Report::DealTimerAnomaly(std::int64_t startTicks, std::int64_t endTicks) {
    const auto sortable = [](std::int64_t ticks) { return engine::DateTime{ticks}.Format("%Y-%m-%dT%H:%M:%S"); };
    // Ticks become whole seconds before they are split: 93784 seconds are written as "1.02:03:04",
    // which is one day, two hours, three minutes and four seconds.
    const std::int64_t now = NbGameManager::GetUtcNowTicks(), left = (endTicks - now) / engine::Clock::ticksPerSecond;
    const std::string remaining =
        fmt::format("{}.{:02}:{:02}:{:02}", left / 86400, left / 3600 % 24, left / 60 % 60, left % 60);
    FirebaseLog::Warn(fmt::format("[Failsafe] DailyDeals timer anomaly: remaining={}, last={}, next={}", remaining,
                                  sortable(startTicks), sortable(endTicks)));
    PlayerStat stat;
    stat.counter = "bug_track";
    stat.type = "dailydeal_timer";
    // Each value follows its index from 0 to 3, in the order start, end, now, remaining.
    stat.gameMode =
        fmt::format("0_{}_1_{}_2_{}_3_{}", sortable(startTicks), sortable(endTicks), sortable(now), remaining);
    stat.SendEvent(StatConsts::tutorialComplete);
}

void Report::CoinsBought(int coins, int gems) {
    // One exchange with two signs: 1000 coins for 60 gems give "1000_-60_0_0_0".
    PlayerStat stat = ShopStat(StatConsts::counterGrant, "buy_coins", coins, -gems);
    stat.currentLevel = UserData::Instance()->Arena();
    stat.SendEvent(StatConsts::search);
}

void Report::CoinsUnaffordable(int coins) {
    ShopStat("pinch", "buy_coins", coins, 0).SendEvent(StatConsts::registrationComplete);
}

void Report::SalePopupShown(const std::string& productId, const std::string& origin) {
    PlayerStat stat;
    stat.counter = "sale_popup";
    stat.type = productId;
    stat.gameMode = origin;
    SendWithArena(stat, StatConsts::search);
}

void Report::PromoCodeRedeemed(const std::string& code, const Goods& goods, bool isPass) {
    PlayerStat stat = ShopStat(StatConsts::counterGrant, isPass ? "promo_code_korvane_pass" : "promo_code",
                               goods.Coins(), goods.Gems());
    stat.type2 = code;
    stat.gameMode2 = fmt::format("{:.2f}", UserData::Instance()->CurrentCriticalMultiplier());
    // ShopStat has no parameter for tickets, so their number travels in `currentLevel`.
    stat.currentLevel = goods.Tickets();
    std::vector<std::pair<int, int>> cards;
    for (const RewardLine& line : goods)
        if (line.Is("Card")) cards.emplace_back(line.Id(), line.amount);
    // Without cards, `endState` keeps its default instead of a text made from an empty list.
    if (!cards.empty()) stat.endState = CardGrants::GetEndStateCardString(cards);
    SendWithArena(stat, StatConsts::search);
}
