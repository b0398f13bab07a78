#include "game/battle/match/stakes/Settlement.h"
#include "engine/core/Random.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/TutorialHooks.h"
#include "game/battle/match/stakes/MatchEntry.h"
#include "game/battle/match/stakes/MatchSetup.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/bundles/ContentBundle.h"
#include "game/core/bundles/LoadedBundles.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "services/eventlog/EventLog.h"
#include "tests/support/MatchDriver.h"

#include <gtest/gtest.h>

using TDCore::GameControl;
using enum MatchResult;

namespace {

UserData& Player() { return *UserData::Instance(); }

/// A player with 50 trophies and 100 coins, in an arena where a match costs 20 coins and brings 10 trophies or loses 8.
class MatchSettlement : public testing::Test {
protected:
    MatchSettlement() {
        game.StartGame();
        UseArenas("");
        Player().SetTotalTrophyAmount(50);
        Player().SetFreemiumCurrency(100);
        Player().SetPremiumCurrency(0);
    }

    static void UseArenas(const std::string& switches) {
        const std::string catalog = "{" + switches + R"("arena": [
            {"id": 0, "name": "Yard", "trophyMax": 199, "trophyWin": 10, "trophyLose": -8, "betAmount": 20},
            {"id": 1, "trophyMin": 200, "trophyMax": 999}, {"id": 2, "trophyMin": 1000, "trophyMax": 9999}]})";
        const std::string bots = R"({"trophyLoadout": [{"expectedArenaMax": 2, "trophyBracketMax": 2147483647,
            "cardID": [0, 1, 2, 3, 5], "aiGoal": [3, 3, 3, 3, 3]}]})";
        LoadedBundles::Add("data", ContentBundle::Open(ContentBundle::Pack(
                                       "data", {{"arena.json", catalog}, {"trophyMatchmaking_Loadout.json", bots}})));
        AssetManager::onAssetBundlesLoaded();
        MatchSetup::SetArena(0);
    }

    static void Enter(MatchType type = MatchType::New, bool isCustom = false) {
        MatchSetup::CreateOpponent(type);
        GameController::match.isCustom = isCustom;
        MatchEntry::StartGame();
        if (GameController::IsMultiplayerGame()) MatchEntry::Enter();
    }
    static const MatchOutcome& Play(MatchResult result, MatchType type = MatchType::New) {
        Enter(type);
        Settlement::GameOverEconomyGrant(result, 3);
        return Settlement::Last();
    }
    void AwaitScene() {
        game.WaitUntil([] { return GameControl::Available(); });
    }

    struct Holdings {
        int trophies, coins, gems, streak;
        bool operator==(const Holdings&) const = default;
        friend std::ostream& operator<<(std::ostream& out, const Holdings& held) {
            return out << fmt::format("{} trophies, {} coins, {} gems, streak {}", held.trophies, held.coins, held.gems,
                                      held.streak);
        }
    };
    static Holdings Held() {
        return {Player().TotalTrophies(), Player().FreemiumCurrency(), Player().PremiumCurrency(),
                Player().WinStreak()};
    }

    GameDriver game;
};

TEST_F(MatchSettlement, TakesStakeFirstAndCountsWinOnce) {
    Player().SetWinStreak(1);
    Enter();
    MatchEntry::StartGame(); // a second tap
    EXPECT_EQ(Held(), (Holdings{42, 80, 0, 0}));
    AwaitScene();
    EXPECT_EQ(GameController::match.player.trophies, 50);
    GameControl::LostLife(3, false);
    Settlement::GameOverEconomyGrant(Win, 3);
    EXPECT_EQ(Held(), (Holdings{62, 140, 0, 2}));
    EXPECT_EQ(Player().WinCount(), 1);
    EXPECT_EQ(Player().GetVictories(RecordCategory::ThisSeason), 1);
    EXPECT_EQ(Player().GetBattlePassPoints(), 1);
}

TEST_F(MatchSettlement, StreakBonusStopsAtTen) {
    for (const int bonus : {0, 2, 4, 6, 8, 10, 10}) EXPECT_EQ(Play(Win).trophyChange, 10 + bonus);
    NbGameManager::settings.additionalTrophiesForWinStreak = false;
    EXPECT_EQ(Play(Win).trophyChange, 10);
    EXPECT_EQ(Play(Lose).trophyChange, -8);
    EXPECT_EQ(Held(), (Holdings{50 + 80 + 40 - 8, 100 + 8 * 40 - 20, 0, 0}));
    EXPECT_EQ(Player().LossCount(), 1);
}

