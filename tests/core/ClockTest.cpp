/*
 * Checks date arithmetic and the clocks the game builds on it, with the device time set by hand.
 * Clock::SetForTest takes the system time and a steady count of seconds. Time that really passes
 * moves both alike, while a changed device clock shows as the two moving by different amounts.
 */
#include "engine/core/DateTime.h"
#include "game/core/NbGameManager.h"
#include "game/core/time/NetworkClock.h"

#include <gtest/gtest.h>

using engine::Clock;
using engine::DateTime;

TEST(DateTimes, KnowTheCalendar) {
    const DateTime moment = DateTime::Of(2024, 2, 29, 23, 59, 58);
    // Ticks are tenths of a microsecond since the start of year 1: 738,944 days of 864,000,000,000
    // ticks plus 86,398 seconds of 10,000,000.
    EXPECT_EQ(moment.ticks, 638'448'479'980'000'000);
    EXPECT_EQ(moment.AddSeconds(2), DateTime::Of(2024, 3, 1));
    EXPECT_EQ(moment.DayOfWeek(), 4);
    EXPECT_EQ(moment.DayOfYear(), 60);
    EXPECT_EQ(DateTime::FromUnix(86400), DateTime::Of(1970, 1, 2));
    EXPECT_EQ(DateTime().Year(), 1);
    EXPECT_THROW(DateTime::Of(2023, 2, 29), std::out_of_range);
}

TEST(DateTimes, RoundTripAsText) {
    const DateTime moment = DateTime::Of(2025, 1, 31, 13, 5, 9);
    EXPECT_EQ(moment.ToText(), "01/31/2025 13:05:09");
    DateTime read;
    read.FromText(moment.ToText());
    EXPECT_EQ(read, moment);
    for (const char* wrong : {"", "2025-01-31", "31/01/2025 13:05:09", "01/31/2025 13:05:0x"})
        EXPECT_THROW(read.FromText(wrong), std::invalid_argument) << wrong;
}

TEST(GameClock, StartsRightAndFollowsTestersDays) {
    const DateTime now = DateTime::Of(2026, 5, 4, 3, 2, 1);
    Clock::SetForTest(now.ticks, 100);
    EXPECT_EQ(NbGameManager::GetUtcNow(), now);
    NbGameManager::advancingDays = 3;
    EXPECT_EQ(NbGameManager::GetUtcNow(), now.AddDays(3));
    EXPECT_EQ(NbGameManager::GetUtcNow(false), now);
}

TEST(GameClock, IgnoresChangedDeviceClock) {
    const DateTime truth = DateTime::Of(2026, 5, 4);
    for (const double shift : {-3600.0, 3600.0}) {
        Clock::SetForTest(truth.AddHours(7).ticks, 100); // wrong from the start, which doesn't matter
        NetworkClock clock;
        clock.Set(truth);
        Clock::AdvanceForTest(20 * 60); // a long time without network
        EXPECT_EQ(clock.Now(), truth.AddMinutes(20));

        // The system time jumps an hour while the steady count grows by 1 second. Now() keeps the
        // 20 minutes, without even that second, until Set brings a new true time.
        Clock::SetForTest(Clock::SystemUtcTicks() + static_cast<std::int64_t>(shift * Clock::ticksPerSecond),
                          Clock::SteadySeconds() + 1);
        EXPECT_EQ(clock.Now(), truth.AddMinutes(20)); // the clock stands still
        EXPECT_TRUE(clock.IsDoubtful());
        clock.Set(truth.AddMinutes(21));
        EXPECT_EQ(clock.Now(), truth.AddMinutes(21));
        EXPECT_FALSE(clock.IsDoubtful());
    }
}
