#include "engine/core/DateTime.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/bundles/ContentBundle.h"
#include "game/core/bundles/LoadedBundles.h"
#include "game/core/time/Seasons.h"
#include "game/goods/RewardKind.h"
#include "game/pass/SeasonCheck.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/ClaimFields.h"
#include "game/persistence/record/fields/PassFields.h"
#include "game/persistence/record/fields/PurchaseFields.h"
#include "game/persistence/record/fields/TrophyFields.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/progression/arenas/catalog/TrophyRewardCatalog.h"
#include "services/network/Network.h"
#include "services/signin/SignIn.h"
#include "tests/persistence/SavedGame.h"

#include <gtest/gtest.h>

using engine::DateTime;

namespace {

/// Plays as a new player on the first day of a month. There are four arenas, which open at 0, 100, 300 and 99999
/// trophies.
void Play(const std::function<void(GameDriver&)>& play) {
    SavedGame game;
    game.now = DateTime::Of(2026, 5, 1, 10).ticks;
    game.Play([&](GameDriver& played) {
        LoadedBundles::Add(
            "data", ContentBundle::Open(ContentBundle::Pack(
                        "data", {{"arena.json", R"({"showSeasons": true, "arena": [
            {"id": 0, "trophyMin": 0, "trophyMax": 99}, {"id": 1, "trophyMin": 100, "trophyMax": 299},
            {"id": 2, "trophyMin": 300, "trophyMax": 9999}, {"id": 3, "trophyMin": 99999, "trophyMax": 99999}]})"},
                                 {"trophyRewards.json",
                                  R"({"rewards": [{"trophy": 3900, "uniqueID": 39}, {"trophy": 4200, "uniqueID": 42},
            {"trophy": 4500, "uniqueID": 45}]})"}})));
        std::string tiers;
        for (int tier = 1; tier <= 30; ++tier) tiers += fmt::format("{}{{\"tier\": {}}}", tier > 1 ? "," : "", tier);
        LoadedBundles::Add(
            "battlepass",
            ContentBundle::Open(ContentBundle::Pack(
                "battlepass",
                {{"BattlePass_5.json",
                  R"({"data": {"passTierLength": 100, "plusTiers": 5, "dailyLimit": 100, "coinsPerBonusTier": 100,
            "maxBonusCoins": 300}, "rewards": [)" +
                      tiers + "]}"}})));
        play(played);
    });
}

RewardLine Line(const char* type, int amount, const char* id = "", int uniqueId = 0) {
    return {type, amount, id, 0, uniqueId, ""};
}

} // namespace

TEST(Trophies, LeadThroughArenas) {
    Play([](GameDriver&) {
        struct Listener {
            std::vector<int> arenas;
            void Arena(int arena) { arenas.push_back(arena); }
        } listener;
        UserData::OnArenaChanged.Subscribe(&listener, &Listener::Arena);
        struct Step {
            int change, total, arena;
            std::vector<int> slots;
        };
        for (const Step& step : {Step{90, 90, 0, {90, 0, 0}},
                                 {30, 120, 1, {99, 21, 0}},
                                 {-50, 70, 0, {70, 0, 0}},
                                 {-200, 0, 0, {0, 0, 0}},
                                 {500, 500, 2, {99, 401, 0}}}) {
            Player().IncrementTrophyCount(step.change);
            EXPECT_EQ(Player().TotalTrophies(), step.total);
            EXPECT_EQ(Player().Arena(), step.arena);
            EXPECT_TRUE(std::equal(step.slots.begin(), step.slots.end(), Player().ArenaTrophies().begin()))
                << step.total;
        }
        EXPECT_EQ(listener.arenas, (std::vector{1, 0, 2}));
        EXPECT_EQ(Player().userDataInfo.trophies.TrophySeasonRecords.at(Seasons::Current()), 500);
        Player().IncrementTrophyCount(10, 25); // an arena that the record has no place for yet
        EXPECT_EQ(Player().TotalTrophies(), 510);
        Player().userDataInfo.trophies.arena = 3;
        Player().CheckCurrentArena();
        EXPECT_EQ(Player().Arena(), 2);
    });
}

