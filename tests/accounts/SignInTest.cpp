#include "engine/platform/Files.h"
#include "engine/ui/widgets/Button.h"
#include "engine/window/WindowEvents.h"
#include "game/accounts/screens/AccountScreens.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/core/settings/Deployment.h"
#include "game/core/time/Calendar.h"
#include "game/device/AudioManager.h"
#include "game/liveops/grants/PushGrants.h"
#include "game/persistence/prefs/AccountPrefs.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/fields/CinemaFields.h"
#include "game/persistence/record/fields/CounterFields.h"
#include "game/persistence/record/fields/FriendFields.h"
#include "game/progression/chests/ChestSaveContainer.h"
#include "game/quests/QuestManager.h"
#include "game/shop/purchases/PaidOrders.h"
#include "game/social/friends/NbPhotonFriends.h"
#include "game/social/names/NameChoice.h"
#include "game/ui/popups/PopupManager.h"
#include "services/cloud/CloudClient.h"
#include "services/device/Device.h"
#include "tests/accounts/AccountGame.h"
#include "tests/persistence/ForgetfulDisk.h"
#include "tests/persistence/Kills.h"
#include "tests/services/cloud/CloudGame.h"
#include "tests/support/CloudPlayer.h"
#include "tests/support/RepeatCount.h"
#include "tests/support/ScreenCheck.h"

#include <csignal>
#include <nlohmann/json.hpp>
#include <random>
#include <sys/wait.h>

namespace {

using services::Database;

void GiveCards(int copies) { Inventory::Instance()->AddCards(*Inventory::Instance()->GetPlayerInfoStatic(0), copies); }

void MakeProgress() {
    Player().SetTotalTrophyAmount(321);
    Player().SetFreemiumCurrency(4321);
    Player().userDataInfo.friends.friendPhotonIDs = {"ben"};
    NbPrefs::SetFloat("a.pref", 1.5f);
    ChestSaveContainer& chests = *ChestSaveContainer::Instance();
    chests.CheckForDailyChestReset();
    Player().userDataInfo.counters.chestUnlocksToday = 99; // keeps the chest from opening by itself
    chests.AddChestToChestSlot(ChestSaveContainer::CreateChestSlotInfo(Chests::ChestType::SilverChest, 0));
    chests.StartCountdown(0);
    GiveCards(17);
}

/// Returns the quests without their timers, which keep running.
std::string Quests() {
    const auto values = nlohmann::json::parse(QuestManager::Instance()->GetQuestsAsJson()).flatten();
    std::string quests;
    for (const auto& [path, value] : values.items())
        if (path.find("/time") == path.npos) quests += value.dump() + ' ';
    return quests;
}

std::string Belongings() {
    return fmt::format("{} {} {} {} {}\n{}\n{}\n{}", Player().PhotonUserID(), Player().TotalTrophies(),
                       Player().FreemiumCurrency(), Player().userDataInfo.friends.friendPhotonIDs.size(),
                       NbPrefs::GetFloat("a.pref"), Inventory::Instance()->GetInventoryJson(),
                       ChestSaveContainer::Instance()->Slot(0).countdownStartTime, Quests());
}

FileMetadata CopyInTheCloud(GameDriver& game) {
    const auto read = CloudCopy::Read(FirebaseAuthenticator::UserID(), CloudCopy::Extent::Metadata);
    game.WaitUntil([&] { return read->has_value(); }, 60);
    return CloudCopy(FirebaseAuthenticator::UserID(), (*read)->value.value()).Metadata().value();
}

} // namespace

