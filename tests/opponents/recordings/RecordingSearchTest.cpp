/*
 * Follows recordings from the shelf to the match and back: a shelf names the storage paths,
 * CassetteFirebase lists and caches the metadata, CassetteFinder picks a recording and loads its
 * text, and the planner steps in when none is usable. The result lands in the shared match
 * description, which the tests read and alter before they start the match. Answers arrive over
 * several frames, so the helpers let the game run until they are there. The fixture publishes
 * recordings to a local cloud, and tests set faults on the database or the storage to delay or
 * fail answers. The cached list has to be reset before new rows can be relied on to show up.
 */
#include "engine/core/Json.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/stakes/MatchEntry.h"
#include "game/battle/match/stakes/MatchSetup.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/AssetManager.h"
#include "game/multiplayer/screens/MatchStart.h"
#include "game/opponents/AiManager.h"
#include "game/opponents/CassetteController.h"
#include "game/opponents/UserCassetteConfig.h"
#include "game/opponents/library/CassetteFinder.h"
#include "game/opponents/library/CassetteFirebase.h"
#include "game/opponents/library/SeedRecordings.h"
#include "game/opponents/matchups/EventOpponents.h"
#include "game/opponents/matchups/TrophyMatchmaking.h"
#include "game/opponents/recordings/CassettePlayer.h"
#include "game/opponents/recordings/CassetteRecorder.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/CounterFields.h"
#include "services/backend/storage/Sqlite.h"
#include "services/backend/storage/Store.h"
#include "services/cloud/LocalLink.h"
#include "services/database/Database.h"
#include "services/storage/FileStorage.h"
#include "tests/opponents/recordings/Tapes.h"
#include "tests/persistence/SavedGame.h"
#include "tests/support/CloudPlayer.h"
#include "tests/support/NbPlayTests.h"
#include "tests/support/RepeatCount.h"

#include <gtest/gtest.h>

using namespace TDCore;
using services::FileStorage;

namespace {

// The one description shared by search and match. What a test changes here between the search and
// StartGame takes effect in the match.
MatchDescription& match = GameController::match;
CassetteFirebase& Storage() { return *CassetteFirebase::Instance(); }

// One tower of level 6 on each of the nodes 0 to 14, all at the same moment, which no honest match
// could show. The text is built before main runs, so Tapes::Build has to work without a game.
const std::string fifteenTopTowers = [] {
    std::string text;
    for (int node = 0; node < 15; ++node) text += "0#1," + Tapes::Build(1, node, 6) + '\n';
    return text;
}();

/// Finds an opponent or a partner, and returns the path of their recording, or an empty string if there is none.
std::string FindOpponent(GameDriver& game, MatchType type = MatchType::New) {
    MatchSetup::CreateOpponent(type);
    // The recording is settled only when the search has ended, so reading it earlier could give an
    // empty path by mistake.
    game.WaitUntil([] { return !CassetteFinder::IsSearching(); }, 60);
    return match.opponent.recording ? match.opponent.recording->metadata.path : "";
}

// Fetches the list for the shelf of the current match, past the cache. The optional tells an empty
// list from an answer that hasn't come yet, and waiting for it also keeps the local variable alive
// until the callback has written to it.
CassetteFirebase::Metadatas ReloadList(GameDriver& game) {
    std::optional<CassetteFirebase::Metadatas> list;
    Storage().ResetMetadataCache();
    Storage().GetMetadatas(CassetteShelf::Of(match), [&](const auto& found) { list = found.value(); });
    game.WaitUntil([&] { return list.has_value(); });
    return *list;
}

/// The started game. After a call of `Shelf`, the search finds only recordings that the test has published.
class RecordingSearch : public testing::Test {
protected:
    RecordingSearch() { game.StartGame(); }

