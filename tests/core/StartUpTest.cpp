#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "engine/scene/Scene.h"
#include "game/core/NbGameManager.h"
#include "game/core/boot/StartText.h"
#include "game/core/bundles/AssetManager.h"
#include "game/ui/NativeDialog.h"
#include "services/ads/AdNetwork.h"
#include "services/analytics/Analytics.h"
#include "services/attribution/Attribution.h"
#include "services/cloud/CloudApp.h"
#include "services/consent/Consent.h"
#include "services/content/ContentHost.h"
#include "services/functions/CloudFunctions.h"
#include "services/network/Network.h"
#include "services/notifications/Notifications.h"
#include "services/push/PushMessages.h"
#include "services/settings/RemoteValues.h"
#include "services/signin/SignIn.h"
#include "services/store/Store.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

using namespace services;

namespace {

/// The tag of the open dialog's title, of those that the start can show. Empty when none is open.
std::string OpenDialog() {
    if (NativeDialog::Current() == nullptr) return "";
    for (const char* tag : {"txtOutdatedAssetsTitle", "txtConnectionError", "txtUpdateRequired", "CannotStartGameTitle",
                            "txtNotEnoughSpaceTitle"})
        if (NativeDialog::Current()->title == StartText(tag, tag)) return tag;
    return NativeDialog::Current()->title;
}

/// Starts the game and plays until the menu or a dialog is open. Answers the tag of the dialog.
std::string Start(GameDriver& game) {
    game.LoadScene("Splash");
    game.WaitUntil([] { return NbGameManager::currentStage == LoadingStage::EndOfStartup || NativeDialog::Current() != nullptr; },
                   90, "the menu or a dialog");
    return OpenDialog();
}

void Publish(const std::string& json) { engine::WriteFile(engine::Folders::Data() / "published-settings.json", json); }

} // namespace

TEST(StartUp, TakesItsStagesInOrder) {
    std::vector<std::string> stages;
    const std::string mark = "Current stage: ";
    engine::Log::ListenOnMainThread([&](engine::Log::Kind, const std::string& text, const std::string&) {
        if (text.starts_with(mark)) stages.push_back(text.substr(mark.size()));
    });
    GameDriver game;
    game.StartGame();
    const std::vector<std::string> expected = {
        "GameManagerInit", "FirebaseDeps", "RemoteConfig", "ConnectionCheck", "Ump", "TrackingPrompt", "VersionCheck",
        "AssetBundleInit", "AttributionPartnerInit", "AuthCheck", "LoadSaveData", "LoadMainScene", "SignInPrompt",
        "EnterMainScene", "PurchaserInit", "AdManagerInit", "SetIOSSpotlight", "EndOfStartup"};
    EXPECT_EQ(stages, expected);
    EXPECT_EQ(engine::SceneManager::ActiveName(), "StandardMenu");
    EXPECT_TRUE(AssetManager::AssetBundlesReady());
    EXPECT_FALSE(NbGameManager::IsOfflineMode);
}

TEST(StartUp, HoldsTheMenuUntilItsJobsHaveEnded) {
    GameDriver game;
    const auto slow = engine::Task::Open(), failing = engine::Task::Open();
    NbGameManager::WaitFor(slow);
    NbGameManager::WaitFor(failing);
    game.ExpectError("A job of the start failed: no catalog");
    game.LoadScene("Splash");
    game.Wait(3);
    EXPECT_EQ(engine::SceneManager::ActiveName(), "_preload");
    slow->Complete();
    failing->Fail(std::make_exception_ptr(std::runtime_error("no catalog")));
    game.WaitUntil([] { return engine::SceneManager::ActiveName() == "StandardMenu"; });
}

TEST(StartUp, OpensTheMenuWithoutAJobThatNeverEnds) {
    GameDriver game;
    NbGameManager::WaitFor(engine::Task::Open());
    game.ExpectError("A job of the start still runs");
    EXPECT_EQ(Start(game), "");
}