TEST_F(AccountSync, ProgressFollowsPlayer) {
    const auto noted = first.File("noted");
    On(first, [&](MenuPlayer& anna) {
        MakeProgress();
        anna.SignIn("Create");
        EXPECT_EQ(anna.Top(), "");
        anna.game.LoadScene("StandardMenu"); // the menu counts the sign-in for a quest
        anna.game.Wait(2);
        anna.Upload();
        engine::WriteFile(noted, Belongings());
    });
    On(second, [&](MenuPlayer& anna) {
        Player().SetFreemiumCurrency(77);
        anna.SignIn();
        ASSERT_EQ(anna.Top(), "AccountWarningScreen");
        EXPECT_TRUE(anna.ShowsText("321"));
        EXPECT_FALSE(anna.Part("KeepLocal").IsActive())
            << "new players mustn't be able to replace the account's progress";
        EXPECT_EQ(Player().FreemiumCurrency(), 77);
        anna.Photograph("account");

        anna.KeepCloudProgress();
        EXPECT_EQ(Belongings(), engine::ReadFile(noted).bytes);

        Player().SetTotalTrophyAmount(350);
        anna.Upload();
        EXPECT_EQ(anna.Top(), "");
    });
    const std::filesystem::path kept = *std::filesystem::directory_iterator(second.File("replaced"));
    PlayAlone(first, [](MenuPlayer&) { Player().AddFreemiumCurrency(1); });
    On(first, [&](MenuPlayer& anna) {
        anna.Await("DeviceWarningScreen");
        EXPECT_TRUE(anna.ShowsText("350"));
        EXPECT_TRUE(anna.ShowsText("(" + services::Device::Name() + ")")) << "both machines are the same model";
        anna.Photograph("device");
        anna.game.PressKey(engine::Key::Escape);
        anna.Settle();
        EXPECT_EQ(anna.Top(), "");
        SavedProgress::onChoiceRequested(); // as promo codes do when they need the player's choice first
        anna.Await("DeviceWarningScreen");
        anna.game.PressKey(engine::Key::Escape);
        anna.Upload();
        EXPECT_EQ(anna.Top(), "");
        EXPECT_EQ(Player().TotalTrophies(), 321) << "the back key must not count as an answer";
        EXPECT_EQ(CopyInTheCloud(anna.game).trophies, 350);

        anna.game.LoadScene("StandardMenu");
        anna.Await("DeviceWarningScreen");
        anna.Tap("KeepLocal");
        anna.Settle();
        EXPECT_EQ(CopyInTheCloud(anna.game).trophies, 321);
    });
    PlayAlone(second, [](MenuPlayer&) { Player().AddFreemiumCurrency(1); });
    On(second, [&](MenuPlayer& anna) {
        anna.Await("DeviceWarningScreen");
        anna.KeepCloudProgress();
        EXPECT_EQ(Player().TotalTrophies(), 321);
        anna.Authenticator().SignOut();
    });

    // Restore the replaced progress as the README describes.
    for (const auto& file : std::filesystem::directory_iterator(kept))
        copy_file(file, second.File(file.path().filename()), std::filesystem::copy_options::overwrite_existing);
    second.Play([](GameDriver&) { EXPECT_EQ(Player().FreemiumCurrency(), 77); });
}

TEST_F(AccountSync, SignOutKeepsLastChanges) {
    On(first, [](MenuPlayer& anna) {
        const auto signOut = [&] {
            anna.OpenSettings();
            Player().AddPremiumCurrency(70); // signing out right after this mustn't lose it
            anna.Tap("SignOut");
            anna.AwaitServer([] { return !FirebaseAuthenticator::UserSignedIn(); }, "the last upload");
        };
        anna.SignIn("Create");
        const int gems = Player().PremiumCurrency();
        signOut();
        anna.SignIn("Create", "ben@korvane.example");
        ASSERT_EQ(anna.Top(), "NewAccountScreen");
        anna.Tap("KeepCloud");
        anna.Settle();
        EXPECT_EQ(Player().PremiumCurrency(), gems);
        signOut();
        anna.SignIn();
        anna.KeepCloudProgress();
        EXPECT_EQ(Player().PremiumCurrency(), gems + 70);
    });
}

TEST_F(AccountSync, QueuedWindowsWaitForSignIn) {
    On(first, [](MenuPlayer& anna) {
        PlayerPrefsHandler::TutorialTwoComplete.Set(1);
        PopupManager::Show(PopupType::Profile, "menu/SettingsWindow");
        PopupManager::Show(PopupType::PointEvent, "events/PointEventWindow");
        anna.game.Wait(1);
        anna.Tap("SignIn");
        anna.game.Wait(1);
        EXPECT_EQ(anna.Top(), "SignInSheet");
        anna.Tap("Close");
        anna.Await("PointEventWindow");
    });
}