    // Returns the shelf for partners of the current player. It has two side effects: shipped
    // recordings are no longer offered, and the player is described anew, because the shelf
    // depends on that description.
    CassetteShelf Shelf() {
        SeedRecordings::areOffered = false;
        MatchSetup::DescribePlayer();
        return CassetteShelf::Of({.type = MatchType::Coop, .player = match.player});
    }
    // Puts a recording on the partners' shelf. Without a text there is metadata but nothing to
    // play, as if the upload had been lost. The cache is reset so that the next search sees the
    // row, and the two frames give the upload time to go through.
    void Publish(const CassetteMetadata& about, const std::optional<std::string>& text = "0#1,Delete tower:3") {
        CloudPlayer::InsertRow(Shelf().MetadatasPath(true) + "/" + about.path, engine::ToJson(about));
        if (text) FileStorage::Instance().Upload(Shelf().RecordingsPath(about.path), *text, {}, {});
        Storage().ResetMetadataCache();
        game.PlayFrames(2);
    }
    std::string FindPartner() {
        // Repeated from Shelf because a test may search before it has published anything.
        SeedRecordings::areOffered = false;
        return FindOpponent(game, MatchType::Coop);
    }

    // Long frames keep the waits cheap: a minute of game time takes 600 of them.
    GameDriver game{{.frameSeconds = 0.1}};
};

} // namespace

TEST(ShippedRecordings, FillEveryBucket) {
    GameDriver game;
    game.StartGame();
    for (const MatchType type : {MatchType::New, MatchType::Coop})
        for (const TrophyBracket& bracket : TrophyMatchmakingCatalog::Current().trophyMatchmaking) {
            // The upper end of the bracket stands for its players and leads to the bucket that is
            // checked.
            const CassetteShelf shelf =
                CassetteShelf::Of({.type = type, .player = {.trophies = bracket.trophyBracketMax}});
            SCOPED_TRACE(shelf.GetMetadataCacheKey() + ": run record-seeds");
            const SeedRecordings seeds = SeedRecordings::Load(shelf);
            // Pinch recordings are counted apart, as they come on top of the others: a bucket has
            // 12 and 1 for duels, but 4 and none for partners.
            const auto pinching = std::ranges::count(seeds.cassette_entries, true, &CassetteMetadata::pinch);
            EXPECT_EQ(pinching, type == MatchType::New ? 1 : 0);
            EXPECT_EQ(std::ssize(seeds.cassette_entries) - pinching, type == MatchType::New ? 12 : 4);
            // The text must also be readable together with its own metadata, since a shipped
            // recording that is refused would be of no use.
            for (const CassetteMetadata& about : seeds.cassette_entries)
                EXPECT_NO_THROW(Cassette::Read(about, seeds.TapeOf(about.path)));
        }
}

TEST_F(RecordingSearch, NewPlayerMeetsTenReplaysEvenOffline) {
    std::set<std::string> met;
    for (int i = 0; i < 10; ++i) {
        // Without this, later rounds could live on the list from the first one and would never
        // notice the faults.
        Storage().ResetMetadataCache();
        // Rounds 0 to 3 have a connection, rounds 4 to 7 get an error, and the last two get no
        // answer at all. Shipped recordings must fill the gap, and none may come twice.
        if (i == 4) services::Database::Instance().faults.error = "no connection";
        if (i == 8) services::Database::Instance().faults.silent = true;
        met.insert(FindOpponent(game));
    }
    EXPECT_EQ(met.size(), 10u);
    // An empty path would count as one of the ten different ones, so it is ruled out separately.
    EXPECT_FALSE(met.contains(""));
}

TEST_F(RecordingSearch, NewPlayersPartnerIsCapable) {
    ASSERT_NE(FindOpponent(game, MatchType::Coop), "");
    // The planner plays for the player, so the result depends on whether its partner's recording
    // pulls its weight.
    match.player.driver = "GoapManager";
    MatchEntry::StartGame();
    // Waits for either outcome, so that a lost game ends the wait early. The next line then tells
    // which one it was.
    game.WaitUntil([] { return SpawnManager::GetCurrentWaveIndex() >= 5 || GameControl::IsGameOver(); }, 200);
    EXPECT_FALSE(GameControl::IsGameOver());
    EXPECT_TRUE(CassettePlayer::UseAndReady());
}

