#include "game/core/BuildInfo.h"
#include "game/core/texts/CountdownText.h"
#include "game/core/time/DateTimeExtension.h"
#include "game/core/utilities/CacheStrings.h"
#include "game/core/utilities/Culture.h"
#include "game/core/utilities/LRUCache.h"
#include "game/core/utilities/Lists.h"
#include "game/core/utilities/StringUtils.h"
#include "game/core/utilities/WeightedTableUtils.h"
#include "game/core/utilities/WholePercents.h"

#include <gtest/gtest.h>
#include <numeric>

namespace {

TEST(LRUCaches, EvictLeastRecentlyUsed) {
    LRUCache<std::string, int> cache(2);
    cache.Set("a", 1);
    cache.Set("b", 2);
    EXPECT_EQ(*cache.TryGet("a"), 1);
    cache.Set("a", 3); // replacing a value evicts no other
    cache.Set("c", 4);
    EXPECT_EQ(cache.TryGet("b"), nullptr);
    EXPECT_EQ(*cache.TryGet("a"), 3);
    EXPECT_TRUE(cache.Remove("a"));
    EXPECT_FALSE(cache.Remove("a"));
    cache.Set("d", 5);
    EXPECT_EQ(*cache.TryGet("c"), 4);
}

TEST(TextCaches, FormatEachValueOnce) {
    int made = 0;
    const auto text = [&](int value) {
        ++made;
        return fmt::format("{:02}", value);
    };
    CacheIntString seconds([](int value) { return value % 60; }, text);
    EXPECT_EQ(seconds[65], "05");
    EXPECT_EQ(&seconds[5], &seconds[125]);
    EXPECT_EQ(made, 1);

    CacheIntString prepared([](int value) { return value % 60; }, text, 0, 59, 1);
    made = 0;
    EXPECT_EQ(prepared[59], "59");
    EXPECT_EQ(made, 0);
}

TEST(Countdowns, FollowLanguage) {
    const double day = 86400, hour = 3600, minute = 60;
    struct Case {
        double seconds;
        const char* language;
        CountdownStyle style;
        const char* text;
    };
    for (const Case& each : {
             Case{2 * day + 5 * hour + 7 * minute, "EN", {.showDaysAsHours = false}, "2d 05h"},
             {2 * day + 5 * hour + 7 * minute, "EN", {}, "53h 07m"},
             {3 * hour + 4 * minute, "EN", {}, "3h 04m"},
             {5 * minute + 30, "EN", {}, "0h 05m"},
             {45.9, "EN", {}, "0m 45s"},
             {day + 5 * hour + 12 * minute, "EN", {.showDaysAsHours = false, .minDays = 1}, "29h 12m"},
             {-5 * minute, "EN", {}, "0m 00s"},
             {-5 * minute - 3, "EN", {.allowNegatives = true}, "-5m -03s"},
             {2 * day + 5 * hour, "DE", {.showDaysAsHours = false}, "2T 05h"},
             {40, "DE", {}, "0m 40s"},
             {2 * day + 5 * hour, "FR", {.showDaysAsHours = false}, "2j 05h"},
         })
        EXPECT_EQ(ToCustomString(each.seconds, each.language, each.style), each.text);
}

TEST(Lists, HandleEdgeCases) {
    std::vector<int> list{1, 2, 3};
    Lists::Set(list, 3, 4);
    Lists::Set(list, 0, 9);
    Lists::Set(list, 6, 5); // logged and ignored
    Lists::Set(list, -1, 5);
    EXPECT_EQ(list, (std::vector{9, 2, 3, 4}));

    list = {1, 2};
    Lists::AddUnique(list, {2, 3, 3});
    EXPECT_EQ(list, (std::vector{1, 2, 3}));
    list = {1, 2, 1};
    Lists::ExceptWith(list, {1, 1, 7});
    EXPECT_EQ(list, (std::vector{2}));

    list.resize(100);
    std::iota(list.begin(), list.end(), 0);
    const std::vector<int> ordered = list;
    Lists::Shuffle(list);
    EXPECT_NE(list, ordered);
    std::sort(list.begin(), list.end());
    EXPECT_EQ(list, ordered);
    EXPECT_EQ(Lists::RandomElement(std::vector<int>{}), 0);
}

TEST(Numbers, UseDesktopsDecimalSeparator) {
    EXPECT_EQ(Culture::Number(12.5f, ','), "12,5");
    EXPECT_EQ(Culture::Number(50, ','), "50");
}

TEST(Strings, LoseAccents) {
    EXPECT_EQ(StringUtils::RemoveDiacritics("Caf\u00e9 e\u0301 \u1ebf \u00df \u5854"), "Cafe e e \u00df \u5854");
    EXPECT_EQ(StringUtils::EscapeUrl("a b+c"), "a%20b%2Bc");
}

TEST(Weights, RebalancingKeepsSum) {
    using Floats = std::vector<float>;
    struct Case {
        Floats balanced, unbalanced, expected;
    };
    for (const Case& each : {
             Case{{1, 1, 2}, {1, 3, 4}, {2, 2.5f, 3.5f}},
             {{1, 1, 2}, {2, 0, 2}, {2, 0, 2}},                     // nothing to balance
             {{1, 1}, {1, 1.1f, 100}, {51.05f, 0.5554f, 50.4946f}}, // no weight falls below zero
             {{1, 1}, {1, 1, 1, 5}, {2, 2, 2, 2}},                  // three weights can't each be half of the sum
             {{1, 3}, {0, 1, 3, 4}, {0, 2, 2.5f, 3.5f}},
         }) {
        const Floats result = WeightedTableUtils::RebalanceWeightList(each.balanced, each.unbalanced);
        ASSERT_EQ(result.size(), each.expected.size());
        for (std::size_t i = 0; i < result.size(); ++i) EXPECT_NEAR(result[i], each.expected[i], 1e-3);
    }
}

TEST(Percents, AddUpToHundred) {
    using Ints = std::vector<int>;
    EXPECT_EQ(FloorAsPercentsWithoutDeficit({0.5f, 0.3333f, 0.1667f}), (Ints{50, 33, 17}));
    EXPECT_EQ(FloorAsPercentsWithoutDeficit({0.6f, 0, 0.395f}), (Ints{60, 0, 40}));
    EXPECT_EQ(FloorAsPercentsWithoutDeficit({0.6f, 0, 0.395f}, true), (Ints{60, 1, 39}));
    EXPECT_EQ(FloorAsPercentsWithoutDeficit({0, 0.595f, 0.395f}), (Ints{2, 59, 39}));
    EXPECT_THROW(FloorAsPercentsWithoutDeficit({}), std::invalid_argument);
}

TEST(DailyResets, FollowGameClock) {
    using engine::DateTime;
    engine::Clock::SetForTest(DateTime::Of(2024, 2, 28, 4, 59).ticks, 0);
    EXPECT_EQ(DateTimeExtension::GetNextResetTime(5), DateTime::Of(2024, 2, 28, 5));
    engine::Clock::SetForTest(DateTime::Of(2024, 2, 28, 5).ticks, 0);
    EXPECT_EQ(DateTimeExtension::GetNextResetTime(5), DateTime::Of(2024, 2, 29, 5));
    EXPECT_TRUE(DateTimeExtension::HasPassedResetTime(DateTime::Of(2024, 2, 28, 5), 5));
    EXPECT_FALSE(DateTimeExtension::HasPassedResetTime(DateTime::Of(2024, 2, 28, 4, 59), 5));
    EXPECT_EQ(DateTimeExtension::GetPreviousMonth(DateTime::Of(2024, 1, 15)), DateTime::Of(2023, 12, 1));
    EXPECT_EQ(DateTimeExtension::GetPreviousMonth(DateTime::Of(2024, 3, 31)), DateTime::Of(2024, 2, 1));
    const DateTime wednesday = DateTime::Of(2024, 2, 28, 15);
    EXPECT_EQ(DateTimeExtension::GetNextWeekday(wednesday, 5), DateTime::Of(2024, 3, 1));
    EXPECT_EQ(DateTimeExtension::GetNextWeekday(wednesday, 0), DateTime::Of(2024, 3, 3));
    EXPECT_EQ(DateTimeExtension::GetNextWeekday(wednesday, 3), DateTime::Of(2024, 3, 6));
}

TEST(BuildInfo, HasCommitHash) { EXPECT_NE(std::string(BuildInfo::commitHash), ""); }

} // namespace