TEST_F(AccountSync, DamagedCopyChangesNothing) {
    On(first, [](MenuPlayer& anna) {
        MakeProgress();
        anna.SignIn("Create");
        WriteInAccount(anna.game, "Inventory/playerDynamic", "\"gone\"");
    });
    On(second, [](MenuPlayer& anna) {
        anna.SignIn();
        anna.game.Wait(2);
        const std::string before = Belongings();
        anna.KeepCloudProgress();
        EXPECT_TRUE(anna.ShowsText("is damaged"));
        EXPECT_EQ(Belongings(), before);
        anna.Tap("Ok");
        anna.Await("AccountWarningScreen");
        EXPECT_EQ(CopyInTheCloud(anna.game).trophies, 321);
        anna.game.PressKey(engine::Key::Escape);
        EXPECT_FALSE(FirebaseAuthenticator::UserSignedIn());
    });
}

TEST_F(AccountSync, WorksWithFileStorageOnly) {
    On(first, [](MenuPlayer& anna) {
        anna.SignIn("Create");
        NbGameManager::settings.useStorageForSaves = true;
        MakeProgress();
        anna.Upload();
    });
    // Without `useStorageForSaves`, players must get the same progress, not the older copy in the database.
    for (const bool usesStorage : {true, false}) {
        SavedGame another;
        On(another, [&](MenuPlayer& anna) {
            NbGameManager::settings.useStorageForSaves = usesStorage;
            anna.SignIn();
            anna.KeepCloudProgress();
            EXPECT_EQ(Player().FreemiumCurrency(), 4321);
            EXPECT_EQ(NbPrefs::GetFloat("a.pref"), 1.5f);
            anna.Storage().Recheck();
            anna.Settle();
            EXPECT_EQ(anna.Top(), "");
        });
    }
}

TEST_F(AccountSync, AsksAfterLongPauseOnlyIfProgressIsLost) {
    const auto playElsewhere = [](GameDriver& game, int coins) {
        WriteInAccount(game, "Save/freemiumCurrency", std::to_string(coins));
        WriteInAccount(game, "Metadata/Timestamps/Save", fmt::format("\"{}\"", AccountPrefs::SaveUpdated.Get() + 1));
        game.Pause(true);
        const double usual = std::exchange(game.frameSeconds, 306);
        game.PlayFrames();
        game.frameSeconds = usual;
        game.Pause(false);
    };
    On(first, [&](MenuPlayer& anna) {
        anna.SignIn("Create");
        anna.game.LoadScene("StandardMenu"); // the menu counts the sign-in for a quest
        anna.game.Wait(2);
        // Pretend that a path of ads has just begun.
        Player().userDataInfo.cinema.lastCinemaReset = NbGameManager::GetUtcNowTicks();
        anna.Upload();
        playElsewhere(anna.game, 555);
        anna.Settle();
        EXPECT_EQ(Player().FreemiumCurrency(), 555);

        Player().AddPremiumCurrency(1);
        playElsewhere(anna.game, 666);
        anna.Await("DeviceWarningScreen");
        EXPECT_EQ(Player().FreemiumCurrency(), 555);
    });
}

TEST_F(AccountSync, UncollectedGoodsCountAsProgress) {
    On(first, [](MenuPlayer& anna) {
        anna.SignIn("Create");
        WriteInAccount(anna.game, "Metadata/Timestamps/Save",
                       fmt::format("\"{}\"", AccountPrefs::SaveUpdated.Get() + 1));
        PushGrants::Take({.from = Deployment::Text("push/backendChannel"), .data = {{"gems", "40"}}});
        anna.Storage().Recheck();
        anna.Settle();
        EXPECT_TRUE(anna.Storage().OpenConflict());
        EXPECT_EQ(PushGrants::Waiting().Gems(), 40);
    });
}

TEST_F(AccountSync, StartedQuestCountsAsProgress) {
    On(first, [](MenuPlayer& anna) {
        anna.SignIn("Create");
        WriteInAccount(anna.game, "Metadata/Timestamps/Save",
                       fmt::format("\"{}\"", AccountPrefs::SaveUpdated.Get() + 1));
        QuestManager::Instance()->Tracker().activeQuests.at(0).SetProgress(1);
        QuestManager::Instance()->SaveQuests();
        anna.Storage().Recheck();
        anna.Settle();
        EXPECT_TRUE(anna.Storage().OpenConflict());
    });
}

