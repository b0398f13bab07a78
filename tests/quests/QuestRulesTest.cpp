#include "engine/core/Json.h"
#include "game/achievements/NbAchievement.h"
#include "game/achievements/NbQuestRewards.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TutorialHooks.h"
#include "game/battle/match/stakes/MatchEntry.h"
#include "game/battle/match/stakes/MatchSetup.h"
#include "game/battle/match/stakes/Settlement.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/core/testers/SROptions.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/files/FileSave.h"
#include "game/quests/daily/QuestsSystemBase.h"
#include "game/stats/GameStatTracker.h"
#include "game/stats/QuestActions.h"
#include "tests/multiplayer/Device.h"
#include "tests/multiplayer/FakeLink.h"
#include "tests/persistence/SavedGame.h"
#include "tests/quests/Questing.h"
#include "tests/support/MatchDriver.h"
#include "tests/support/NbPlayTests.h"

#include <gtest/gtest.h>

using namespace Questing;

namespace {
void Settle(MatchResult result, MatchType type = MatchType::New) {
    MatchSetup::SetArena(0);
    MatchSetup::CreateOpponent(MatchType::New);
    GameController::match.type = type;
    GameController::match.eventId = type == MatchType::SpecialEvent ? EventID::Mirror : EventID::NoEvent;
    MatchEntry::StartGame();
    Settlement::GameOverEconomyGrant(result, 0);
}
} // namespace

TEST(Quests, ArriveOnTimeInOpenMenu) {
    GameDriver game(On(2027, 3, 3));
    game.StartGame();
    EXPECT_TRUE(Held(QuestCategory::Daily).empty()) << "the season's first assignment removes them";
    EXPECT_GE(Held(QuestCategory::Main).size(), 3u);
    EXPECT_FALSE(Held(QuestCategory::WeekOne).at(0).IsLocked());
    EXPECT_EQ(Quests().GetTimeUntilWeeklyQuest(2), "4 days, 14 hours");

    PassDays(game, 1);
    EXPECT_EQ(Held(QuestCategory::Daily).size(), 3u);
    EXPECT_EQ(Held(QuestCategory::Ad).size() + Held(QuestCategory::Bonus).size(), 2u);
    NbGameManager::showAds = false;
    const auto ad = [] { return Quests().Tracker().Find(Held(QuestCategory::Ad).at(0).questID); };
    ad()->complete = true;
    Quests().CheckQuests();
    ASSERT_EQ(Held(QuestCategory::Ad).size(), 1u) << "its reward must remain";
    ad()->complete = false;
    PassDays(game, 7);
    EXPECT_EQ(Held(QuestCategory::Daily).size(), 4u)
        << "one quest replaces the ad's, and missed days aren't made up for";
    EXPECT_EQ(Held(QuestCategory::Weekly).size(), 3u);
    EXPECT_FALSE(Held(QuestCategory::WeekTwo).at(0).IsLocked());

    const int today = Held(QuestCategory::Daily).at(0).questID;
    PassDays(game, -3);
    Quests().CheckQuests();
    EXPECT_EQ(Held(QuestCategory::Daily).at(0).questID, today) << "a clock set back renews nothing";
}

