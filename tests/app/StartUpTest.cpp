/*
 * Plays the start of the game, from its first scene to the menu or to a dialog that holds it up,
 * under different settings, network states and service faults. A test usually creates a
 * `GameDriver`, prepares the trouble, calls `Start` and compares the dialog that this returns,
 * where an empty string means the menu. The trouble goes into state that the whole program shares:
 * the service instances, `Network::kind`, `NbGameManager` and the settings file written by
 * `Publish`. Unless a test is about a later change, this has to be in place before the first scene
 * loads, because the stages read it as they run. The second half runs the same two tests for each
 * service in a table.
 */
#include "game/app/boot/StartUp.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Scene.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/diagnostics/SessionInfo.h"
#include "game/core/settings/Deployment.h"
#include "game/core/texts/StartText.h"
#include "game/persistence/files/Crypto.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/popups/NativeDialog.h"
#include "services/ads/AdNetwork.h"
#include "services/analytics/Analytics.h"
#include "services/attribution/Attribution.h"
#include "services/cloud/CloudApp.h"
#include "services/consent/Consent.h"
#include "services/content/ContentHost.h"
#include "services/functions/CloudFunctions.h"
#include "services/gameservices/GameServices.h"
#include "services/network/Network.h"
#include "services/notifications/Notifications.h"
#include "services/push/PushMessages.h"
#include "services/settings/RemoteValues.h"
#include "services/signin/SignIn.h"
#include "services/store/Store.h"
#include "tests/persistence/ForgetfulDisk.h"
#include "tests/support/GameDriver.h"
#include "tests/support/TextAssets.h"

#include <gtest/gtest.h>

using namespace services;

namespace {

/// Returns the tag of the open dialog's title, or the title itself if its tag isn't listed here. Returns nothing if no
/// dialog is open.
std::string OpenDialog() {
    if (NativeDialog::Current() == nullptr) return "";
    // A dialog holds only the finished text of its title, so each tag is turned into text again
    // and compared with it. A test can expect a tag only if it's listed here.
    for (const char* tag : {"txtOutdatedAssetsTitle", "txtConnectionError", "txtUpdateRequired", "CannotStartGameTitle",
                            "txtNotEnoughSpaceTitle"})
        if (NativeDialog::Current()->title == StartText(tag, tag)) return tag;
    // This is why the tests for maintenance and for a damaged save compare with the text from
    // `StartText` and not with a tag.
    return NativeDialog::Current()->title;
}

/// Starts the game, plays until the menu or a dialog is open, and returns the result of `OpenDialog`.
std::string Start(GameDriver& game) {
    game.LoadScene("Splash");
    // A dialog can hold up the start before `EndOfStartup`, so waiting for the stage alone would
    // run into the limit of 90 whenever a test expects a dialog.
    game.WaitUntil(
        [] { return NbGameManager::currentStage == LoadingStage::EndOfStartup || NativeDialog::Current() != nullptr; },
        90, "the menu or a dialog");
    return OpenDialog();
}

// Tests call this after creating the driver and before loading a scene. Settings that have to
// apply together go into one JSON object, as in `WaitsForSlowServices`.
void Publish(const std::string& json) { engine::WriteFile(engine::Folders::Data() / "published-settings.json", json); }

} // namespace

