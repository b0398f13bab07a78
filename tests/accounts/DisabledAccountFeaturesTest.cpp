/*
 * Plays games from their first frame and checks what the machines, the account and the controllers
 * hold afterwards. The AccountSync tests alternate between two machines, `first` and `second`,
 * that share one account, and follow the preference "mark" from one to the other. The later tests
 * need a single game or just a function, and give requests some game time before they look at the
 * result. Order matters: a visit or a press builds on what the earlier ones left behind.
 */
#include "game/accounts/CultureBugApologyController.h"
#include "game/accounts/auth/AuthController.h"
#include "game/accounts/auth/HybridSaveBackend.h"
#include "game/accounts/cloud/SavesController.h"
#include "game/accounts/statistics/StatDatabase.h"
#include "game/accounts/statistics/StatManager.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/testers/SROptions.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/fields/FlagFields.h"
#include "tests/accounts/AccountGame.h"
#include "tests/services/cloud/CloudGame.h"

TEST_F(AccountSync, HybridModeMirrorsSaveFiles) {
    // Plays one visit in hybrid mode and then waits until the account's copy of "mark" equals the
    // local one. A failed ASSERT leaves just the inner lambda, so `play` is skipped when the
    // published mode had no effect.
    const auto on = [](SavedGame& machine, const std::function<void(MenuPlayer&)>& play) {
        machine.PlayFromFirstFrame([&](GameDriver& game) {
            MenuPlayer::Publish(R"({"SaveConfig": {"mode": 1, "saveEndpoint": "saves"}})");
            MenuPlayer anna(game);
            ASSERT_TRUE(StorageController::AreSaveFilesMirrored());
            play(anna);
            // Built after `play`, because the first visit begins as a guest and gets its user ID
            // by signing in.
            const std::string path = "saves/" + FirebaseAuthenticator::UserID() + "/PrefData/mark";
            const auto read = [&](auto done) { services::Database::Instance().Read(path, done); };
            const auto isMirrored = [&] {
                return AnswerTo<services::Database::Stored>(game, read).value ==
                       std::to_string(NbPrefs::GetInt("mark"));
            };
            anna.AwaitServer(isMirrored, "the mirrored file");
        });
    };
    on(first, [](MenuPlayer& anna) {
        EXPECT_EQ(anna.Top(), "");
        EXPECT_FALSE(FirebaseAuthenticator::UserSignedIn()) << "guests aren't signed in";
        anna.SignIn("Create");
        NbPrefs::SetInt("mark", 1);
    });
    on(second, [](MenuPlayer& anna) {
        NbPrefs::SetInt("mark", -1); // this machine still has another player's progress
        anna.SignIn();
        anna.game.Wait(3);
        // Signing in alone must not replace local files. The 1 from the first machine may arrive
        // only after the player has chosen the cloud.
        EXPECT_EQ(NbPrefs::GetInt("mark"), -1);
        anna.KeepCloudProgress();
        anna.AwaitServer([] { return NbPrefs::GetInt("mark") == 1; }, "the first machine's file");
        anna.game.frameSeconds = 0.5;
        // Game time also ran ahead on the first machine. Wait here, so that the next change is the newer one.
        anna.game.Wait(120);
        NbPrefs::SetInt("mark", 2);
    });
    // Progress made alone gives this machine a record that differs from the account's, which the
    // second machine has changed meanwhile. That is why the next visit must ask.
    PlayAlone(first, [](MenuPlayer&) { Player().AddFreemiumCurrency(1); });
    on(first, [](MenuPlayer& anna) {
        EXPECT_EQ(AuthController::Instance()->State, AuthState::SignedIn);
        anna.Await("DeviceWarningScreen");
        EXPECT_EQ(NbPrefs::GetInt("mark"), 1) << "files mustn't change before the player chooses a record";
        anna.KeepCloudProgress();
        anna.AwaitServer([] { return NbPrefs::GetInt("mark") == 2; }, "the later file");
        Player().AddFreemiumCurrency(1);
        anna.Settle();
    });
    PlayAlone(second, [](MenuPlayer&) { Player().AddFreemiumCurrency(1); });
    on(second, [](MenuPlayer& anna) {
        anna.Await("DeviceWarningScreen");
        // Changed while the question is open. After "KeepLocal" the check at the end of `on`
        // expects this 3 in the account, not the 2 from before.
        NbPrefs::SetInt("mark", 3);
        anna.Tap("KeepLocal");
        anna.Settle();
    });
}