TEST(Quests, EachTypeCountsProgressItsOwnWay) {
    GameDriver game;
    game.StartGame();
    const auto threshold = Hold(QuestType::CometTowerQuest, 5), exclusive = Hold(QuestType::UpgradeUniqueTower, 3),
               sum = Hold(QuestType::DealDamage, 1000);
    const auto specific = Hold(QuestType::MaxPowerUp, 9, [](ActiveQuest& quest) {
        quest.AddSpecifics("2", "Coop");
        quest.specificIndex = 0;
    });
    const auto locked = Hold(QuestType::EarnGold, 5, [](ActiveQuest& quest) { quest.lockedTime = QuestTime::Of(60); });

    for (const int stars : {3, 4}) QuestActions::Threshold(QuestType::CometTowerQuest, stars);
    EXPECT_EQ(threshold().questProgress, 0);
    QuestActions::Threshold(QuestType::CometTowerQuest, 5);
    EXPECT_TRUE(threshold().complete);

    for (const int card : {1, 1, 2}) GameStatTracker::PlayerUpgraded(card);
    EXPECT_EQ(exclusive().questProgress, 2);

    QuestActions::Plain(QuestType::MaxPowerUp);
    for (const int mode : {1, 2}) QuestActions::Specific(QuestType::MaxPowerUp, mode);
    EXPECT_EQ(specific().questProgress, 1);

    for (int hit = 0; hit < 3; ++hit) QuestActions::Plain(QuestType::DealDamage, 2'000'000'000);
    EXPECT_EQ(sum().questProgress, std::numeric_limits<int>::max());

    Record().AddFreemiumCurrency(50);
    EXPECT_EQ(locked().questProgress, 0);
}

TEST(Quests, BestTowerCountsOnce) {
    GameDriver game;
    game.StartGame();
    constexpr int flame = 0;
    const auto best = Hold(QuestType::EarnSpecificMVP, 9, [](ActiveQuest& quest) {
        quest.AddSpecifics(std::to_string(flame), "Flame");
        quest.specificIndex = 0;
    });
    MatchSetup::CreateOpponent(MatchType::New);
    MatchEntry::StartGame();
    game.WaitUntil(TDCore::GameControl::IsGamePlaying, 30);
    TDCore::GameControl::AddUnitTowerDamage(flame, 1e9f, true);
    TutorialHooks::simplifiedResult.emplace();
    TDCore::GameControl::EndGame(MatchResult::Win);
    EXPECT_EQ(best().questProgress, 1) << "it must count even if the game closes now";
    game.Wait(5);
    EXPECT_EQ(best().questProgress, 1);
}

TEST(Quests, GuestsBestTowerIsSavedAtOnce) {
    GameDriver game;
    game.StartGame();
    constexpr int flame = 0, frost = 1;
    const auto best = Hold(QuestType::EarnSpecificMVP, 9, [](ActiveQuest& quest) {
        quest.AddSpecifics(std::to_string(flame), "Flame");
        quest.specificIndex = 0;
    });
    MatchSetup::CreateOpponent(MatchType::New);
    MatchEntry::StartGame();
    game.WaitUntil(TDCore::GameControl::IsGamePlaying, 30);
    const FakeLink link(false);
    TDCore::GameControl::AddUnitTowerDamage(frost, 1e9f, true);
    TDCore::GameControl::EndGame(MatchResult::Win);
    EXPECT_EQ(best().questProgress, 0);
    RemoteCalls::Receive(FakeLink::master, static_cast<std::uint32_t>(NetworkGameEvent::EndGameStats),
                         {std::vector{frost}, std::vector{5.0f}, std::vector{flame}, std::vector{9.0f}});
    ASSERT_TRUE(PendingSaves::Finish());
    const auto stored = engine::FromJson<QuestTracker>(FileLoad::LoadString(FileType::Quests).value());
    EXPECT_EQ(std::ranges::find(stored.activeQuests, best().questID, &ActiveQuest::questID)->questProgress, 1)
        << "the player may close the game before the results";
}

TEST(Quests, LossAndMatchEndResetProgress) {
    GameDriver game;
    game.StartGame();
    const auto row = Hold(QuestType::PlayPVPGame, 9, [](ActiveQuest& quest) { quest.resetOnPVPGameLoss = true; });
    const auto single = Hold(QuestType::BuildTower, 9, [](ActiveQuest& quest) { quest.resetOnGameEnd = true; });
    const auto wins = Hold(QuestType::WinPVPGame, 9);
    QuestActions::Plain(QuestType::BuildTower, 5);
    Quests().CheckQuests();
    EXPECT_EQ(single().questProgress, 5) << "checking quests must not end a match";
    for (const MatchResult result : {MatchResult::Win, MatchResult::Win, MatchResult::Lose}) Settle(result);
    EXPECT_EQ(row().questProgress, 1) << "the lost match counts after the reset";
    EXPECT_EQ(single().questProgress, 0);
    EXPECT_EQ(wins().questProgress, 2);
}

TEST(Quests, CountMatchByItsKind) {
    GameDriver game;
    game.StartGame();
    const QuestType types[] = {QuestType::PlayPVPGame, QuestType::PlayCoopGame, QuestType::EventWins,
                               QuestType::PlayAnyGame, QuestType::WinAnyGame,   QuestType::UseUniqueTower};
    const struct {
        MatchType match;
        MatchResult result;
        std::vector<int> counted;
    } cases[] = {{MatchType::New, MatchResult::Win, {1, 0, 0, 1, 1, 5}},
                 {MatchType::Tutorial2, MatchResult::Win, {0, 0, 0, 1, 1, 0}},
                 {MatchType::CoopTutorial, MatchResult::Lose, {0, 1, 0, 1, 0, 0}},
                 {MatchType::Coop, MatchResult::Lose, {0, 1, 0, 1, 0, 5}},
                 {MatchType::SpecialEvent, MatchResult::Win, {0, 0, 1, 1, 1, 5}}};
    for (const auto& [match, result, expected] : cases) {
        std::vector<std::function<ActiveQuest&()>> quests;
        for (const QuestType type : types) quests.push_back(Hold(type, 99));
        Settle(result, match);
        std::vector<int> counted;
        for (const auto& quest : quests) counted.push_back(quest().questProgress);
        EXPECT_EQ(counted, expected) << engine::NameOf(match);
    }
}

TEST(Quests, FormatRemainingTime) {
    GameDriver game;
    game.StartGame();
    constexpr double oneOfEach = 86400 + 3600 + 60 + 1.25;
    EXPECT_EQ(QuestTime::DisplayTimeRemaining(oneOfEach, true, {}), "1 days, 1 hours, 1 minutes");
    EXPECT_EQ(QuestTime::DisplayTimeRemaining(oneOfEach, false, {.seconds = true}), "1:01:01:01");
    EXPECT_EQ(QuestTime::DisplayTimeRemaining(3600, false, {.days = false}), "1:00");
    EXPECT_EQ(
        QuestTime::DisplayTimeRemaining(oneOfEach, true, {.hours = false, .minutes = false, .milliseconds = true}),
        "1 days, 250 milliseconds");
}

TEST(Quests, GoalIsPaidOnceAndSuccessorSurvivesCrash) {
    SavedGame saved;
    saved.PlayFromFirstFrame(
        [](GameDriver& game) {
            game.StartGame();
            const int id = Held(QuestCategory::Main).at(0).questID, gems = Record().PremiumCurrency();
            EXPECT_FALSE(Quests().RedeemQuest(id));
            Record().SetTotalTrophyAmount(120);
            GameStatTracker::CheckMilestoneQuests();
            EXPECT_TRUE(Quests().RedeemQuest(id));
            EXPECT_FALSE(Quests().RedeemQuest(id));
            EXPECT_EQ(Record().PremiumCurrency(), gems + 5);
            game.PlayFrames();
            EXPECT_TRUE(PendingSaves::Finish());
        },
        SavedGame::End::Crash);
    saved.PlayFromFirstFrame([](GameDriver& game) {
        game.StartGame();
        EXPECT_FALSE(Quests().Tracker().HasQuestActive(401));
        EXPECT_EQ(Quests().GetQuestProgress(QuestType::TrophyMilestone, QuestCategory::Main), 120);
        EXPECT_TRUE(Quests().Tracker().HasQuestActive(402));
    });
}

TEST(Quests, DamagedFileStartsNewList) {
    GameDriver game;
    game.StartGame();
    game.TolerateErrors();
    for (const char* text :
         {"[1, 2",
          R"({"activeQuests": [{"questType": 900, "specificIndex": 4}], "nextDailyQuest": {"timeString": "?"}})"}) {
        FileSave::Save(FileType::Quests, text);
        Quests().ReloadQuests();
        EXPECT_EQ(Held(QuestCategory::WeekOne).size(), 5u) << text;
    }
}

TEST(Quests, IgnoreMatchesOfOthers) {
    MatchDriver match;
    match.game.StartGame();
    const auto built = Hold(QuestType::BuildTower, 9);
    match.Start(MatchDriver::Duel());
    MatchDriver::Build(0, 0);
    EXPECT_EQ(built().questProgress, 0);
}

TEST(Quests, CountOwnSideForMasterAndGuest) {
    Device::PlayBoth({}, [](Device& device) {
        device.StartMatch();
        TDCore::GameControl::Instance()->life = TDCore::GameControl::Instance()->aiLife = 1000;
        const auto built = Hold(QuestType::BuildTower, 99), bosses = Hold(QuestType::DefeatBoss, 99),
                   damage = Hold(QuestType::DealDamage, 1'000'000);
        device.WaitForOther();
        if (device.isHost)
            for (int node = 0; node < 5; ++node) MatchDriver::Build(3, node, 0, node < 2);
        device.game.WaitUntil([&] { return damage().questProgress > 0; }, 60);
        EXPECT_EQ(built().questProgress, device.isHost ? 2 : 3);

        const auto guestHasKilledABoss = [&] {
            for (auto* creep : engine::SceneManager::FindAll<TDCore::UnitCreep>()) creep->isBoss = creep->IsPlayer;
            return bosses().questProgress > 0;
        };
        if (!device.isHost) device.game.WaitUntil(guestHasKilledABoss, 60, "a boss's death");
        device.WaitForOther();
        if (device.isHost) {
            EXPECT_EQ(bosses().questProgress, 0);
        }
    });
}

TEST(Quests, GenericDailyOnesPayOnce) {
    GameDriver game;
    game.StartGame();
    SROptions::Press("GenericDailyQuests");
    game.Wait(1);
    QuestsSystemBase& sample = *engine::SceneManager::FindFirst<QuestsSystemBase>();
    int finished = 0, paid = 0;
    sample.OnQuestProgressFinished.Subscribe(&game, [&](int id) { finished += id == 4; });
    sample.OnQuestRewardAccepted.Subscribe(&game, [&](int id) { paid += id == 4; });
    for (int tap = 0; tap < 2; ++tap) {
        NbPlayTests::ClickButtonWithText(game, "Tap");
        game.Wait(1);
    }
    EXPECT_EQ(std::pair(finished, paid), std::pair(1, 1));
    EXPECT_EQ(sample.GetCurrentQuestsProgress(QuestsSystemBase::Bonus), std::vector{2.0f});
    PassDays(game, 1);
    EXPECT_FALSE(sample.IsQuestRewardsAccepted(QuestsSystemBase::Bonus, 4));
}

TEST(Stars, AreAwardedOnceAndUnlockItems) {
    GameDriver game;
    game.StartGame();
    SROptions::Press("StarRewards");
    std::vector<int> unlocked;
    NbQuestRewards::onUnlocked.Subscribe(&game,
                                         [&](const NbQuestRewards::Reward& item) { unlocked.push_back(item.ID); });
    for (const char* achievement : {"a", "a", "b"}) NbQuestRewards::Award({.ID = achievement});
    game.Wait(1);
    EXPECT_EQ(NbQuestRewards::GetStars(), 6);
    EXPECT_EQ(unlocked, (std::vector{1, 2}));
    EXPECT_NE(NbPlayTests::FindText("Unlocked a new tileset"), nullptr);
}