TEST_F(RecordingSearch, WindowWaitsForRecording) {
    // One second longer than the wait below, so the window must still be searching when it is
    // looked at.
    services::Database::Instance().faults.delaySeconds = 9;
    MatchStart::StartMatchmaking(MatchType::New);
    game.Wait(8);
    EXPECT_NE(NbPlayTests::FindText("Searching for Opponent"), nullptr);
    game.WaitUntil([] { return NbPlayTests::FindText("Opponent Found") != nullptr; }, 30);
    ASSERT_TRUE(match.opponent.recording);
    EXPECT_NE(NbPlayTests::FindText(match.opponent.name), nullptr);
    game.WaitUntil(GameControl::HasGameStarted, 30);
    game.Wait(10);
    EXPECT_TRUE(CassettePlayer::UseAndReady());
    EXPECT_FALSE(Tapes::BoardOf(false).empty());
    if (const char* file = std::getenv("KORVANE_PICTURE")) game.SavePicture(file);
}

TEST_F(RecordingSearch, BrokenRecordingIsReplacedByPlanner) {
    EXPECT_EQ(FindPartner(), "");
    // With nothing published, the reason differs from the one further down, where a recording was
    // found but couldn't be read.
    EXPECT_EQ(match.opponent.shutdownReason, ShutdownCode::NoUsableTapesFound);

    // None of these rows describes a recording: two aren't objects with fields, one has no path,
    // and the others hold a bad path, arena or level. A bad row must drop out of the list without
    // spoiling the answer. They share one key, so each replaces the last.
    for (const char* node : {"7", "[]", R"({"player_wins": 3})", R"({"path": "../x"})",
                             R"({"path": "x", "arena": "?"})", R"({"path": "x", "cardLevel3": 50})"}) {
        CloudPlayer::InsertRow(Shelf().MetadatasPath(true) + "/x", node);
        EXPECT_TRUE(ReloadList(game).empty()) << node;
    }
    // The metadata is fine, and the first line of the text too, but node 15 doesn't exist. The
    // fault therefore shows only once the text is loaded, and the planner has to take over.
    Publish(Tapes::About("spoilt"), "0#1,Delete tower:3\n0#2,Delete tower:15");
    EXPECT_EQ(FindPartner(), "");
    EXPECT_EQ(match.opponent.shutdownReason, ShutdownCode::GetRecordingError);
    EXPECT_EQ(match.opponent.driver, "GoapManager");

    // The test doesn't take the spoilt recording away, yet the search must arrive at the sound
    // one.
    Publish(Tapes::About("sound"));
    EXPECT_EQ(FindPartner(), "sound");
}

TEST_F(RecordingSearch, ImplausibleRecordingsAreSkipped) {
    const std::string plain = "0#1,Delete tower:3";
    const struct {
        const char* path;
        int level;
        float crit;
        // Wins and losses of the players who met the recording. None in 9 matches is accepted but
        // 1 in 10 isn't, so a low share counts only after enough matches; 2 in 11 is enough again.
        int wins, losses;
        // A single tower of level 6 is accepted and fifteen of them at once are not, so it is the
        // whole board that gives a recording away.
        std::string text;
        bool isMet;
    } cases[] = {{"strong", 4, 1.4f, 0, 9, plain, true},
                 {"stronger", 5, 1, 0, 0, plain, false},
                 {"lucky", 0, 1.7f, 0, 0, plain, false},
                 {"hard", 0, 1, 2, 9, plain, true},
                 {"harder", 0, 1, 1, 9, plain, false},
                 {"one-tower", 0, 1, 0, 0, "0#1," + Tapes::Build(1, 3, 6), true},
                 {"full-board", 0, 1, 0, 0, fifteenTopTowers, false}};
    for (const auto& [path, level, crit, wins, losses, text, isMet] : cases) {
        // Starts from the same plain metadata every time, so that the values of the case decide
        // whether it is met.
        CassetteMetadata about = Tapes::About(path);
        about.CardLevels[2] = level;
        about.critical_mul = crit;
        about.player_wins = wins;
        about.player_loses = losses;
        about.pinch = true;
        Publish(about, text);
        EXPECT_EQ(FindPartner(), isMet ? path : "");
        EXPECT_FALSE(ReloadList(game).at(0).pinch) << "strangers can't reserve recordings for players who keep winning";
        // Overwrites the row with something that isn't metadata, which removes this recording from
        // the list before the next case is searched.
        CloudPlayer::InsertRow(Shelf().MetadatasPath(true) + "/" + path, "0");
    }
}

