/*
 * Plays whole games through a GameDriver and checks what ends up on the leaderboards: the duel
 * board and its window, the coop board, the bots mixed in between players, and the report sent
 * about an opponent. The local player's entry comes from playing, taking a name or changing the
 * trophies in UserData. Rivals are written straight to the backend by Enter, past the controller,
 * so the tests call RefreshScores before they look for them. Checks then read the controller's
 * board, the window's texts or the backend itself.
 */
#include "engine/core/Json.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/core/NbGameManager.h"
#include "game/core/scenes/OverrideFader.h"
#include "game/multiplayer/screens/MatchStart.h"
#include "game/opponents/matchups/OpponentProfile.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/social/leaderboards/LeaderboardBots.h"
#include "game/social/leaderboards/LeaderboardController.h"
#include "game/ui/shell/StandardUIController.h"
#include "services/signin/SignIn.h"
#include "tests/social/SocialGame.h"
#include "tests/support/CloudPlayer.h"
#include "tests/support/ScreenCheck.h"

#include <gtest/gtest.h>

using namespace SocialGame;

namespace {

// Members are built before the constructor body runs, so the driver exists when StartGame is
// called. GoogleTest makes a new fixture, and with it a new driver, for each test.
class Leaderboards : public testing::Test {
protected:
    Leaderboards() { game.StartGame(); }

    static const auto& Duels() { return LeaderboardController::Instance()->TopScores(); }
    // Stores an entry under the rival's name as its key. The text in more is pasted in before the
    // closing brace, so it must start with a comma, and no value is escaped. Enter("Rival019",
    // 900) writes {"nickname":"Rival019","trophies":900}.
    static void Enter(const std::string& name, int trophies, const std::string& more = {}) {
        const std::string entry = fmt::format(R"({{"nickname":"{}","trophies":{}{}}})", name, trophies, more);
        ASSERT_EQ(CloudPlayer(name).Write(LeaderboardController::GetHiscorePath(false) + '/' + name, entry),
                  services::Failure::None);
    }
    /// Wins a duel, and waits for its results.
    void WinADuel() {
        MatchStart::StartMatchmaking(MatchType::New);
        // The match must be ready and the fader finished before a life is taken; the Continue
        // button then shows that the results have arrived.
        game.WaitUntil([] { return TDCore::GameControl::IsReady() && !OverrideFader::IsRunning(); }, 60, "the boards");
        TDCore::GameControl::LostLife(3, false);
        Await(game, "Options/Continue");
    }
    // The pause gives a pending write time to reach the board. An empty result means that the
    // nickname is not listed, while a listed player with 0 trophies still gives a value, so
    // EXPECT_FALSE on the result tests absence alone.
    std::optional<int> OwnTrophiesOnBoard() {
        game.Wait(0.5);
        const auto own =
            std::ranges::find(Duels().entries, UserData::Instance()->Nickname(), &LeaderboardEntryData::nickname);
        return own != Duels().entries.end() ? std::optional(own->trophies) : std::nullopt;
    }

    GameDriver game;
};

} // namespace

TEST_F(Leaderboards, ShortBoardTakesEverybodyWithName) {
    WinADuel();
    UserData& player = *UserData::Instance();
    EXPECT_FALSE(OwnTrophiesOnBoard()) << "the player is still a guest";
    TakeName(game, "Annika7");
    EXPECT_EQ(OwnTrophiesOnBoard(), player.TotalTrophies());
    EXPECT_EQ(Duels().entries.at(0).deck.cards[4], GameController::match.player.deck.at(4).id);
    // With a single entry the board still has free places, so no trophies are needed to get in and
    // the limit stays 0.
    EXPECT_EQ(OpponentProfile::lastPlaceTrophies, 0);

    services::SignIn::Instance().SignInAnonymously([](const auto&) {});
    game.Wait(2);
    const auto rows =
        CloudPlayer()
            .Ask(services::backend::ReadLast{LeaderboardController::GetHiscorePath(false), "trophies", 20})
            .found;
    // Exactly one row proves that signing in moved the entry to the new key instead of leaving a
    // second copy under the old one.
    ASSERT_EQ(rows.size(), 1u);
    EXPECT_EQ(rows[0].key, services::SignIn::Instance().UserId()) << "the entry must move to the account";

    // Nineteen rivals with 100 to 118 trophies and the player fill the twenty places.
    for (int i = 0; i < 19; ++i) Enter(fmt::format("Rival{:03}", i), 100 + i);
    player.SetTotalTrophyAmount(5);
    EXPECT_EQ(OwnTrophiesOnBoard(), 5) << "a listed player's losses must be written, too";
    // The twenty-first entry pushes out the lowest, which is the player with 5. The rivals now
    // hold 100 to 118 and 900, so the last place is worth 100.
    Enter("Rival019", 900);
    LeaderboardController::Instance()->RefreshScores();
    EXPECT_FALSE(OwnTrophiesOnBoard());
    EXPECT_EQ(OpponentProfile::lastPlaceTrophies, 100);
    // A tie with the last place is not enough to enter; the next step, with 150, is.
    player.SetTotalTrophyAmount(100);
    EXPECT_FALSE(OwnTrophiesOnBoard());
    player.SetTotalTrophyAmount(150);
    EXPECT_EQ(OwnTrophiesOnBoard(), 150);
    NbPrefs::SetString("lastDuelist", "somebody", true);
    player.SetTotalTrophyAmount(160);
    EXPECT_EQ(OwnTrophiesOnBoard(), 160) << "the listed deck must stay";
    LeaderboardController::Instance()->RemoveScore(player.GetLeaderboardUID());
    EXPECT_FALSE(OwnTrophiesOnBoard());

    // Going 31 days ahead lands in a later calendar month whatever today's date is.
    NbGameManager::advancingDays = 31;
    game.Wait(2);
    // One entry is allowed because the player may already be on the new board; the rivals of the
    // old season must be gone.
    EXPECT_LE(Duels().entries.size(), 1u) << "the new season has a board of its own";
    EXPECT_EQ(OpponentProfile::lastPlaceTrophies, 0);
}