/// Each visit must find the mark `found`, and then changes it to the visit's own number.
TEST_F(AccountSync, SaveFilesSurviveHybridModeSwitch) {
    struct Visit {
        SavedGame& machine;
        bool isHybrid;
        int found;
        /// These nodes are deleted afterwards, because copies of older versions lack them.
        std::vector<const char*> lost = {};
    };
    int number = 0;
    // A visit normally finds the number of the one before it, whichever mode wrote it: visit 3
    // finds 2 and leaves 3 for visit 4. The last one differs. Visit 7 sets 7 but then deletes both
    // nodes, so the second machine must still have the 6 that it set itself in visit 6.
    for (const Visit& visit : {Visit{first, false, 0},
                               {second, false, 1},
                               {first, true, 2},
                               {second, false, 3},
                               {first, true, 4, {"Metadata/saveFiles"}},
                               {second, false, 5},
                               {first, false, 6, {"Metadata/saveFiles", "meta"}},
                               {second, false, 6}}) {
        SCOPED_TRACE(fmt::format("visit {}", ++number));
        // The conversion to int makes fmt print 0 or 1, where a bool would become "false" or
        // "true".
        const std::string config = fmt::format(R"({{"mode": {}, "saveEndpoint": "saves"}})", int{visit.isHybrid});
        engine::WriteFile(visit.machine.File("published-settings.json"),
                          R"({"AutoOpenChests": false, "SaveConfig": )" + config + "}");
        On(visit.machine, [&](MenuPlayer& anna) {
            // Later visits rely on the sign-in that the machine has kept. Visit 2 takes the
            // cloud's progress, which is how it comes to find 1.
            if (number <= 2) anna.SignIn(number == 1 ? "Create" : "SignIn");
            if (number == 2) anna.KeepCloudProgress();
            anna.Settle();
            EXPECT_EQ(NbPrefs::GetInt("mark"), visit.found);
            NbPrefs::SetInt("mark", number);
            Player().AddFreemiumCurrency(1);
            anna.Settle();
            // Done after the last Settle, so that the upload of this visit's changes doesn't write
            // the nodes again.
            for (const char* node : visit.lost) WriteInAccount(anna.game, node, "null");
        });
    }
}

TEST(HybridSaveBackend, PicksNewerFiles) {
    using Names = std::vector<std::string>;
    // With `false` the newer time wins: "a" is downloaded because 7 is later than 5, "b" exists
    // only there, "c" only here, and "d" is skipped because both have 4. With `true` everything
    // there is downloaded, even the equal "d", and "c" is not uploaded.
    const HybridSaveBackend::Times here{{"a", 5}, {"c", 2}, {"d", 4}}, there{{"a", 7}, {"b", 3}, {"d", 4}};
    EXPECT_EQ(HybridSaveBackend::CompareFiles(here, there, false).downloads, (Names{"a", "b"}));
    EXPECT_EQ(HybridSaveBackend::CompareFiles(here, there, false).uploads, Names{"c"});
    EXPECT_EQ(HybridSaveBackend::CompareFiles(here, there, true).downloads, (Names{"a", "b", "d"}));
    EXPECT_EQ(HybridSaveBackend::CompareFiles(here, there, true).uploads, Names());
}

TEST(SignIn, AnonymousAccountGainsAndLosesLogin) {
    GameDriver game;
    MenuPlayer anna(game);
    // Presses a debug option, gives it a second to finish and returns the user signed in by then.
    // It throws if there is none, so no press may end signed out.
    const auto press = [&](const char* line) {
        SROptions::Press(line);
        game.Wait(1);
        return services::SignIn::Instance().CurrentUser().value();
    };
    const std::string account = press("SignInAnonymously").id;
    EXPECT_TRUE(AuthController::Instance()->FirstLocalSignIn && AuthController::Instance()->IsNewUser);
    // Both "LinkNewLogin" and the later "SignInByEmail" use these values, so they are set before
    // either press.
    SROptions::Set("TestEmail", std::string(anna.address));
    SROptions::Set("TestPassword", std::string(anna.password));
    EXPECT_TRUE(press("LinkNewLogin").isLinked);
    // Another sign-in while a user is already signed in must leave the state at SignedIn. It is
    // checked at once, without a wait.
    AuthController::Instance()->SignInWithApple();
    EXPECT_EQ(AuthController::Instance()->State, AuthState::SignedIn);
    EXPECT_FALSE(press("UnlinkLogin").isLinked);

    // The login now opens a new account, with the name that the login was created with.
    EXPECT_NE(press("SignInByEmail").id, account);
    anna.Await("NameSelectPopup");
    anna.Tap("KeepCloud");
    anna.Settle();
    EXPECT_EQ(Player().Nickname(), "Tester");
}