/// The parameter says whether the recordings seem honest. Long runs need KORVANE_RECORDINGS=1000 KORVANE_DUELS=12.
class FloodOfRecordings : public RecordingSearch, public testing::WithParamInterface<bool> {};

TEST_P(FloodOfRecordings, HardlyReachesNewPlayers) {
    MatchSetup::DescribePlayer();
    const CassetteShelf shelf = CassetteShelf::Of({.type = MatchType::New, .player = match.player});
    const SeedRecordings seeds = SeedRecordings::Load(shelf);
    CloudPlayer stranger("Stranger");
    for (int i = RepeatCount("KORVANE_RECORDINGS", 30); i > 0; --i) {
        CassetteMetadata about = seeds.cassette_entries[i % seeds.cassette_entries.size()];
        // The text has to be fetched before the path is changed below, because it is looked up by
        // the path of the shipped recording.
        const std::string text = GetParam() ? seeds.TapeOf(about.path) : fifteenTopTowers;
        about.path = fmt::format("PvP-User-{}", i);
        about.player_name = "Stranger";
        // Metadata and text go out together, written as an ordinary player and not put straight
        // into the database.
        ASSERT_EQ(stranger.WriteAll(services::Database::Changes()
                                        .Set(shelf.MetadatasPath(false) + "/" + about.path, engine::ToJson(about))
                                        .Upload(shelf.RecordingsPath(about.path), text)),
                  services::Failure::None);
    }
    // However many recordings one player uploads, a single one stays in the list.
    EXPECT_EQ(std::ranges::count(ReloadList(game), "Stranger", &CassetteMetadata::player_name), 1);

    int strangers = 0, won = 0;
    for (int i = 0; i < 12; ++i) {
        // Won duels would raise the trophies and move the player to another bucket, so each round
        // starts from zero.
        Player().SetTotalTrophyAmount(0);
        strangers += FindOpponent(game).starts_with("PvP-User") ? 1 : 0;
        // Without the environment variable no duel is played, and the loop merely searches twelve
        // times.
        if (i >= RepeatCount("KORVANE_DUELS", 0)) continue;
        match.player.driver = "GoapManager";
        MatchEntry::StartGame();
        game.WaitUntil(&GameControl::IsGameOver, 1200, "the result");
        won += GameControl::HasPlayerWon() ? 1 : 0;
        game.Wait(1);
        // Leaves the finished match, so that the next search begins from the menu.
        game.LoadScene("StandardMenu");
    }
    // Honest-looking recordings may turn up once in twelve searches, full boards never.
    EXPECT_LE(strangers, GetParam() ? 1 : 0);
    if (RepeatCount("KORVANE_DUELS", 0) > 0)
        std::cout << strangers << " were the stranger's, " << won << " duels won\n";
}
INSTANTIATE_TEST_SUITE_P(, FloodOfRecordings, testing::Bool());