TEST_F(AccountSync, DeletedAccountReleasesFriendsAndName) {
    On(first, [](MenuPlayer& anna) {
        NameChoice::Apply("Marabel", false, [](const auto&) {});
        anna.game.WaitUntil(&NameChoice::HasChosenName);
        anna.SignIn("Create");
        CloudPlayer ben("Benedikt7");
        const std::string id = Player().PhotonUserID();
        Player().userDataInfo.friends.friendPhotonIDs = {ben.id};
        anna.game.WaitUntil([] { return NbPhotonFriends::Instance()->Everybody().size() == 1; }, 30);

        // A file that can't be removed doesn't bring the account back.
        std::filesystem::create_directory(engine::PreviousPath(FileTypes::Path(FileType::Chests)));
        anna.game.ExpectError("Wiping this machine");
        std::optional<bool> isDeleted;
        anna.Authenticator().DeleteUserAccount([&](bool answer) { isDeleted = answer; });
        anna.game.WaitUntil([&] { return isDeleted.has_value(); }, 30);
        EXPECT_TRUE(*isDeleted);
        EXPECT_TRUE(ben.Read(fmt::format("socials/{}/rejectedRequests/{}", ben.id, id)));
        EXPECT_TRUE(ben.TakeName("Marabel"));
    });
}

/// A claim changes a count in the record, in the cards and in the prefs. Interruptions mustn't separate the three.
class InterruptedSync : public AccountSync {
protected:
    InterruptedSync() {
        On(first, [](MenuPlayer& anna) {
            NbPrefs::SetInt("cardsAtFirst", Inventory::Instance()->GetPlayerInfoStatic(0)->CardCount());
            anna.SignIn("Create");
        });
    }
    static int Claims() {
        const int count = Player().userDataInfo.friends.claimedReferrals.size();
        EXPECT_EQ(NbPrefs::GetInt("claims"), count);
        EXPECT_EQ(Inventory::Instance()->GetPlayerInfoStatic(0)->CardCount() - NbPrefs::GetInt("cardsAtFirst"), count);
        return count;
    }
    static void Claim() {
        NbPrefs::SetInt("claims", Claims() + 1);
        Player().userDataInfo.friends.claimedReferrals.push_back("x");
        Player().SaveUserData(true);
        GiveCards(1);
    }
};

TEST_F(InterruptedSync, NeverMixesTwoStates) {
    On(second, [](MenuPlayer& anna) {
        anna.SignIn();
        anna.KeepCloudProgress();
    });
    create_directory(first.File("unwatched"));
    const ForgetfulDisk disk(first.File("unwatched")); // skips the real `fsync`
    int kills = 0;
    for (int round = 0; round < RepeatCount("KORVANE_ACCOUNT_ROUNDS", 8) && !HasFailure(); ++round) {
        std::mt19937 chance(RepeatCount("KORVANE_SEED", 0) + round);
        const auto play = [&](GameDriver& game) {
            if (round % 2 == 0) ForgetfulDisk::KillBeforeFlush(1 + static_cast<int>(chance() % 60));
            MenuPlayer anna(game);
            const int before = Claims();
            anna.Settle();
            EXPECT_EQ(Claims(), before) << "replaced unasked in round " << round;
            if (anna.Storage().OpenConflict()) {
                if (chance() % 3 == 0) anna.Storage().KeepLocal();
                else anna.Storage().KeepCloud();
                anna.game.PlayFrames(chance() % 12);
                if (chance() % 4 == 0) return;
                anna.game.WaitUntil([&] { return anna.Storage().IsIdle(); }, 90);
            }
            for (int claim = chance() % 3; claim >= 0; --claim) {
                Claim();
                anna.Storage().FlagAllUploads();
                anna.game.PlayFrames(chance() % 50);
                if (chance() % 4 == 0) services::CloudClient::Instance().Reconnect();
            }
        };
        int status = 0;
        waitpid((chance() % 2 == 0 ? first : second).Start(play, SavedGame::End::Crash), &status, 0);
        EXPECT_TRUE(status == 0 || (WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL))
            << "the game has failed, see above";
        kills += WIFSIGNALED(status);
    }
    std::cout << kills << " kills in the middle of a commit\n";
}

