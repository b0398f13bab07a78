/*
 * Checks the calendar of seasons and the window that announces a season's end. The first two tests
 * need no running game: they move seasons into the year of a given date, and audit a list of
 * twelve for gaps. The last one starts the game in December 2027, then opens the popup with
 * made-up values and follows its numbers from the animation to the closing tap.
 */
#include "game/core/NbGameManager.h"
#include "game/core/bundles/CatalogCheck.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/seasons/SeasonManager.h"
#include "game/progression/seasons/screens/TrophyResetPopup.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

using engine::DateTime;

TEST(Seasons, DatesFollowYear) {
    // The second season ends in the year after its start and must keep doing so. The third began
    // on 31 December, so on 9 January 2028 its start belongs to 2027. The fourth ends on 29
    // February, which 2027 lacks, so its end becomes the 28th at the same hour.
    const struct {
        DateTime start, end, now, movedStart, movedEnd;
    } cases[] = {{DateTime::Of(2021, 3, 1), DateTime::Of(2021, 4, 1), DateTime::Of(2030, 3, 15),
                  DateTime::Of(2030, 3, 1), DateTime::Of(2030, 4, 1)},
                 {DateTime::Of(2021, 12, 1), DateTime::Of(2022, 1, 1), DateTime::Of(2027, 12, 31, 23),
                  DateTime::Of(2027, 12, 1), DateTime::Of(2028, 1, 1)},
                 {DateTime::Of(2021, 12, 31, 18), DateTime::Of(2022, 2, 1), DateTime::Of(2028, 1, 9),
                  DateTime::Of(2027, 12, 31, 18), DateTime::Of(2028, 2, 1)},
                 {DateTime::Of(2024, 2, 1), DateTime::Of(2024, 2, 29, 23), DateTime::Of(2027, 2, 9),
                  DateTime::Of(2027, 2, 1), DateTime::Of(2027, 2, 28, 23)}};
    for (const auto& each : cases) {
        // The end comes before the start in this initializer.
        const auto moved = SeasonManager::SeasonData{1, "", each.end.ticks, each.start.ticks}.InYearOf(each.now);
        EXPECT_EQ(moved.SeasonStartTimeTicks, each.movedStart.ticks) << each.now.ToText();
        EXPECT_EQ(moved.SeasonEndTimeTicks, each.movedEnd.ticks) << each.now.ToText();
    }
}

TEST(Seasons, ContentCheckFindsGap) {
    SeasonManager::SeasonList list;
    // Each season ends at the moment when the next begins. December's end wraps to 1 January of
    // the same year, before its own start, and the audit must accept that.
    for (int month = 1; month <= 12; ++month)
        list.Seasons.push_back(
            {month, "", DateTime::Of(2021, month % 12 + 1, 1).ticks, DateTime::Of(2021, month, 1).ticks});
    CatalogCheck whole, holed;
    list.Audit(whole);
    EXPECT_TRUE(whole.mistakes.empty());
    // Index 4 is May. It now ends on 31 May at 23:00, which leaves an hour without a season before
    // June.
    list.Seasons[4].SeasonEndTimeTicks -= engine::Clock::ticksPerHour;
    list.Audit(holed);
    EXPECT_FALSE(holed.mistakes.empty());
}

TEST(Seasons, PopupCountsTrophiesAndBank) {
    GameDriver game({.utcTicks = DateTime::Of(2027, 12, 2).ticks});
    game.StartGame();
    EXPECT_EQ(SeasonManager::GetSeasonName(), "Starfall");
    EXPECT_EQ(SeasonManager::GetSeasonEndTimeTicks(), DateTime::Of(2028, 1, 1).ticks);

    TrophyResetPopup::Open({.oldTrophy = 5200, .oldSeason = 0, .newTrophy = 4000, .newSeason = 1, .coinsBanked = 750});
    game.Wait(0.3);
    EXPECT_EQ(game.TextOf("Old/Title"), "Pre-Season");
    // The number is still moving, so 4,700 depends on the wait of 0.3 seconds above.
    EXPECT_TRUE(game.TextOf("Old/Trophies").ends_with(" 4,700"));
    game.Tap({20, 20}); // this tap only ends the animation of the numbers
    game.Wait(0.5);
    EXPECT_TRUE(game.TextOf("Old/Trophies").ends_with(" 5,200"));
    EXPECT_TRUE(game.TextOf("New/Trophies").ends_with(" 4,000"));
    EXPECT_TRUE(game.TextOf("Bank/Plate/Coins").ends_with(" 750"));
    game.Find("TapToClose");
    // The same place as before, but with the numbers at rest this tap closes the window.
    game.Tap({20, 20});
    game.Wait(0.5);
    EXPECT_FALSE(NbModal::ModalOpen());
}