TEST_F(MatchSettlement, BoostCountsOnce) {
    NbPrefs::SetInt("PVPBoosted", 1);
    Play(Win);
    Settlement::PostgameBoostGameOverEconomy();
    EXPECT_EQ(Held(), (Holdings{70, 80 + 20 + 5 * 40, 1, 1}));
    Play(Win, MatchType::Multiplayer); // the first match has used up "PVPBoosted"
    EXPECT_EQ(Held(), (Holdings{82, 340, 1, 2}));
    Settlement::PostgameBoostGameOverEconomy();
    EXPECT_EQ(Held(), (Holdings{92, 340 + 4 * 60, 2, 2})) << "the boost shouldn't raise the bonus for the streak";
}

TEST_F(MatchSettlement, DrawReturnsStakes) {
    Player().SetWinStreak(4);
    const int tickets = PlayerPrefsHandler::CoopModeCount.Get();
    for (const MatchType type : {MatchType::Multiplayer, MatchType::New, MatchType::MultiplayerCoop}) {
        Play(Draw, type);
        EXPECT_EQ(Held(), (Holdings{50, 100, 0, 4}));
    }
    EXPECT_EQ(Player().WinCount() + Player().LossCount(), 0);
    EXPECT_EQ(PlayerPrefsHandler::CoopModeCount.Get(), tickets);
}

TEST_F(MatchSettlement, StakesDependOnMatchType) {
    Player().SetWinStreak(4);
    const int tickets = PlayerPrefsHandler::CoopModeCount.Get();
    Play(Lose, MatchType::Coop);
    EXPECT_EQ(Held(), (Holdings{50, 100, 0, 4}));
    EXPECT_EQ(PlayerPrefsHandler::CoopModeCount.Get(), tickets - 1);
    EXPECT_EQ(Player().GetBestWave(RecordCategory::ThisSeason), 4);

    Play(Lose, MatchType::Rematch);
    EXPECT_EQ(Held(), (Holdings{50, 80, 0, 4}));
    Enter(MatchType::Multiplayer, true);
    Settlement::GameOverEconomyGrant(Win, 3);
    EXPECT_EQ(Held(), (Holdings{50, 80, 0, 4})) << "among friends, winners should only get their bet back";
    MatchSetup::CreateOpponent(MatchType::Multiplayer);
    EXPECT_FALSE(GameController::match.isCustom);
    Play(Win, MatchType::Tutorial2);
    EXPECT_EQ(Held(), (Holdings{50 + 30 + 6, 80 + 150, 0, 4}));

    AwaitScene();
    PlayerPrefsHandler::CoopModeCount.Set(2);
    Enter(MatchType::MultiplayerCoop);
    GameControl::Instance()->opponentSurrendered = true;
    Settlement::GameOverEconomyGrant(Lose, 0);
    EXPECT_EQ(PlayerPrefsHandler::CoopModeCount.Get(), 2)
        << "no entry should be used when the partner leaves in the first wave";
}

TEST_F(MatchSettlement, LessonCoinsArePaidExactly) {
    NbPrefs::SetInt("PVPBoosted", 1);
    for (const MatchResult result : {Win, Lose}) {
        const int before = Player().FreemiumCurrency();
        Enter();
        TutorialHooks::economy.coins = 7;
        Settlement::GameOverEconomyGrant(result, 3);
        EXPECT_EQ(Player().FreemiumCurrency(), before - 20 + 7);
    }
}

TEST_F(MatchSettlement, CoinsStopAfterTwentyDailyWins) {
    Play(Win);
    Player().SetDailyWinCount(19);
    Enter(MatchType::Multiplayer, true);
    Settlement::GameOverEconomyGrant(Win, 3); // brings nothing, so it doesn't count
    EXPECT_EQ(Play(Win).currencyGrant, 60);
    EXPECT_EQ(Play(Win).currencyGrant, 0);
    EXPECT_EQ(Settlement::Last().trophyChange, 14);
}