TEST(StartUp, RunsStagesInOrder) {
    std::vector<std::string> stages;
    const std::string mark = "Current stage: ";
    // The listener is added before the game starts, or the first stages would be missed. It refers
    // to `stages` and `mark`, which are declared before `game` and so outlive it.
    engine::Log::ListenOnMainThread([&](engine::Log::Kind, const std::string& text, const std::string&) {
        // Keeps only what follows the mark: "Current stage: RemoteConfig" adds "RemoteConfig".
        if (text.starts_with(mark)) stages.push_back(text.substr(mark.size()));
    });
    GameDriver game;
    game.StartGame();
    // The whole list is compared, so a stage that is added, dropped, repeated or moved fails the
    // test and has to be changed here too.
    const std::vector<std::string> expected = {
        "GameManagerInit", "FirebaseDeps",    "RemoteConfig",    "ConnectionCheck",        "Ump",
        "TrackingPrompt",  "VersionCheck",    "AssetBundleInit", "AttributionPartnerInit", "AuthCheck",
        "LoadSaveData",    "LoadMainScene",   "SignInPrompt",    "EnterMainScene",         "PurchaserInit",
        "AdManagerInit",   "SetIOSSpotlight", "EndOfStartup"};
    EXPECT_EQ(stages, expected);
    EXPECT_EQ(engine::SceneManager::ActiveName(), "StandardMenu");
    EXPECT_TRUE(AssetManager::AssetBundlesReady());
    EXPECT_FALSE(NbGameManager::IsOfflineMode);
}

TEST(StartUp, WaitsForDiskAtMostTwice) {
    GameDriver game;
    game.StartGame();
    // Counts only the flushes that this thread waited for. Those on other threads don't hold up a
    // frame and aren't limited here.
    const int flushes = ForgetfulDisk::FlushesOfThisThread();
    EXPECT_LE(flushes, 2);
    // Changes the record, so that there is something new to save when the game loses focus. The
    // count must stay the same even then.
    UserData::Instance()->AddPremiumCurrency(1);
    game.Focus(false);
    game.PlayFrames(2);
    EXPECT_EQ(ForgetfulDisk::FlushesOfThisThread(), flushes);
}

TEST(StartUp, MenuWaitsForJobs) {
    GameDriver game;
    // Both tasks stay open until the test ends them, one with success and one with an error. The
    // menu has to wait for both, but the failure is only logged and doesn't keep it closed.
    const auto slow = engine::Task::Open(), failing = engine::Task::Open();
    NbGameManager::WaitFor(slow);
    NbGameManager::WaitFor(failing);
    game.ExpectError("A start-up job failed: no catalog");
    game.LoadScene("Splash");
    game.Wait(3);
    EXPECT_EQ(engine::SceneManager::ActiveName(), "_preload");
    slow->Complete();
    failing->Fail(std::make_exception_ptr(std::runtime_error("no catalog")));
    game.WaitUntil([] { return engine::SceneManager::ActiveName() == "StandardMenu"; });
}

TEST(StartUp, MenuOpensDespiteStuckJob) {
    GameDriver game;
    // Nothing ever completes this task, so the menu can open only if the game gives up waiting for
    // it.
    NbGameManager::WaitFor(engine::Task::Open());
    game.ExpectError("A start-up job is still running");
    EXPECT_EQ(Start(game), "");
}

TEST(StartUp, WorksWithoutNetwork) {
    GameDriver game;
    Network::kind = Network::Kind::None;
    EXPECT_EQ(Start(game), "txtOutdatedAssetsTitle"); // nothing was ever downloaded
    EXPECT_EQ(game.TextOf("Loading/Status"), "Contacting servers...");
    // Yes accepts playing with what is on the device, which leads to the menu in offline mode.
    NativeDialog::PressYes();
    game.WaitUntil([] { return engine::SceneManager::ActiveName() == "StandardMenu"; });
    EXPECT_TRUE(NbGameManager::IsOfflineMode);
    EXPECT_TRUE(AssetManager::LoadPlayerData()); // loads the copy that comes with the program
}

TEST(StartUp, StopsWhereNetworkIsRequired) {
    GameDriver game;
    Network::kind = Network::Kind::None;
    // Loads this scene directly rather than through "Splash", so that the flag can be changed
    // between loading the scene and the connection check.
    game.LoadScene("_preload");
    NbGameManager::allowOfflineMode = false; // the scene has switched it on
    game.WaitUntil([] { return NativeDialog::Current() != nullptr; });
    EXPECT_EQ(OpenDialog(), "txtConnectionError");
    EXPECT_NE(NativeDialog::Current()->message.find("1000000"), std::string::npos);
    // The dialog stays unanswered here, and time alone must not move the start past the connection
    // check.
    game.Wait(60);
    EXPECT_EQ(NbGameManager::currentStage, LoadingStage::ConnectionCheck);
}