TEST(Arenas, RealCatalogHasNoGaps) {
    SavedGame game;
    game.Play([](GameDriver&) {
        AssetManager::LoadAssetBundle("data");
        const auto& arenas = ArenaCatalog::Current().arena;
        ASSERT_GT(arenas.size(), 10u);
        for (std::size_t i = 0; i < arenas.size(); ++i) {
            EXPECT_EQ(arenas[i].id, static_cast<int>(i));
            EXPECT_GT(arenas[i].trophyWin, 0);
            EXPECT_LE(arenas[i].trophyLose, 0);
            EXPECT_LT(arenas[i].trophyMin, arenas[i].trophyMax);
            EXPECT_EQ(arenas[i].trophyMin, i == 0 ? 0 : arenas[i - 1].trophyMax + 1);
        }
    });
}

TEST(Experience, GivesLevelsAndCriticalHits) {
    SavedGame game;
    game.Play([](GameDriver& played) {
        for (const auto& [points, level] : std::map<int, int>{{0, 1}, {19, 1}, {20, 2}, {70, 3}, {168'770, 13}}) {
            Player().SetExperiencePoints(points);
            EXPECT_EQ(Player().CurrentExperienceLevel(), level) << points;
        }
        EXPECT_EQ(Player().CurrentCriticalMultiplier(), 1);
        AssetManager::LoadAssetBundle("data");
        Player().LoadExperienceThresholds();
        EXPECT_GT(Player().CurrentCriticalMultiplier(), 5);

        const float critical = Player().CurrentCriticalMultiplier();
        LoadedBundles::Add("data",
                           ContentBundle::Open(ContentBundle::Pack("data", {{"experience.json", "\"no record\""}})));
        played.ExpectError("The experience catalog");
        Player().LoadExperienceThresholds(); // also called while the record is loading, which must go on
        EXPECT_EQ(Player().CurrentCriticalMultiplier(), critical);

        Player().CalculateExperiencePoints(115);
        Player().CalculateExperiencePoints(0);
        EXPECT_EQ(Player().ExperiencePoints(), 115);
    });
}

TEST(Rewards, AllKindsReachRecord) {
    Play([](GameDriver& played) {
        struct Case {
            RewardLine line;
            int coins, gems, tickets;
        };
        for (const Case& each :
             {Case{Line("Gold", 50), 150, 30, 0},
              {Line("Coins", 5), 155, 30, 0},
              {Line("Gem", 5), 155, 35, 0},
              {Line("Gems", 5), 155, 40, 0},
              {Line("EventTicket", 2), 155, 40, 2},
              {Line("Emote", 1, "9"), 155, 40, 2},
              {Line("Emote", 1, "9"), 155, 65, 2},
              {Line("Avatar", 1, "1"), 155, 90, 2},
              {Line("Gold", std::numeric_limits<int>::max()), std::numeric_limits<int>::max(), 90, 2}}) {
            EXPECT_TRUE(Player().AddReward(each.line, RewardSource::DailyCheckIn));
            EXPECT_EQ(Player().FreemiumCurrency(), each.coins) << each.line.rewardType;
            EXPECT_EQ(Player().PremiumCurrency(), each.gems) << each.line.rewardType;
            EXPECT_EQ(Player().EventTickets(), each.tickets) << each.line.rewardType;
        }
        EXPECT_EQ(Player().CurrentEmotes()[6], 9);
        for (const RewardLine& impossible : {Line("Chest", 1, "Wooden"), Line("Emote", 1, "smile"), Line("Luck", 1)}) {
            played.ExpectError("A reward can't be given");
            TrophyRewardInfo reward;
            static_cast<RewardLine&>(reward) = impossible;
            EXPECT_FALSE(Player().RequestReward(reward));
            EXPECT_FALSE(Player().HasReceivedReward(reward.uniqueID)) << "claimed, but nothing was given";
        }
        RegisteredReward({.names = {"Vase"}, .prepare = [](const RewardLine&, RewardSource) -> RewardKind::Give {
                              return []() -> Goods { throw std::runtime_error("it broke"); };
                          }});
        TrophyRewardInfo vase;
        vase.rewardType = "Vase";
        EXPECT_THROW(Player().RequestReward(vase), std::runtime_error);
        EXPECT_FALSE(Player().HasReceivedReward(vase.uniqueID));
    });
}

TEST(RewardClaims, ArePaidOnceAndNeedCloud) {
    Play([](GameDriver& played) {
        services::SignIn::Instance().SignInAnonymously({});
        played.WaitUntil([] { return !services::SignIn::Instance().UserId().empty(); });
        TrophyRewardInfo reward;
        reward.rewardType = "Coins";
        reward.amount = 10;
        reward.uniqueID = 77;
        services::Network::kind = services::Network::Kind::None;
        EXPECT_FALSE(Player().RequestReward(reward));
        services::Network::kind = services::Network::Kind::Wifi;
        EXPECT_TRUE(Player().RequestReward(reward));
        EXPECT_FALSE(Player().RequestReward(reward));
        EXPECT_TRUE(Player().RequestBattlePassReward(reward, true));
        EXPECT_TRUE(Player().RequestBattlePassReward(reward, false));
        EXPECT_FALSE(Player().RequestBattlePassReward(reward, false));
        EXPECT_TRUE(Player().RequestPointEventReward("spring", reward));
        EXPECT_FALSE(Player().RequestPointEventReward("spring", reward));
        EXPECT_FALSE(Player().RequestEventReward(EventID::Draft, reward, 3)) << "that event was never started";
        EXPECT_EQ(Player().FreemiumCurrency(), 140);
    });
}

TEST(BattlePass, KeepsDailyLimit) {
    Play([](GameDriver& played) {
        const auto gain = [](int points) {
            const int before = Player().GetBattlePassPoints();
            Player().SetBattlePassPoints(before + points, true);
            return Player().GetBattlePassPoints() - before;
        };
        EXPECT_EQ(gain(90), 90);
        EXPECT_EQ(gain(30), 10);
        EXPECT_TRUE(Player().HasHitBattlePassDailyLimit());
        EXPECT_EQ(gain(30), 0);
        played.Wait(1);
        engine::Clock::AdvanceForTest(365 * 86400.0); // the same day and month, a year later
        EXPECT_EQ(gain(150), 100);
        Player().UnlockBattlePass(true);
        EXPECT_EQ(gain(150), 150);
        EXPECT_EQ(Player().BattlePassTier(), 3);
        EXPECT_EQ(Player().BattlePassCurrentTierPoints(), 50);
    });
}

TEST(Season, ResetsPassAndTrophies) {
    Play([](GameDriver&) {
        EXPECT_EQ(Seasons::Of(DateTime::Of(2021, 7, 15)), 0);
        EXPECT_EQ(Seasons::Of(DateTime::Of(2025, 3, 15)), 44);
        EXPECT_FALSE(Player().IsNewSeason()) << "a player without a season gets one from the menu";

        Player().userDataInfo.claims.trophyRewardsProgress = {39, 42, 45};
        Player().userDataInfo.pass.currentBattlePassSeason = Seasons::Current() - 1;
        Player().SetTotalTrophyAmount(4600);
        Player().UnlockBattlePass(true);
        Player().SetBattlePassPoints(3400, false);
        Player().GameEnded({1, 2, 3, 4, 5}, true);
        const int coins = Player().FreemiumCurrency();

        ASSERT_TRUE(Player().IsNewSeason());
        const NewSeasonInfo changes = Player().NewSeason();
        EXPECT_EQ(changes.coinsBanked, 300);
        EXPECT_EQ(changes.oldTrophy, 4600);
        EXPECT_EQ(Player().FreemiumCurrency(), coins + 300);
        EXPECT_EQ(Player().TotalTrophies(), 4000);
        EXPECT_EQ(Player().userDataInfo.claims.trophyRewardsProgress, (std::vector{39}));
        EXPECT_FALSE(Player().IsBattlePassUnlocked());
        EXPECT_EQ(Player().GetBattlePassPoints(), 0);
        EXPECT_EQ(Player().GetVictories(RecordCategory::LastSeason), 1);
        EXPECT_EQ(Player().GetVictories(RecordCategory::ThisSeason), 0);
        EXPECT_FALSE(Player().IsNewSeason());

        EXPECT_FALSE(Player().HasStaleSeasonData({}));
        EXPECT_TRUE(Player().HasStaleSeasonData({SeasonRollover::WeekFour}));
        Player().userDataInfo.claims.dailyCheckInProgress = {1, 2};
        EXPECT_TRUE(Player().HasStaleSeasonData({})) << "two check-ins on the first day";
    });
}

TEST(Season, EndedByWrongClockIsRestored) {
    Play([](GameDriver&) { // on 1 May
        Player().userDataInfo.pass.currentBattlePassSeason = Seasons::Current();
        Player().userDataInfo.claims.trophyRewardsProgress = {39, 42};
        Player().SetTotalTrophyAmount(4600);
        Player().UnlockBattlePass(true);
        Player().SetBattlePassPoints(3400, false);
        Player().GameEnded({1, 2, 3, 4, 5}, true);
        struct Step {
            int days, trophies, points, coinsBanked, wins;
        };
        // The first step goes back to March: an earlier month doesn't end the player's first season.
        for (const Step& step : {Step{-45, 4600, 3400, 0, 1},
                                 {0, 4600, 3400, 0, 1},
                                 {31, 4000, 0, 300, 0},
                                 {0, 4600, 3400, 0, 1},
                                 {31, 4010, 10, 0, 0}, // the bank has already paid for these tiers
                                 {62, 4000, 0, 0, 0},  // a second wrong month before the right one
                                 {0, 4600, 3400, 0, 1},
                                 {-45, 4600, 3400, 0, 1}, // March: earlier than any season in the record
                                 {-20, 4000, 0, 0, 0},
                                 {0, 4600, 3400, 0, 1}}) {
            SCOPED_TRACE(step.days);
            NbGameManager::advancingDays = step.days;
            const int coins = Player().FreemiumCurrency();
            SeasonCheck::CheckSeasonEnd();
            EXPECT_EQ(Player().TotalTrophies(), step.trophies);
            EXPECT_EQ(Player().GetBattlePassPoints(), step.points);
            EXPECT_EQ(Player().FreemiumCurrency() - coins, step.coinsBanked);
            EXPECT_EQ(Player().GetVictories(RecordCategory::ThisSeason), step.wins);
            EXPECT_EQ(Player().IsBattlePassUnlocked(), step.points == 3400);
            EXPECT_EQ(Player().HasReceivedReward(42), step.points == 3400);
            if (step.points > 0) continue;
            Player().SetTotalTrophyAmount(4010);
            Player().SetBattlePassPoints(10, false);
        }
    });
}

TEST(Season, PassBoughtByWrongClockIsKept) {
    struct Case {
        int wrongDays, rightDays, nextDays;
        /// Whether the next month has the pass, too, because the clock was in that month when it was bought.
        bool isThereNext;
    };
    for (const Case& each : {Case{-10, 0, 31, false}, {-20, 31, 62, false}, {40, 0, 31, true}, {62, 31, 62, true}}) {
        SCOPED_TRACE(fmt::format("{} days off, then day {}", each.wrongDays, each.rightDays));
        Play([&](GameDriver&) { // on 1 May
            const auto hasPassOn = [](int day) {
                NbGameManager::advancingDays = day;
                SeasonCheck::CheckSeasonEnd();
                return Player().IsBattlePassUnlocked();
            };
            Player().userDataInfo.pass.currentBattlePassSeason = Seasons::Current() - 1;
            EXPECT_FALSE(hasPassOn(0));
            EXPECT_FALSE(hasPassOn(each.wrongDays));
            Player().UnlockBattlePass(true);
            Player().UnlockPlusTiers(5);
            EXPECT_TRUE(hasPassOn(each.rightDays));
            if (each.rightDays == 0) EXPECT_EQ(Player().BattlePassTier(), 5) << "only May has tiers here";
            EXPECT_EQ(hasPassOn(each.nextDays), each.isThereNext);
        });
    }
}

TEST(SpecialEvents, CountMatchAsLostUntilWon) {
    Play([](GameDriver&) {
        const SpecialEventStart start = {EventID::Draft, "draft-1", 2, 2, 5, 3};
        EXPECT_EQ(Player().SpecialEventWins(EventID::Draft), -1);
        Player().OnNewSpecialEventStarted(start);
        Player().OnNewSpecialEventStarted(start);
        EXPECT_EQ(Player().UserSpecialEventsHistory().at("draft-1"), 1);

        Player().OnSpecialEventGameStart(EventID::Draft);
        EXPECT_EQ(Player().SpecialEventLoses(EventID::Draft), 1);
        Player().OnSpecialEventGameOver(EventID::Draft, true);
        EXPECT_EQ(Player().SpecialEventLoses(EventID::Draft), 0);
        EXPECT_EQ(Player().SpecialEventWins(EventID::Draft), 1);
        Player().OnSpecialEventGameStart(EventID::Draft); // and the player leaves
        Player().OnSpecialEventGameStart(EventID::Draft);
        EXPECT_TRUE(Player().HasFinishedEvent(EventID::Draft));
        Player().RetrySpecialEvent(EventID::Draft);
        EXPECT_FALSE(Player().HasFinishedEvent(EventID::Draft));

        Player().SetSpecialEventPlayerRoster(EventID::Draft, {{4, 1}, {7, 2}, {9, 3}}, {false, true});
        EXPECT_TRUE(Player().GetIsPlayerEventLocked(EventID::Draft, 7));
        EXPECT_FALSE(Player().GetIsPlayerEventLocked(EventID::Draft, 9));
        UserData::SetUserDataFromJson(Player().GetUserDataJson());
        EXPECT_EQ(Player().GetSpecialEventPlayerRoster(EventID::Draft),
                  (std::vector<RosterCard>{{4, 1}, {7, 2}, {9, 3}}));

        Player().CheckSpecialEventUniqueID(EventID::Draft, "draft-1");
        EXPECT_TRUE(Player().HasStartedEvent("draft-1"));
        Player().CheckSpecialEventUniqueID(EventID::Draft, "draft-2");
        EXPECT_FALSE(Player().HasStartedEvent(EventID::Draft));
    });
}

TEST(DailyCounters, RestartEachDay) {
    Play([](GameDriver&) {
        const auto win = [] {
            Player().SetDailyWinCount(Player().DailyWinCount() + 1);
            return Player().DailyWinCount();
        };
        EXPECT_EQ(win(), 1);
        EXPECT_EQ(win(), 2);
        Player().SetExchangeCount(1);
        Player().ResetExchangeCount();
        EXPECT_EQ(Player().ExchangeCount(), 1);
        engine::Clock::AdvanceForTest(86400);
        EXPECT_EQ(win(), 1);
        Player().ResetExchangeCount();
        EXPECT_EQ(Player().ExchangeCount(), 0);
    });
}

TEST(Sales, OfOneCollectionTakeTurns) {
    Play([](GameDriver&) {
        for (const char* id : {"a", "b", "c"}) Player().AddOfferedIapItem({id, "", "spring", 3}, false);
        EXPECT_EQ(Player().userDataInfo.purchases.offeredIapCollectionItems, (std::vector<std::string>{"c"}));
        for (int i = 0; i < 2; ++i) {
            Player().AddOfferedIapItem({"single", "", "", 0}, true);
            Player().AddPurchasedItem({"gems", "once", "", 0});
        }
        EXPECT_EQ(Player().userDataInfo.purchases.offeredIapItems.size(), 1u);
        EXPECT_EQ(Player().GetPurchaseCount("gems"), 2);
        EXPECT_EQ(Player().GetUniqueIdPurchaseCount("once"), 2);
    });
}