TEST_F(Leaderboards, WindowShowsTwentyPlaces) {
    TakeName(game, "Annika7");
    StandardUIController::Instance()->OpenWindow("menu/Leaderboard");
    AwaitText(game, "No entries yet");
    AwaitText(game, "on this machine");

    // The rivals get 100 to 850 trophies in steps of 50, which leaves the top places to the three
    // special entries below and to a bot.
    for (int i = 0; i < 16; ++i)
        Enter(fmt::format("Rival{:03}", i), 100 + 50 * i,
              R"(,"c0":3,"c1":9,"c2":5,"c3":12,"c4":20,"l0":7,"l1":3,"l2":9,"p0":1,"isVip":true)");
    // Out-of-range numbers must not cost this entry its place, and the tag in its name must come
    // through as plain characters.
    Enter("<b>Odd", 5000, R"(,"c0":-4,"c1":99999,"l2":2147483647,"p2":123456)");
    // A text where a number belongs makes the entry unreadable, and it must be left out without
    // harming the others.
    Enter("Broken7", 4000, R"(,"c0":"five")");
    Enter("Annika77", 1000);
    LeaderboardController::Instance()->RefreshScores();
    // Only eighteen of the entries written here are readable, so a twentieth row shows that the
    // list was filled up.
    Await(game, "Place20");
    game.Wait(0.5);
    Picture(game, "board");
    EXPECT_EQ(engine::SceneManager::FindObject("Place21"), nullptr);
    EXPECT_EQ(game.TextOf("Place1/First/Name"), "<b>Odd");
    // The order is 5000, 1000, 920. If Broken7 with its 4000 were kept, Annika77 would stand here
    // instead of the bot.
    EXPECT_EQ(game.TextOf("Place3/First/Name"), "Maplewick");
    EXPECT_EQ(game.TextOf("Place3/First/Trophies/Amount"), "920");
    ScreenCheck check;
    check.CheckScreen("the leaderboard", &game.Find("Windows"));
    for (const std::string& fault : check.faults) ADD_FAILURE() << fault;
}

TEST_F(Leaderboards, RunWithBotEntersCoopBoard) {
    TakeName(game, "Annika7");
    MatchStart::StartMatchmaking(MatchType::Coop);
    game.WaitUntil([] { return TDCore::GameControl::IsReady(); }, 60, "the boards");
    TDCore::GameControl::Surrender();
    // This reference is taken before the entry exists, and the wait below reads through it until
    // the surrendered run arrives.
    const auto& runs = LeaderboardController::Instance()->TopCoopScores().entries;
    game.WaitUntil([&] { return !runs.empty(); }, 10, "the entry");
    EXPECT_EQ(runs.at(0).p1.name + runs.at(0).p2.name, "Annika7" + GameController::match.opponent.name);
    EXPECT_TRUE(Duels().entries.empty());
}

TEST_F(Leaderboards, BotsNeverReplacePlayers) {
    const std::vector<LeaderboardEntryData> players{{"tollo", 100}, {"Second", 200}, {"First", 1000}, {"Star", 4001}};
    std::string order;
    // The list runs from fewest to most trophies, and bots are sorted in among the players: 92
    // goes before 100, and 920 between 200 and 1000. All four players must remain.
    for (const auto& entry : AddBotsToLeaderboard(players))
        order += fmt::format("{}:{} ", entry.nickname, entry.trophies);
    EXPECT_EQ(order, "Brennara:92 tollo:100 Second:200 Maplewick:920 First:1000 Star:4001 ");
    // Two calls with the same players must give the same bots, or the board would change between
    // two looks at it.
    EXPECT_EQ(engine::ToJson(AddBotsToLeaderboard(players)), engine::ToJson(AddBotsToLeaderboard(players)));

    UserData::Instance()->SetNickname("Maplewick"); // the list marks the player's own name
    EXPECT_EQ(std::ranges::count(AddBotsToLeaderboard(players), "Maplewick", &LeaderboardEntryData::nickname), 0);
}

TEST_F(Leaderboards, OpponentIsReportedOnceToOperator) {
    WinADuel();
    game.Wait(1);
    Picture(game, "results");
    game.Tap("Sheet/Report");
    game.Wait(0.5);
    // The first try is made with nothing filled in and must be refused; the form stays open for
    // the second.
    game.Tap("SendReport");
    AwaitText(game, "Please fill in all info");
    game.Tap("BadName/Box");
    game.Tap("Trolling/Box");
    game.Tap("Content/Description");
    game.Type("spam");
    Picture(game, "report");
    game.Tap("SendReport");
    game.Wait(1);
    const MatchSide& opponent = GameController::match.opponent;
    const std::string alerts = CloudPlayer::Operator().Alerts();
    EXPECT_NE(alerts.find(fmt::format("{}_{}", opponent.name, opponent.trophies)), alerts.npos) << alerts;
    // The ticked boxes come first, each closed by a slash, then an underscore and the typed
    // description.
    EXPECT_NE(alerts.find("name/troll/_spam"), alerts.npos);
    EXPECT_EQ(engine::SceneManager::FindObject("Sheet/Report"), nullptr);
}