TEST(StartUp, SaysHowToUpdate) {
    GameDriver game;
    Publish(R"({"forceUpdateVersion": 6.1})");
    EXPECT_EQ(Start(game), "txtUpdateRequired");
    EXPECT_TRUE(NativeDialog::Current()->message.ends_with("\n\ngit pull\n./play"));
    // With no help page added to the deployment, Yes quits the game. In the next test a page is
    // given, and Yes opens it instead.
    NativeDialog::PressYes();
    EXPECT_TRUE(engine::Loop::IsQuitting());
}

TEST(StartUp, AsksForUpdateAgainAfterItsPage) {
    GameDriver game;
    TextAssets::Add({{"deployment.json", R"({"support": {"updateHelpPage": "https://korvane.example/update"}})"}});
    Publish(R"({"forceUpdateVersion": 6.1})");
    EXPECT_EQ(Start(game), "txtUpdateRequired");
    NativeDialog::PressYes();
    // The address shows up as the name of the latest event, which tells that the page was opened.
    // The dialog has to be there again afterwards, so that visiting the page isn't a way around
    // the update.
    EXPECT_EQ(EventLog::Entries().back().name, "https://korvane.example/update");
    EXPECT_EQ(OpenDialog(), "txtUpdateRequired");
}

TEST(StartUp, StopsDuringMaintenance) {
    GameDriver game;
    Publish(R"({"ServerMaintenanceActive": true})");
    EXPECT_EQ(Start(game), StartText("MaintenanceTitle", ""));
}

TEST(StartUp, MaintenanceShowsOnceNetworkReturns) {
    GameDriver game;
    Network::kind = Network::Kind::None;
    Start(game);
    NativeDialog::PressYes();
    game.WaitUntil([] { return NbGameManager::currentStage == LoadingStage::EndOfStartup; });
    // Published while the game is already running offline. The first wait shows that nothing
    // happens without a network, the second that the dialog comes without a restart once there is
    // one.
    Publish(R"({"ServerMaintenanceActive": true})");
    game.Wait(5);
    EXPECT_EQ(OpenDialog(), "");
    Network::kind = Network::Kind::Wifi;
    game.Wait(5);
    EXPECT_EQ(OpenDialog(), StartText("MaintenanceTitle", ""));
}

TEST(StartUp, StopsIfDiskIsFull) {
    GameDriver game;
    // Asks for more space than a disk has, so the check fails without filling one.
    Publish(R"({"MinimumSpace": "9000000000000000"})");
    EXPECT_EQ(Start(game), "txtNotEnoughSpaceTitle");
}

TEST(StartUp, NamesReadOnlyFolder) {
    const auto file = engine::Folders::Temporary() / "file"; // not even root can create a folder inside a file
    engine::WriteFile(file, "x");
    GameDriver game({.dataFolder = file});
    game.ExpectError("The game can't write");
    EXPECT_EQ(Start(game), "CannotStartGameTitle");
    EXPECT_NE(NativeDialog::Current()->message.find(file.string()), std::string::npos);
}

TEST(StartUp, ReportsDamagedRecord) {
    GameDriver game;
    // These 64 bytes aren't a valid record. They are written before the start, so that loading the
    // save finds them.
    engine::WriteFile(engine::Folders::Data() / "gde.save", std::string(64, 'x'));
    game.ExpectError("gde.save");
    EXPECT_EQ(Start(game), StartText("SaveDamagedTitle", "Save Damaged"));
}

TEST(StartUp, SavesNothingIfCatalogIsMissing) {
    GameDriver game;
    game.StartGame();
    game.Wait(0.5);
    UserData::Instance()->SetFreemiumCurrency(777);
    game.Pause(true); // writes the record to the disk
    game.Pause(false);
    const auto record = engine::Folders::Data() / "gde.save";
    const std::string before = engine::ReadFile(record).bytes;
    // Without this check the comparison at the end could pass by comparing two empty files.
    ASSERT_FALSE(before.empty());
    // From here on the file must stay as it is. The changed amount then gets three occasions to be
    // saved: time passing, a pause and quitting.
    AssetManager::BlockAllSaves = true;
    UserData::Instance()->SetFreemiumCurrency(1);
    game.Wait(2);
    game.Pause(true);
    game.Quit();
    // Compares inside `EXPECT_TRUE`, so that a failure doesn't print the bytes of the record.
    EXPECT_TRUE(engine::ReadFile(record).bytes == before);
}

TEST(StartUp, LeaksNoSecrets) {
    std::string told;
    std::mutex mutex;
    // Collects log texts and traces from every thread, hence the lock. Session info and event
    // values are added to the same string later, so that one search per secret covers them all.
    engine::Log::ListenOnAnyThread([&](engine::Log::Kind, const std::string& text, const std::string& trace) {
        const std::lock_guard lock(mutex);
        told += text + trace + "\n";
    });
    GameDriver game;
    game.StartGame();
    game.Wait(3);
    const std::string pushToken = UserData::pushToken;
    ASSERT_FALSE(pushToken.empty());
    // Decoded first, because a secret inside Base64 wouldn't be found by a plain search. The check
    // for "|model:" then proves that there was readable text to search.
    told += Crypto::FromBase64(SessionInfo::GetEncoded());
    EXPECT_NE(told.find("|model:"), std::string::npos); // facts for customer support
    for (const EventLog::Entry& entry : EventLog::Entries())
        for (const auto& [key, value] : entry.values) told += value + "\n";
    for (const std::string& secret : {pushToken, Deployment::Text("attribution/appToken"),
                                      Deployment::Text("saves/phrase"), Deployment::Text("saves/recordKey"),
                                      Deployment::Text("saves/inventoryKey"), Deployment::Text("support/email")}) {
        // An empty string is found in any text, so a missing value would look like a leak. This
        // stops the test with a clearer reason.
        ASSERT_FALSE(secret.empty());
        EXPECT_EQ(told.find(secret), std::string::npos);
    }
}

// ---------------------------------------------------------------- services that fail or don't answer

struct TroubledService {
    // Becomes the last part of the test's name, so it has to be unique in the table and may
    // contain only letters, digits and underscores.
    const char* name;
    // A function rather than a reference, so that building the table doesn't yet create or touch
    // the service.
    Service& (*service)();
    const char* dialog; ///< The dialog that opens when the service fails, or empty if the menu opens.
};
// GoogleTest finds this function by the type of its argument. Without it, a failure would show the
// parameter as raw bytes.
void PrintTo(const TroubledService& each, std::ostream* out) { *out << each.name; }

class ServiceFailures : public testing::TestWithParam<TroubledService> {};

constexpr const char* savesInTheCloud = R"({"SaveConfig": {"mode": 1}})"; // otherwise `StartUp::SignIn` does nothing

TEST(StartUp, RetriesUnansweredSignIn) {
    GameDriver game;
    Publish(savesInTheCloud);
    GameServices::Instance().faults.silent = true;
    game.LoadScene("_preload");
    // The component exists only once its scene is loaded, so the flag is set here, well before the
    // sign-in stage is reached.
    engine::SceneManager::FindFirst<StartUp>()->enableAuthSignInRetry = true;
    game.WaitUntil([] { return NbGameManager::currentStage == LoadingStage::AuthCheck; }, 30);
    game.Wait(2);
    EXPECT_EQ(NbGameManager::currentStage, LoadingStage::AuthCheck);
    // The first request was never answered. Only a new one can get an answer now, so moving on
    // proves that the game asked again.
    GameServices::Instance().faults.silent = false;
    game.Wait(1);
    EXPECT_GT(NbGameManager::currentStage, LoadingStage::AuthCheck);
}

TEST_P(ServiceFailures, SilentServiceDoesntBlockStart) {
    GameDriver game;
    Publish(savesInTheCloud);
    GetParam().service().faults.silent = true;
    game.LoadScene("Splash");
    // Which of the two ends is reached doesn't matter here. The test fails only if the start hangs
    // on the silent service.
    game.WaitUntil(
        [] { return NbGameManager::currentStage == LoadingStage::EndOfStartup || NativeDialog::Current() != nullptr; },
        90);
}

TEST_P(ServiceFailures, FailingServiceDoesntBlockStart) {
    GameDriver game;
    Publish(savesInTheCloud);
    GetParam().service().faults.error = "on purpose";
    EXPECT_EQ(Start(game), GetParam().dialog);
}

// Gives all services the same function type. `T::Instance` can't be stored in `TroubledService`
// itself if it returns a more specific type than `Service&`.
template <class T> Service& Of() { return T::Instance(); }

TEST(StartUp, ContinuesWhileConsentFormIsOpen) {
    GameDriver game;
    Consent::Instance().faults.delaySeconds = 6; // for each of its two answers
    EXPECT_EQ(Start(game), "");
    const auto told = [] {
        const auto& entries = EventLog::Entries();
        return std::any_of(entries.begin(), entries.end(),
                           [](const auto& entry) { return entry.channel == "consent"; });
    };
    // The menu is already open although consent hasn't been reported. This shows that the start
    // went on without the answer.
    EXPECT_FALSE(told());
    game.WaitUntil(told); // a late answer still counts
}

TEST(StartUp, WaitsForSlowServices) {
    GameDriver game;
    Publish(R"({"SaveConfig": {"mode": 1}, "DailyChestUnlocks": 9})");
    for (Service* service :
         {&Of<CloudApp>(), &Of<RemoteValues>(), &Of<Consent>(), &Of<ContentHost>(), &Of<Attribution>(),
          &Of<Analytics>(), &Of<CloudFunctions>(), &Of<SignIn>(), &Of<Notifications>(), &Of<Store>()})
        service->faults.delaySeconds = 2;
    EXPECT_EQ(Start(game), "");
    EXPECT_FALSE(NbGameManager::IsOfflineMode);
    // The published 9 arrives only if the start really waited for the delayed settings rather than
    // going on without them.
    EXPECT_EQ(NbGameManager::settings.dailyChestUnlocks, 9);
    EXPECT_TRUE(SignIn::Instance().UserId().empty()) << "a guest gets no account unasked";
}

// Each entry runs both tests of `ServiceFailures`. The dialog counts only in the failing one: four
// services stop the start with a dialog, while the other eight let the menu open. The function at
// the end yields names such as "Services/ServiceFailures.FailingServiceDoesntBlockStart/Cloud".
INSTANTIATE_TEST_SUITE_P(Services, ServiceFailures,
                         testing::Values(TroubledService{"Cloud", &Of<CloudApp>, "CannotStartGameTitle"},
                                         TroubledService{"Settings", &Of<RemoteValues>, "txtOutdatedAssetsTitle"},
                                         TroubledService{"Consent", &Of<Consent>, ""},
                                         TroubledService{"Content", &Of<ContentHost>, "txtOutdatedAssetsTitle"},
                                         TroubledService{"Attribution", &Of<Attribution>, ""},
                                         TroubledService{"Analytics", &Of<Analytics>, ""},
                                         TroubledService{"Functions", &Of<CloudFunctions>, "txtOutdatedAssetsTitle"},
                                         TroubledService{"Notifications", &Of<Notifications>, ""},
                                         TroubledService{"SignIn", &Of<SignIn>, ""},
                                         TroubledService{"PushMessages", &Of<PushMessages>, ""},
                                         TroubledService{"AdNetwork", &Of<AdNetwork>, ""},
                                         TroubledService{"Store", &Of<Store>, ""}),
                         [](const auto& info) { return std::string(info.param.name); });