/// `KORVANE_DOWNLOAD_KILLS` sets how often the game is killed. Over a hundred may exceed the server's limits.
TEST_F(InterruptedSync, DownloadIsAllOrNothing) {
    const auto startAndCheck = [](GameDriver& game) {
        MenuPlayer anna(game);
        EXPECT_LE(Claims(), 1);
    };
    const int kills = RepeatCount("KORVANE_DOWNLOAD_KILLS", 5);
    PlayAndKill(first, kills, startAndCheck, [](GameDriver& game, int frame, int kill) {
        std::mt19937 chance(RepeatCount("KORVANE_SEED", 0) + 100 * kill + frame);
        MenuPlayer anna(game, false);
        anna.Settle();
        if (!anna.Storage().OpenConflict()) {
            if (Claims() == 0) Claim(); // makes the progress differ from the account's, which has no claims
            AccountPrefs::SaveUpdated.Set(0);
            AccountPrefs::CopyAnswered.Set("");
            anna.Upload();
        }
        ASSERT_TRUE(anna.Storage().OpenConflict());
        ForgetfulDisk::KillBeforeFlush(1 + static_cast<int>(chance() % 100));
        anna.Storage().KeepCloud();
        anna.Settle();
        EXPECT_EQ(Claims(), 0);
    });
    // A few kills may all come before the files are swapped.
    if (kills >= 40)
        EXPECT_TRUE(exists(first.File(SavedProgress::ReplacedFolder().filename())))
            << "no kill came after the swap had begun";
}

TEST(CloudDownload, IsFastAndWaitsForMatchEnd) {
    GameDriver game;
    MenuPlayer anna(game);
    anna.SignIn("Create");
    const auto askAgain = [&] {
        Player().SetFreemiumCurrency(5);
        AccountPrefs::SaveUpdated.Set(0);
        anna.Upload();
        anna.Await("DeviceWarningScreen");
        game.Tap(NbPlayTests::PositionOf(anna.Part("KeepCloud")));
    };
    Database::Instance().faults.delaySeconds = 0.2;
    const engine::Ref<StandardUIController> oldMenu = StandardUIController::Instance();
    askAgain();
    game.WaitUntil([&] { return !oldMenu && StandardUIController::MainMenuActive() && anna.Top().empty(); }, 3);
    EXPECT_EQ(Player().FreemiumCurrency(), 100);
    anna.Settle();

    Database::Instance().faults.delaySeconds = 3;
    askAgain();
    game.LoadScene("Main");
    game.Wait(5);
    EXPECT_EQ(Player().FreemiumCurrency(), 5);
    game.LoadScene("StandardMenu");
    anna.Await("DeviceWarningScreen");
}

TEST(CloudUpload, IsNewerThanReplacedCopy) {
    GameDriver game;
    MenuPlayer anna(game);
    MakeProgress();
    anna.SignIn("Create");
    const std::int64_t aheadTicks = AccountPrefs::SaveUpdated.Get() + engine::Clock::ticksPerDay;
    WriteInAccount(game, "Metadata/Timestamps/Save", fmt::format("\"{}\"", aheadTicks));
    Player().AddPremiumCurrency(1);
    anna.Upload();
    anna.Await("DeviceWarningScreen");
    anna.Tap("KeepLocal");
    anna.Settle();
    EXPECT_GT(CopyInTheCloud(game).updatedTicks, aheadTicks);

    Database::Instance().faults.error = "down";
    Player().SetTotalTrophyAmount(350);
    game.Wait(10);
    Database::Instance().faults = {};
    anna.Settle();
    EXPECT_EQ(CopyInTheCloud(game).trophies, 350);
}

TEST(CloudUpload, IsDelayedAfterMidnight) {
    const engine::DateTime midnight = engine::DateTime::Of(2025, 12, 3);
    GameDriver game({.utcTicks = midnight.AddSeconds(-60).ticks});
    MenuPlayer anna(game);
    anna.SignIn("Create");
    game.WaitUntil([&] { return Calendar::SecondsUntil(midnight) < -3; }, 70);
    EXPECT_FALSE(anna.Storage().IsIdle()) << "all games would upload at the same moment";
    anna.Storage().Recheck();
    game.Wait(3);
    EXPECT_TRUE(anna.Storage().IsIdle()) << "players who return may have newer progress on another device";
}

