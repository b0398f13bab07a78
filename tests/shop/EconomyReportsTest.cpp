/*
 * Checks the statistics reported when rewards are claimed and special events are started, retried,
 * claimed or abandoned. The fixture listens to PlayerStat and flattens each report into one line,
 * `last`, which the tests compare with the expected text.
 */
#include "game/shop/reports/PlayerEvent.h"

#include "game/analytics/PlayerStat.h"
#include "tests/cards/Collection.h"

class EconomyReports : public Collection {
protected:
    void SetUp() override {
        Collection::SetUp();
        PlayerStat::onSendPlayerStat.Subscribe(user, [this](const PlayerStat& stat, const std::string&) {
            // Empty fields still leave their spaces, so an expected text may hold double or
            // trailing ones. The end state is cut to eight characters, just enough for "12_3_0_0".
            last = fmt::format("{} {} {} {} {}", stat.type, stat.type2, stat.gameMode, stat.bossInfo,
                               stat.endState.substr(0, 8));
        });
    }
    std::string last;
};

TEST_F(EconomyReports, ListWhatTracksGive) {
    const struct {
        RewardLine line;
        RewardSource source;
        const char* report;
    } cases[] = {{{"Card", 3, "12"}, RewardSource::TrophyRoad, "trophy_road 7 0_0_0_0_0 -1_-1 12_3_0_0"},
                 {{"Gold", 50}, RewardSource::BattlePassVIP, "battle_pass 7_1 50_0_0_0_0 -1_-1 "},
                 {{"EventTicket", 2}, RewardSource::BattlePass, "battle_pass 7_0 0_0_0_2_0 -1_-1 "},
                 {{"EventTicket", 2}, RewardSource::DailyCheckIn, "daily_check_in 7 0_2_0_0_0 -1_-1 "},
                 {{"Emote", 1, "9"}, RewardSource::PointEvent, "point_event 7 0_0_0_0_0 9_-1 "},
                 {{"Emote", 1, "9"}, RewardSource::PointEvent, "point_event 7 0_25_0_0_0 -1_-1 "},
                 {{"Chest", 1, "GoldChest"}, RewardSource::TrophyRoad, "trophy_road 7 0_0_0_0_0 -1_-1 "},
                 {{"Gems", 5}, RewardSource::ReferralReward, ""}};
    for (const auto& each : cases) {
        // Sources such as ReferralReward send no report, which shows only if the previous one is
        // gone.
        last.clear();
        std::vector<int> claimed;
        ASSERT_TRUE(user->Claim(claimed, 1, each.line, each.source, 7));
        EXPECT_EQ(last, each.report);
    }
}

TEST_F(EconomyReports, ListWhatEventsCostAndPay) {
    user->OnNewSpecialEventStarted({.eventType = EventID::Mirror});
    PlayerEvent::StartSpecialEvent(EventID::Draft, 50, 1);
    // Costs are negative: 50 gems in the second number and one ticket in the fourth.
    EXPECT_EQ(last, "start_draft  0_-50_0_-1_0  ");
    PlayerEvent::RetrySpecialEvent(EventID::Mirror, 20);
    EXPECT_EQ(last, "retry_mirror 0_0 0_-20_0_0_0  ");
    user->RequestEventReward(EventID::Mirror, {"Gems", 5}, 1);
    EXPECT_EQ(last, "mirror_claim 0_0 0_5_0_0_0 -1_-1 ");
    user->SetSpecialEventPlayerRoster(EventID::Mirror, {{3, 0}});
    PlayerEvent::RetireFromSpecialEvent(EventID::Mirror);
    // The roster stands in the third field, which isn't shortened, so only its beginning is
    // compared.
    EXPECT_TRUE(last.starts_with("retire_special_event 0_0 playerroster")) << last;
}
