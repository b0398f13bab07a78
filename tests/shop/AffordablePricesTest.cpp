/*
 * Plays a simulated career and checks that its income keeps up with shop prices: a day's coins
 * with the cheapest card deal, a week's gems with a gold chest and 30 days' gems with an emote.
 */
#include "game/progression/chests/Chests.h"
#include "game/shop/offers/DailyEmotes.h"
#include "tests/support/Career.h"
#include "tests/support/GameDriver.h"
#include "tests/support/RepeatCount.h"

#include <gtest/gtest.h>

TEST(ShopPrices, FitWhatPlayersEarn) {
    constexpr int matchesPerDay = 8;
    const int days = RepeatCount("KORVANE_SHOP_DAYS", 40);
    GameDriver game;
    game.StartGame();
    const std::vector<Career::Step> steps = Career::Play(days * matchesPerDay, matchesPerDay);
    const int chestPrice = Chests::GetChestInfo(Chests::ChestType::GoldChest)->shopPrice;

    // The last match of a day, counted from 1: day 1 is step 7 and day 2 is step 15.
    const auto evening = [&](int day) -> const Career::Step& { return steps.at(day * matchesPerDay - 1); };
    for (int day = 1; day <= days; ++day) {
        SCOPED_TRACE(testing::Message() << "day " << day << ", arena " << evening(day).arena);
        int coins = 0;
        for (const Career::Step& step : steps) coins += step.day == day ? step.coinsEarned : 0;
        EXPECT_GE(coins, evening(day).cheapestCardDeal);
        // Day 8 is the first with an evening a week earlier; evening(0) would ask for step -1.
        if (day > 7) {
            EXPECT_GE(evening(day).gems - evening(day - 7).gems, chestPrice);
        }
        if (day > 30) {
            EXPECT_GE(evening(day).gems - evening(day - 30).gems, DailyEmotes::EmotePrice);
        }
    }
    std::cout << days << " days, up to arena " << steps.back().arena << ", " << steps.back().gems << " gems\n";
}