TEST_F(RecordingSearch, OnlyMissingOrOldOnesAreDeleted) {
    NbGameManager::settings.onlyFaceUserCassettes = true;
    CassetteMetadata about = Tapes::About("kept");
    // These values make the recording fit the mode for user recordings and count as fresh, so that
    // nothing but the faults below can keep it from being found.
    about.version = CassetteShelf::Version();
    about.user_cassettes_only_mode = true;
    about.recording_time = NbGameManager::GetUtcNowTicks();
    about.game_type = "Coop";
    about.player_wins = 20; // without a target, any share of wins is fine
    Publish(about);
    // The text exists but can't be reached for a while. The search fails, yet the row must
    // survive, since an error is no proof that the text is missing.
    FileStorage::Instance().faults.error = "no connection";
    EXPECT_EQ(FindPartner(), "");
    FileStorage::Instance().faults = {};
    ASSERT_EQ(ReloadList(game).size(), 1u);

    // The same metadata is changed and published again: first without a text, then with one but
    // dated eight days back.
    about.path = "empty", about.player_wins = 0;
    Publish(about, std::nullopt);
    about.path = "old", about.recording_time -= 8 * engine::Clock::ticksPerDay;
    Publish(about);
    EXPECT_EQ(FindPartner(), "kept");
    // Finding the right recording isn't enough: the other two rows must be gone from the shelf as
    // well.
    EXPECT_EQ(ReloadList(game).size(), 1u);
}

TEST_F(RecordingSearch, LateAnswerChangesNoMatch) {
    Publish(Tapes::About("late"));
    // The text takes two seconds, but the opponent is settled after one. It arrives during the
    // second wait and must be dropped, as the match no longer has a place for it.
    FileStorage::Instance().faults.delaySeconds = 2;
    MatchSetup::CreateOpponent(MatchType::Coop);
    game.Wait(1);
    MatchSetup::Complete();
    game.Wait(2);
    EXPECT_FALSE(match.opponent.recording);
}

TEST_F(RecordingSearch, UploadsStopAtVersionLimit) {
    services::backend::Store cloud(std::make_unique<services::backend::Sqlite>(services::LocalLink::DatabaseFile()));
    cloud.Transaction({"test"}, [&] {
        // Starts at 1 and stops before the limit, which leaves room for exactly one upload. The
        // rows lie on another shelf than the uploads, so this also shows that the limit holds for
        // the version as a whole. One transaction covers them all.
        for (int i = 1; i < CassetteFirebase::MaxUserCassettes; ++i)
            cloud.Put(fmt::format("cassettes_user/{}/metadata/PvP/other/{}", CassetteShelf::Version(), i), {"{}"});
    });
    for (const char* path : {"last", "refused"}) {
        Cassette cassette{Tapes::About(path), {{0, 1, "Delete tower:3"}}};
        cassette.metadata.userRecording = true;
        Storage().AddCassette(cassette, Shelf());
        game.Wait(2);
        std::this_thread::sleep_for(std::chrono::seconds(1)); // the cloud only counts once a second
    }
    // The first upload took the last place, and the second must have left no trace in the list.
    EXPECT_EQ(FindPartner(), "last");
    EXPECT_EQ(ReloadList(game).size(), 1u);
}

TEST_F(RecordingSearch, StreaksAndReturnSetDifficulty) {
    using enum CassetteDifficulty;
    const BucketStreakInfo streaks{.loseStreakBeforeEasyCassette = 2, .winStreakBeforeHardCassette = 3};
    // Each pair holds a result and the difficulty expected after it. The third loss brings Easy
    // and the third win in a row brings Hard, while the first win ends the losing streak at once
    // and returns to Normal.
    const std::pair<bool, CassetteDifficulty> matches[] = {{false, Normal}, {false, Normal}, {false, Easy},
                                                           {true, Normal},  {true, Normal},  {true, Hard}};
    // One easy match is still owed to a returning player, so the answer is Easy before any streak
    // exists. The first match uses it up.
    Player().userDataInfo.counters.easyMatchupsRemaining = 1;
    EXPECT_EQ(streaks.GetCassetteDifficulty(), Easy);
    for (const auto& [wins, then] : matches) {
        Player().GameEnded({0, 1, 2, 3, 5}, wins);
        EXPECT_EQ(streaks.GetCassetteDifficulty(), then);
    }
}