TEST(CloudDownload, AppliesSoundSettings) {
    GameDriver game;
    MenuPlayer anna(game);
    anna.SignIn("Create");
    AudioManager::ChangeAudioSettings(true, true);
    Player().AddFreemiumCurrency(1);
    AccountPrefs::SaveUpdated.Set(0);
    anna.Upload();
    anna.Await("DeviceWarningScreen");
    anna.KeepCloudProgress();

    ASSERT_FALSE(AudioManager::MuteSFX());
    engine::Subscriber ear;
    bool isHeard = false;
    AudioManager::onEffectPlayedE.Subscribe(&ear, [&](const auto&...) { isHeard = true; });
    AudioManager::PlaySFX("UI_Error");
    EXPECT_TRUE(isHeard);
}

TEST(SignIn, SheetShowsWhatIsWrong) {
    GameDriver game;
    MenuPlayer anna(game);
    anna.OpenSettings();
    anna.Tap("SignIn");
    EXPECT_TRUE(anna.ShowsText("only on this device"));
    const std::array<const char*, 4> tries[] = {{"SignIn", "anna", anna.password, "isn't an e-mail address"},
                                                {"Create", anna.address, "short", "8 to 128"},
                                                {"SignIn", anna.address, anna.password, "password is wrong"}};
    for (const auto& [button, email, password, problem] : tries) {
        services::GameServices::Instance().faults.delaySeconds = 2;
        anna.Submit(button, email, password);
        for (int taps = 0; taps < 2; ++taps) anna.Tap("Password");
        game.Type("a"); // before the answer
        game.Wait(2);
        EXPECT_TRUE(anna.ShowsText(problem)) << problem;
        game.Type("nother");
        EXPECT_EQ(anna.Part("Password").GetComponent<engine::TextInput>()->Text(), "another")
            << "it must not be added to the hidden one";
    }
    anna.Photograph("sheet");

    services::GameServices::Instance().faults = {.delaySeconds = 4, .error = "away"};
    for (int tries = 0; tries < 3; ++tries) {
        anna.Tap("Email");
        anna.Tap("Password");
        game.Type(anna.password);
        game.PressKey(engine::Key::Enter);
    }
    game.Wait(4);
    EXPECT_EQ(anna.Part("Password").GetComponent<engine::TextInput>()->Text(), anna.password);
    engine::WindowEvents::Post(
        {.kind = engine::WindowEvent::Kind::KeyDown, .key = engine::Key::Enter, .repeated = true});
    game.PlayFrames();
    EXPECT_TRUE(anna.Part("SignIn").GetComponent<engine::Button>()->IsInteractable()) << "a held key mustn't try again";
    anna.Tap("Close");
    game.Wait(6);
    EXPECT_EQ(anna.Top(), "") << "closing the sheet isn't a failure";
}

TEST(SignIn, NewAccountWorksByKeyboard) {
    GameDriver game;
    MenuPlayer anna(game);
    NameChoice::Apply("Marabel", false, [](const auto&) {});
    game.WaitUntil(&NameChoice::HasChosenName);
    anna.OpenSettings();
    anna.Tap("Create");
    ASSERT_EQ(anna.Top(), "NewAccountSheet");
    anna.Photograph("new-account");
    game.Type(MenuPlayer::address);
    game.PressKey(engine::Key::Tab);
    game.Type(MenuPlayer::password);
    game.PressKey(engine::Key::Enter);
    anna.Settle();
    EXPECT_EQ(FirebaseAuthenticator::UserName(), "Marabel");
}

TEST(SignIn, RepeatsSilentlyAndKeepsNewName) {
    SavedGame saved;
    saved.PlayFromFirstFrame([](GameDriver& game) { MenuPlayer(game).SignIn("Create"); });
    saved.PlayFromFirstFrame([](GameDriver& game) {
        services::GameServices::Instance().faults.error = "away";
        MenuPlayer anna(game);
        game.Wait(10);
        EXPECT_EQ(anna.Top(), "");
        services::GameServices::Instance().faults = {};
        anna.Settle();

        NameChoice::Apply("Marabel", false, [](const auto&) {});
        anna.Settle();
        anna.OpenSettings();
        anna.Tap("SignOut");
        NameChoice::Apply("Isolde77", false, [](const auto&) {});
        game.Wait(1);
    });
    saved.PlayFromFirstFrame([](GameDriver& game) {
        MenuPlayer anna(game);
        game.Wait(2);
        EXPECT_FALSE(FirebaseAuthenticator::UserSignedIn());
        anna.SignIn();
        EXPECT_EQ(anna.Top(), "");
        EXPECT_EQ(Player().Nickname(), "Isolde77");
        EXPECT_EQ(FirebaseAuthenticator::UserName(), "Isolde77");
    });
}

