/*
 * Checks the numbers kept about a player: match results by season and card, results against
 * bosses, and the audit that compares the card collection with its stored state. The first two
 * tests work on records in memory. The audit needs two runs of a saved game, because the second
 * compares against what the first has stored.
 */
#include "engine/core/Json.h"
#include "game/persistence/AuditUtils.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/UserRecords.h"
#include "tests/persistence/SavedGame.h"

#include <cmath>
#include <gtest/gtest.h>

TEST(MatchStatistics, CountByPeriodAndCard) {
    UserRecords records;
    for (const auto& [won, trophies] : {std::pair{true, 100}, {false, 90}, {true, 95}})
        records.GameEnded({4, 7, 9, 12, 15}, won, trophies);
    records.CoopGameEnded({4, 7}, 3);
    records.CoopGameEnded({4}, 2);
    UserSeasonRecords& season = records.thisSeasonRecords;
    // The argument limits how many of the latest games count: 10 covers all three, while 2 takes
    // the loss and the win after it. No games give NaN rather than 0.
    EXPECT_FLOAT_EQ(season.GetWinRate(10), 2 / 3.f);
    EXPECT_FLOAT_EQ(season.GetWinRate(2), 0.5f);
    EXPECT_TRUE(std::isnan(season.GetWinRate(0)));
    // Three duels and two coop games used card 4.
    EXPECT_EQ(season.GetTowerUses(4), 5);
    EXPECT_EQ(season.GetFavouriteTower(), 4);
    EXPECT_EQ(season.GetAverageTowerWaves(4), 2); // 2.5, rounded to the even neighbour
    EXPECT_EQ(season.bestWave, 3);
    EXPECT_EQ(season.highestTrophies, 100);

    // The season's counts move to the last season and start again at zero, while the all-time ones
    // stay.
    records.NewSeason();
    EXPECT_EQ(records.lastSeasonRecords.victories, 2);
    EXPECT_EQ(records.thisSeasonRecords.GetTowerUses(4), 0);
    EXPECT_EQ(records.allTimeRecords.victories, 2);
}

TEST(MatchStatistics, ReportBossesOfFirstRounds) {
    UserRecords records;
    records.BossResult(9, 0, true, 2);
    records.BossResult(9, 0, false, 1);
    // Each boss takes seven numbers here: its id, then the times seen and the percentage won for
    // each of three rounds. Boss 9 was seen twice in the first round and beaten once, hence
    // 9_2_50.
    EXPECT_EQ(records.GetBossStatsAsString(3),
              "6_0_0_0_0_0_0_9_2_50_0_0_0_0_12_0_0_0_0_0_0_3_0_0_0_0_0_0_8_0_0_0_0_0_0");
    // 150 wins out of 150 must show as 99 and 99, as both numbers stop at two digits.
    for (int i = 0; i < 150; ++i) records.BossResult(6, 0, true, 0);
    EXPECT_TRUE(records.GetBossStatsAsString(1).starts_with("6_99_99_"));
    const BossRecords& boss = records.AllBossRecords.at(9);
    EXPECT_EQ(boss.GetTimesSeen(), 2); // the placeholder for no round doesn't count
    EXPECT_EQ(boss.GetWinrate(), 0.5f);

    // The stored record lacks the placeholder, and reading must add it without losing the stored
    // round.
    const auto read = engine::FromJson<UserRecords>(R"({"AllBossRecords": {"9": {"TimesSeen": {"0": 2}}}})");
    EXPECT_EQ(read.AllBossRecords.at(9).TimesSeen, (std::map<int, int>{{-1, -1}, {0, 2}}));
}

TEST(CollectionAudit, RejectsLostProgress) {
    SavedGame game;
    const std::vector<AuditedCard> cards(6, {10, 3, true});
    game.Play([&](GameDriver&) {
        EXPECT_TRUE(AuditUtils::CheckInventoryIntegrity({})) << "there is nothing to compare with yet";
        AuditUtils::UpdateInvIntegrityParams(cards);
        UserData::Instance()->SaveUserData(true);
    });
    game.Play([&](GameDriver& played) { // cards are compared with the state that the last run stored
        // Cards from index 0 lose copies, card 5 loses levels and card 4 may be locked, so one
        // call can test a single kind of loss.
        const auto accepts = [&](int lowered, int levelDrop, bool locked) {
            auto changed = cards;
            for (int i = 0; i < lowered; ++i) changed[i].copies = 1;
            changed[5].level -= levelDrop;
            changed[4].unlocked = !locked;
            return AuditUtils::CheckInventoryIntegrity(changed);
        };
        // Two cards with fewer copies are tolerated, but three are not, and neither is a single
        // locked card.
        EXPECT_TRUE(accepts(2, 0, false));
        EXPECT_FALSE(accepts(3, 0, false));
        EXPECT_FALSE(accepts(0, 0, true));
        // The flag covers one check: the same loss passes once and is then rejected.
        AuditUtils::expectingMultiCardChange = true;
        EXPECT_TRUE(accepts(5, 0, false));
        EXPECT_FALSE(accepts(5, 0, false));
        EXPECT_TRUE(AuditUtils::CheckInventoryIntegrity({}, true));

        // Tracks 31 operations, numbered 0 to 30. The report has to begin with number 1, so the
        // history keeps the latest 30, oldest first.
        for (int i = 0; i <= 30; ++i) AuditUtils::TrackInvOp(InvOp::AddCard, std::to_string(i) + " +1");
        EXPECT_FALSE(accepts(0, 1, false));
        played.ExpectError("INVERR REPORT");
        const std::string report = AuditUtils::GenerateInventoryReport();
        // Card 5 went from level 3 to 2.
        EXPECT_TRUE(report.starts_with("Level decreased: 5 to 2 from 3\nHistory: \n-> AddCard 1 +1\n")) << report;
    });
}