TEST_F(RecordingSearch, HeuristicPlaysOnlyIfAsked) {
    struct Case {
        // A pointer to a member lets each case name the switch that it turns on, or null for none.
        bool UserData::*testersSwitch;
        int card;
        const char* driver;
        bool replays;
    };
    // The heuristic knows how to play card 0 but not 99. A deck with the unknown card falls back
    // to the planner unless a stronger switch is on.
    constexpr int known = 0, unknown = 99;
    for (const Case& each : {Case{nullptr, known, "GoapManager", true},
                             Case{&UserData::ForceUsingHeuristicAI, known, "HeuristicAIManager", false},
                             Case{&UserData::ForceUsingHeuristicAI, unknown, "GoapManager", true},
                             Case{&UserData::ForceUsingHeuristicAIOnAllTowers, unknown, "HeuristicAIManager", false},
                             Case{&UserData::HeuristicAITakesOverRecording, unknown, "HeuristicAIManager", true}}) {
        if (each.testersSwitch) Player().*each.testersSwitch = true;
        FindOpponent(game);
        // The deck is swapped after the search and before Complete, because Complete chooses the
        // driver by looking at the deck.
        match.opponent.deck = MatchDriver::Deck({each.card, 1, 2, 3, 5});
        MatchSetup::Complete();
        EXPECT_EQ(match.opponent.driver, each.driver);
        EXPECT_EQ(match.opponent.recording != nullptr, each.replays);
        // The factor of 1.5 must go with the heuristic and with no other driver, so both sides of
        // the comparison have to agree.
        EXPECT_EQ(match.opponent.damageFactor == 1.5f, match.opponent.driver == "HeuristicAIManager");
        // The player outlives the case, so a switch left on would decide the cases after it.
        if (each.testersSwitch) Player().*each.testersSwitch = false;
        MatchSetup::CreateOpponent(MatchType::Rematch);
        EXPECT_EQ(match.opponent.driver, "GoapManager") << "a rematch should use the planner";
        EXPECT_NE(match.opponent.damageFactor, 1.5f);
    }
}

TEST(RecordedMatch, BecomesOpponentForOthers) {
    SavedGame saved;
    saved.PlayFromFirstFrame([](GameDriver& game) {
        game.StartGame();
        game.frameSeconds = 0.1;
        NbGameManager::settings.maxDistToEndToRecord = -1;
        FindOpponent(game);
        // A copy, because the opponent in the match description is replaced later, and the old
        // number of wins is needed for comparison.
        const CassetteMetadata met = match.opponent.recording->metadata;
        match.player.driver = "RandomDriver";
        MatchEntry::StartGame();
        game.WaitUntil([] { return SpawnManager::GetCurrentWaveIndex() == 2; }, 100);
        game.Wait(1);
        // Taken before the match ends, as the state that the replay has to reproduce.
        const Tapes::Board board = Tapes::BoardOf(true);
        GameControl::EndGame(MatchResult::Win);
        game.Wait(1);

        const auto list = ReloadList(game);
        // The player's win is credited to the recording that was beaten.
        EXPECT_EQ(std::ranges::find(list, met.path, &CassetteMetadata::path)->player_wins, met.player_wins + 1);
        const auto own = std::ranges::find(list, Player().Nickname(), &CassetteMetadata::player_name);
        ASSERT_NE(own, list.end());
        // The name carries the wave index 2, at which the match was ended, and C100 for a
        // multiplier of 1.
        EXPECT_TRUE(own->path.starts_with("PvP-User-Win-" + CassetteShelf::Version() + "-2-C100-")) << own->path;
        EXPECT_EQ(Player().GetRecordingHistory().back(), own->path)
            << "players should never meet themselves, even after a change of name";

        game.LoadScene("StandardMenu");
        MatchSetup::CreateOpponent(MatchType::New);
        match.player.trophies = 0;
        // Asks for the recording by its id, because an ordinary search would never offer players
        // their own.
        CassetteFinder::SetCassetteFromCloud(own->uuid);
        game.WaitUntil([] { return !CassetteFinder::IsSearching(); });
        MatchEntry::StartGame();
        game.WaitUntil(CassettePlayer::UseAndReady, 30);
        // Nobody defends this side well, so plenty of life keeps the match going until the replay
        // has run out.
        GameControl::Instance()->life = 100;
        game.WaitUntil(std::not_fn(CassettePlayer::UseAndReady), 100);
        // The board recorded on the player's side must now stand on the opponent's.
        EXPECT_EQ(Tapes::BoardOf(false), board);
    });
    saved.PlayFromFirstFrame([](GameDriver& game) {
        game.StartGame();
        // Subtracts the whole total, which brings the player back to zero after the win.
        Player().IncrementTrophyCount(-Player().TotalTrophies());
        const auto meetsAPlayer = [&] {
            bool found = false;
            // One search proves little, since shipped recordings are offered too. All hundred are
            // made, even after a hit.
            for (int i = 0; i < 100; ++i) found |= FindOpponent(game).starts_with("PvP-User");
            return found;
        };
        EXPECT_FALSE(meetsAPlayer()) << "it is the player's own recording";
        Player().SetNickname("Somebody");
        // The new name isn't enough, because the recording's path was also put into the history of
        // those already met.
        Player().ResetRecordingHistory(); // now the player is somebody else
        EXPECT_TRUE(meetsAPlayer());
    });
}