TEST(SignIn, NewAccountMayKeepProgressAndDeletingWipesIt) {
    GameDriver game;
    MenuPlayer anna(game);
    MakeProgress();
    const std::string order = anna.Buy("gems.1");
    anna.CloseWindows();
    anna.SignIn("Create");
    for (const auto& [address, button, trophies] : {std::tuple("second@korvane.example", "KeepLocal", 321),
                                                    std::tuple("third@korvane.example", "KeepCloud", 0)}) {
        anna.Authenticator().SignOut();
        anna.SignIn("Create", address);
        ASSERT_EQ(anna.Top(), "NewAccountScreen");
        anna.Tap(button);
        anna.Settle();
        EXPECT_EQ(Player().TotalTrophies(), trophies);
        EXPECT_EQ(CopyInTheCloud(game).trophies, trophies);
        EXPECT_EQ(PaidOrders::BelongsToOtherAccount(order), trophies == 0) << "orders follow the progress";
    }

    MakeProgress();
    const std::string id = Player().PhotonUserID();
    for (const bool isReachable : {false, true}) {
        services::SignIn::Instance().faults.error = isReachable ? "" : "away";
        std::optional<bool> isDeleted;
        anna.Authenticator().DeleteUserAccount([&](bool answer) { isDeleted = answer; });
        game.WaitUntil([&] { return isDeleted.has_value(); });
        EXPECT_EQ(*isDeleted, isReachable);
        EXPECT_EQ(Player().PhotonUserID() != id, isReachable);
        EXPECT_EQ(ChestSaveContainer::Instance()->Slot(0).IsEmpty(), isReachable);
        EXPECT_EQ(exists(SavedProgress::ReplacedFolder()), !isReachable);
    }
    EXPECT_EQ(NbPrefs::GetFloat("a.pref"), 0);
    EXPECT_TRUE(PaidOrders::BelongsToOtherAccount(order)) << "the second account's player may return";
}

TEST(SignIn, IsOfferedOnceIfCloudIsSourceOfTruth) {
    SavedGame saved;
    saved.PlayFromFirstFrame([](GameDriver& game) {
        MenuPlayer anna(game, false);
        MenuPlayer::Publish(R"({"CloudSaveSourceOfTruth": true})");
        game.LoadScene("Splash");
        anna.Await("PreloadSignIn");
        anna.Photograph("offer");
        anna.Tap("SignIn");
        anna.Submit("Create");
        game.WaitUntil(&StandardUIController::MainMenuActive, 60);
        anna.Settle();
        Player().SetTotalTrophyAmount(3);
        game.PlayFrames();
        anna.Settle();
        EXPECT_EQ(CopyInTheCloud(game).trophies, 3);
        EXPECT_EQ(NbPrefs::GetInt("PreloadSignInShown", 0, true), 1);
    });
}

TEST(SignIn, WindowsFitInEveryLanguage) {
    GameDriver game;
    MenuPlayer anna(game);
    game.frameSeconds = 0.1;
    ScreenCheck check;
    for (const LocalizedLanguage& language : std::vector(LocalizationManager::Languages())) {
        LocalizationManager::SetLocalizedLanguage(language.languageCode);
        game.Wait(2);
        for (const std::string name : {"SignInSheet", "NewAccountSheet", "SignInScreen", "AccountWarningScreen",
                                       "DeviceWarningScreen", "NewAccountScreen", "NameSelectPopup", "PreloadSignIn"}) {
            const engine::Ref<engine::SceneObject> window = AccountScreens::Instance()->Open("accounts/" + name);
            game.Wait(0.5);
            check.CheckScreen(language.languageName, window.Get());
            if (language.languageCode == "DE") anna.Photograph(name);
            engine::Destroy(window);
        }
    }
    EXPECT_EQ(check.faults, std::set<std::string>());
}