TEST_F(MatchSettlement, TrophiesCanBeCappedOrFollowOpponent) {
    MatchSetup::CreateOpponent(MatchType::New);
    const auto atStake = [](int held) {
        Player().SetTotalTrophyAmount(held);
        return std::pair(Settlement::TrophiesAtStake().win, Settlement::TrophiesAtStake().lose);
    };
    UseArenas(R"("stopTrophiesAboveArenaMax": true,)");
    EXPECT_EQ(atStake(5), std::pair(10, -5));
    EXPECT_EQ(atStake(188), std::pair(3, -8));
    UseArenas(R"("stopTrophiesAboveArenaMax": true, "randomTrophyGrant": true, "trophyWinMax": 40, "trophyWinMin": 20,
                 "trophyLoseMin": -10, "trophyLoseMax": -41,)");
    GameController::match.opponent.trophies = 100;
    GameController::match.opponent.trophyDeviation = 50;
    EXPECT_EQ(atStake(5), std::pair(40, -10));
    EXPECT_EQ(atStake(100), std::pair(30, -25));
    EXPECT_EQ(atStake(188), std::pair(20, -41));
}

TEST_F(MatchSettlement, ChestWaitsForFreeSlot) {
    Player().SetCurrentChest(154);
    ChestCycle::putIntoSlot = [](auto, int) { return false; };
    EXPECT_TRUE(Play(Win).chest.slotsFull);
    ChestCycle::putIntoSlot = [](auto, int) { return true; };
    EXPECT_FALSE(Play(Lose).chest.chestType);
    EXPECT_EQ(Player().CurrentChest(), 154);
    EXPECT_EQ(Play(Win).chest.chestType, Chests::ChestType::SilverChest);
    EXPECT_EQ(Player().CurrentChest(), 5);
}

TEST_F(MatchSettlement, LeftMatchStaysLost) {
    Enter();
    AwaitScene();
    game.Wait(2);
    game.LoadScene("StandardMenu");
    const std::string record = Player().GetUserDataJson();
    GameController::Play(MatchDriver::Duel(), GameController::unseenMatchScene);
    AwaitScene();
    GameControl::LostLife(3, false);
    EXPECT_EQ(Settlement::Last().result, Win);
    Settlement::PostgameBoostGameOverEconomy();
    EXPECT_EQ(Player().GetUserDataJson(), record);
    EXPECT_EQ(Held(), (Holdings{42, 80, 0, 0}));
}

TEST_F(MatchSettlement, FailureStillEndsMatchAndAlerts) {
    UseArenas(R"("stopTrophiesAboveArenaMax": true,)");
    Enter();
    AwaitScene();
    GameController::match.arena.id = 7; // not in the catalog
    game.ExpectError("Exception in EndGame()");
    GameControl::LostLife(3, false);
    game.Wait(1);
    EXPECT_TRUE(GameControl::HasPlayerWon());
    EXPECT_EQ(std::ranges::count(services::EventLog::Entries(), "/api/alert", &services::EventLog::Entry::name), 1);
}

TEST(Arenas, FollowTrophies) {
    const ArenaCatalog catalog{.arena = {{.trophyMin = 0}, {.trophyMin = 400}, {.trophyMin = 800}}};
    for (const auto& [trophies, arena, next] :
         {std::tuple{-5, 0, 0}, {399, 0, 400}, {400, 1, 800}, {799, 1, 800}, {5000, 2, 800}}) {
        EXPECT_EQ(catalog.GetCurrentArenaLevel(trophies), arena);
        EXPECT_EQ(catalog.GetNextArenaTrophy(trophies), next);
    }
    EXPECT_EQ(ArenaCatalog().GetCurrentArenaLevel(0), -1);
}

TEST(Arenas, FifthTakesAboutSixtyMatches) {
    GameDriver game;
    const ArenaCatalog& catalog = ArenaCatalog::Current();
    constexpr int players = 200;
    engine::Random chance(1);
    int matches = 0;
    for (int player = 0; player < players; ++player) {
        for (int trophies = 0, streak = 0; catalog.GetCurrentArenaLevel(trophies) < 4; ++matches) {
            const ArenaInfo& arena = catalog.arena.at(catalog.GetCurrentArenaLevel(trophies));
            streak = chance.Range(0, 2) == 0 ? streak + 1 : 0;
            trophies +=
                streak > 0 ? arena.trophyWin + Settlement::GetTrophiesForWinStreak(streak, true) : arena.trophyLose;
        }
    }
    EXPECT_NEAR(matches / players, 60, 6);
}

} // namespace