TEST(SavesController, NewestSaveWinsAfterErrors) {
    GameDriver game;
    MenuPlayer anna(game);
    anna.SignIn("Create");
    SavesController& saves = *SavesController::Instance();
    const std::string key = FirebaseAuthenticator::UserID() + "/notes";
    std::string heard;
    const auto hear = [&](const std::string& text) { heard = text; };
    // `hear` serves as both callbacks, so `heard` gets the text or the error, whichever comes.
    saves.Load(key, hear, hear);
    game.Wait(1);
    EXPECT_EQ(heard, key + " Snapshot does not exist");

    // Requests fail from here until the faults are cleared. Two saves of the same key are started
    // meanwhile, and a retry of the older one must not overwrite 2.5 with 1. The dot in "a.b" has
    // to come back too, although Firebase doesn't allow dots in names.
    services::Database::Instance().faults.error = "away";
    saves.Save(key, R"({"a.b":1})");
    game.Wait(1);
    saves.Save(key, R"({"a.b":2.5})");
    game.ExpectError("after 3 attempts");
    saves.SaveObject(key + "2", "1");
    game.Wait(1);
    services::Database::Instance().faults = {};
    // Leaves time for the retries to get through now that the database answers again.
    game.Wait(5);
    saves.Load(key, hear, hear);
    game.Wait(1);
    EXPECT_EQ(heard, R"({"a.b":2.5})");
}

TEST(CultureBugApology, NeedsEverySymptom) {
    GameDriver game;
    MenuPlayer anna(game);
    anna.SignIn("Create");
    // The version alone isn't enough. The Legendary cards complete the symptoms, and then the
    // separator and the trophies are each changed to break the match.
    Player().userDataInfo.flags.versionPlayed = 14.5f;
    EXPECT_FALSE(CultureBugApologyController::IsLikelyVictim(','));
    Inventory& cards = *Inventory::Instance();
    // The search gives an iterator to a pointer, hence two stars. The catalog must contain a
    // Legendary card, as the result is dereferenced unchecked.
    cards.AddCards(**std::ranges::find(cards.playerInfoStatic, "Legendary", &PlayerInfoStatic::rarity), 3);
    EXPECT_TRUE(CultureBugApologyController::IsLikelyVictim(','));
    EXPECT_FALSE(CultureBugApologyController::IsLikelyVictim('.'));
    Player().SetTotalTrophyAmount(1001);
    EXPECT_FALSE(CultureBugApologyController::IsLikelyVictim(','));
}

TEST(CoinStatistics, SurviveTableChangeAndShowInPanel) {
    GameDriver game;
    MenuPlayer anna(game);
    {
        // A row as an older table had it, three days back and with a column "dropped". The block
        // closes this database before the game records its own rows in the same file.
        const StatDatabase::Row older{
            {"Timestamp", 639'000'000'000'000'000 - 3 * engine::Clock::ticksPerDay}, {"coins", 4567}, {"dropped", "x"}};
        StatDatabase database(engine::Folders::Data() / "PlayerStats.bytes");
        database.Verify("CoinStat", older);
        database.Insert("CoinStat", older);
    }
    Player().SetFreemiumCurrency(2000);
    SROptions::Press("RecordCoinStat");
    SROptions::Press("ShowCoinStats");
    SROptions::Press("RecordCoinStat"); // while the list is being fetched
    game.WaitUntil([&] { return anna.ShowsText("4567"); }, 3600);
    game.Wait(0.5);
    EXPECT_EQ(game.TextOf("Boxes"), "3");
    anna.Photograph("statistics");

    using enum StatManager::GroupSize;
    // These are 13 days and 23 hours, so one full week has passed and a second has begun:
    // difference 1, count 2. Calendar weeks from Monday would differ by two. Months do go by the
    // calendar: 30 January to 2 March is only 31 days but touches three of them.
    const std::int64_t start = engine::DateTime::Of(2025, 1, 30).ticks,
                       end = engine::DateTime::Of(2025, 2, 12, 23).ticks;
    EXPECT_EQ(StatManager::GetGroupDifference(Week, start, end), 1);
    EXPECT_EQ(StatManager::GetGroupCount(Week, start, end), 2);
    EXPECT_EQ(StatManager::GetGroupCount(Month, start, engine::DateTime::Of(2025, 3, 2).ticks), 3);
}