TEST(StartUp, GoesOnWithoutNetwork) {
    GameDriver game;
    Network::kind = Network::Kind::None;
    EXPECT_EQ(Start(game), "txtOutdatedAssetsTitle"); // nothing was ever downloaded
    NativeDialog::PressYes();
    game.WaitUntil([] { return engine::SceneManager::ActiveName() == "StandardMenu"; });
    EXPECT_TRUE(NbGameManager::IsOfflineMode);
    EXPECT_TRUE(AssetManager::LoadPlayerData()); // the copy in the program
}

TEST(StartUp, EndsInAScreenWhereItNeedsTheNetwork) {
    GameDriver game;
    Network::kind = Network::Kind::None;
    game.LoadScene("_preload");
    NbGameManager::allowOfflineMode = false; // the scene allows it
    game.WaitUntil([] { return NativeDialog::Current() != nullptr; });
    EXPECT_EQ(OpenDialog(), "txtConnectionError");
    EXPECT_NE(NativeDialog::Current()->message.find("1000000"), std::string::npos);
    game.Wait(60);
    EXPECT_EQ(NbGameManager::currentStage, LoadingStage::ConnectionCheck);
}

TEST(StartUp, AsksForAnUpdateAgainWhenThePlayerComesBack) {
    GameDriver game;
    Publish(R"({"forceUpdateVersion": 6.1})");
    EXPECT_EQ(Start(game), "txtUpdateRequired");
    NativeDialog::PressYes();
    EXPECT_EQ(EventLog::Entries().back().name, "market://details?id=com.korvane.game");
    EXPECT_EQ(OpenDialog(), "txtUpdateRequired");
}

TEST(StartUp, EndsInAScreenWhenTheDiskIsFull) {
    GameDriver game;
    Publish(R"({"MinimumSpace": "9000000000000000"})");
    EXPECT_EQ(Start(game), "txtNotEnoughSpaceTitle");
}

TEST(StartUp, TellsThePlayerOfADamagedRecord) {
    GameDriver game;
    engine::WriteFile(engine::Folders::Data() / "gde.save", std::string(64, 'x'));
    game.ExpectError("gde.save");
    EXPECT_EQ(Start(game), StartText("SaveDamagedTitle", "Save Damaged"));
}

// ---------------------------------------------------------------- services in trouble

struct TroubledService {
    const char* name;
    Service& (*service)();
    const char* dialog; ///< Where the start ends when the service fails. Empty: at the menu.
};
void PrintTo(const TroubledService& each, std::ostream* out) { *out << each.name; }

class StartUpInTrouble : public testing::TestWithParam<TroubledService> {};

constexpr const char* savesInTheCloud = R"({"SaveConfig": {"mode": 1}})"; // otherwise nobody signs in

TEST_P(StartUpInTrouble, EndsWhenAServiceNeverAnswers) {
    GameDriver game;
    Publish(savesInTheCloud);
    GetParam().service().trouble.silent = true;
    game.LoadScene("Splash");
    game.WaitUntil([] { return NbGameManager::currentStage == LoadingStage::EndOfStartup || NativeDialog::Current() != nullptr; }, 90);
}

TEST_P(StartUpInTrouble, EndsWhenAServiceFails) {
    GameDriver game;
    Publish(savesInTheCloud);
    GetParam().service().trouble.error = "on purpose";
    EXPECT_EQ(Start(game), GetParam().dialog);
}

template <class T> Service& Of() { return T::Instance(); }

TEST(StartUp, WaitsForServicesThatAreLate) {
    GameDriver game;
    Publish(R"({"SaveConfig": {"mode": 1}, "DailyChestUnlocks": 9})");
    for (Service* service : {&Of<CloudApp>(), &Of<RemoteValues>(), &Of<Consent>(), &Of<ContentHost>(), &Of<Attribution>(),
                             &Of<Analytics>(), &Of<CloudFunctions>(), &Of<SignIn>(), &Of<Notifications>(), &Of<Store>()})
        service->trouble.delaySeconds = 2;
    EXPECT_EQ(Start(game), "");
    EXPECT_FALSE(NbGameManager::IsOfflineMode);
    EXPECT_EQ(NbGameManager::settings.dailyChestUnlocks, 9);
    EXPECT_FALSE(SignIn::Instance().UserId().empty());
}

INSTANTIATE_TEST_SUITE_P(Services, StartUpInTrouble,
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