TEST_F(RecordingSearch, FeatureEventsHaveOwnShelves) {
    EventOpponents::featureRecordings = [] { return std::string("feature_x"); };
    const auto shelf = CassetteShelf::Of({.type = MatchType::SpecialEvent, .eventId = EventID::Feature});
    // The lists are separate for each feature, while the texts lie together under the name of the
    // mode.
    EXPECT_NE(shelf.MetadatasPath(true).find("/feature_x/bucket_"), std::string::npos);
    EXPECT_EQ(shelf.RecordingsPath("tape"), "recordings/Feature/tape");
}

TEST_F(RecordingSearch, EveryModeHasRecordingRule) {
    UserCassetteConfig config;
    engine::FromJson(*AssetManager::LoadUserCassetteConfig(), config);
    // Checked at the first step and a late one, so that no mode is left without a demand on the
    // waves reached.
    for (const char* mode : {"PvP", "Coop", "Draft", "Feature", "Mirror"})
        for (const int step : {0, 12}) EXPECT_GT(config.GetWavesReachedToRecord(mode, step), 2) << mode << step;
}

TEST_F(RecordingSearch, OnePlayerMayFillAFifthOfShelf) {
    NbGameManager::settings.onlyFaceUserCassettes = true;
    Publish({.path = "first", .player_name = "Ann"});
    // Until the list is there, nobody's share is known, so the answer must be no.
    EXPECT_FALSE(Storage().PassesUserCassettesOnlyRecordConditions(Shelf(), "Bob")) << "the shelf hasn't been read yet";
    // The answer itself is ignored; the call is made to fill the cache that the next checks use.
    Storage().GetMetadatas(Shelf(), [](const auto&) {});
    game.Wait(1);
    EXPECT_TRUE(Storage().PassesUserCassettesOnlyRecordConditions(Shelf(), "Bob"));
    // Ann owns the one recording on the shelf, which is far more than a fifth, while Bob owns
    // none.
    EXPECT_FALSE(Storage().PassesUserCassettesOnlyRecordConditions(Shelf(), "Ann"));
}

TEST_F(RecordingSearch, PinchIsFoundAndRecordedIfAsked) {
    // Shipped recordings stay on offer in this test, and each bucket for duels has one such
    // recording.
    CassetteFinder::wantedDifficulty = CassetteDifficulty::Pinch;
    ASSERT_NE(FindOpponent(game), "");
    EXPECT_TRUE(match.opponent.recording->metadata.pinch);
    MatchEntry::StartGame();
    game.WaitUntil(GameControl::HasGameStarted, 30);
    // A recording made against a pinch opponent must carry the mark on.
    EXPECT_TRUE(CassetteRecorder::Instance()->Finish(MatchResult::Win, "abcdefgh").metadata.pinch);
}
