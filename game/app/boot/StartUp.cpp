#include "game/app/boot/StartUp.h"

#include "engine/assets/Assets.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "engine/scene/Scene.h"
#include "engine/window/Program.h"
#include "engine/window/Window.h"
#include "game/accounts/auth/AuthController.h"
#include "game/accounts/auth/HybridSaveBackend.h"
#include "game/accounts/screens/AccountScreens.h"
#include "game/accounts/screens/PreloadSignIn.h"
#include "game/ads/GameAdManager.h"
#include "game/ads/reports/AdsTracking.h"
#include "game/analytics/AppReports.h"
#include "game/app/boot/SocialSetup.h"
#include "game/cards/inventory/Inventory.h"
#include "game/challenge/DailyChallengeSaveInfoHandler.h"
#include "game/core/BuildInfo.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/bundles/BundleLoader.h"
#include "game/core/bundles/LoadingProgress.h"
#include "game/core/bundles/StartProblems.h"
#include "game/core/diagnostics/FirebaseLog.h"
#include "game/core/diagnostics/SessionInfo.h"
#include "game/core/settings/RemoteConfig.h"
#include "game/core/time/NetworkInfo.h"
#include "game/core/utilities/CallService.h"
#include "game/device/AndroidANRInfo.h"
#include "game/device/DeviceInfoSaver.h"
#include "game/device/FrameRateController.h"
#include "game/liveops/InstallSource.h"
#include "game/liveops/StartupTracking.h"
#include "game/notifications/NotificationSetup.h"
#include "game/persistence/PlayerFolder.h"
#include "game/persistence/prefs/AccountPrefs.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/saves/SaveFileManager.h"
#include "game/shop/purchases/Purchaser.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/ui/shell/StandardUIController.h"
#include "services/cloud/CloudApp.h"
#include "services/device/Device.h"
#include "services/settings/RemoteValues.h"

#include <algorithm>

using engine::Routine;
using engine::Until;
using services::CloudApp;
using services::Nothing;
using Problem = StartProblem::Kind;
namespace Log = engine::Log;

static const engine::Registered<StartUp> registeredStartUp;
engine::Event<> StartUp::onJobsFinished;

namespace {

// Start-up's time limits, in seconds.
constexpr int cloudLimit = 8;
constexpr int settingsLimit = 45, settingsLimitWithoutInternet = 5;
constexpr int connectionLimit = 10;
constexpr float signInLimit = 8, signInRetry = 0.5f;
constexpr float accountLimit = 8, downloadLimit = 15;
constexpr int purchaseLimit = 5;
constexpr int jobsLimit = 20;

/// Shows the problem and ends start-up: a routine that waits for the result never continues.
engine::UntilAwaiter EndWith(Problem problem, const std::string& detail = {}) {
    StartProblems::Raise(problem, detail);
    return Until([] { return false; });
}

Routine CheckPlayerFolder() {
    const PlayerFolder::State state = PlayerFolder::GetState();
    if (state == PlayerFolder::State::InUse) {
        Log::Error("Another game is running on the player's folder.");
        co_await EndWith(Problem::AlreadyRunning);
    } else if (state == PlayerFolder::State::Unwritable) {
        const auto data = engine::Folders::Data(), cache = engine::Folders::Cache();
        Log::Error("The game can't write to {} or {}.", data.string(), cache.string());
        const auto& locked = engine::CanWriteIn(data) ? cache : data;
        std::error_code hidden;
        if (!std::filesystem::exists(locked, hidden) ||
            engine::FreeSpace(locked) >= NbGameManager::settings.minimumSpace)
            co_await EndWith(Problem::LockedFolder, locked.string());
        Report::NotEnoughSpace();
        co_await EndWith(Problem::NotEnoughSpace);
    } else if (state == PlayerFolder::State::Unreadable) {
        co_await EndWith(Problem::UnreadableSaves);
    }
}

/// Waits for the published settings, but not forever. The request continues after that, and a late answer still counts.
Routine WaitForSettings() {
    NbGameManager::RunCoroutine(RemoteConfig::Fetch());
    const auto isOver = [] { return NbGameManager::remoteConfigStatus != RemoteConfigStatus::Pending; };
    const auto isOverOrHopeless = [=] { return isOver() || !NetworkInfo::InternetReachable(); };
    co_await WaitAtMost(settingsLimitWithoutInternet, isOver);
    if (!isOverOrHopeless()) co_await WaitAtMost(settingsLimit - settingsLimitWithoutInternet, isOverOrHopeless);
    if (!isOver()) NbGameManager::remoteConfigStatus = RemoteConfigStatus::Failed;
}

void DecideOnAds() {
    if (NbPrefs::GetString("noads") == "true" || NbGameManager::settings.showNoAds == "true")
        NbGameManager::showAds = false;
    if (NbGameManager::settings.alwaysAllowAds) NbGameManager::showAds = true;
}

bool MustUpdate() {
    const auto wanted = static_cast<float>(NbGameManager::settings.forceUpdateVersion);
    try {
        return wanted != 0 && static_cast<float>(engine::text::ParseDouble(NbGameManager::AppVersion)) < wanted;
    } catch (const std::invalid_argument&) {
        Log::Error("Could not parse update version \"{}\"", NbGameManager::AppVersion);
        return false;
    }
}

bool IsFreeSpaceEnough() {
    const std::int64_t wanted = NbGameManager::settings.minimumSpace;
    if (wanted <= 0 || engine::FreeSpace(engine::Folders::Data()) >= wanted) return true;
    constexpr std::int64_t largestProbe = 64 << 20;
    if (wanted > largestProbe) return false;
    const auto probe = engine::Folders::Data() / "SpaceCheck"; // some disks don't report their free space
    std::error_code error;
    try {
        engine::WriteFile(probe, std::string(static_cast<std::size_t>(wanted), '\0'));
    } catch (const std::system_error& full) {
        error = full.code();
    }
    std::error_code ignored;
    std::filesystem::remove(probe, ignored);
    return !error;
}

Routine CheckFreeSpace() {
    if (IsFreeSpaceEnough()) co_return;
    Report::NotEnoughSpace();
    co_await EndWith(Problem::NotEnoughSpace);
}

/// Sets information that support staff need in a player's email.
void SetSessionInfo() {
    using services::Device;
    SessionInfo::Set("commit", BuildInfo::commitHash);
    SessionInfo::Set("model", Device::Model());
    SessionInfo::Set("os", Device::OperatingSystem());
    SessionInfo::Set("lang", NbGameManager::AppLanguage());
    SessionInfo::Set("bundles", AssetManager::BundleVersion());
}

/// If the player started without a connection, checks for maintenance once they have one, but never shows the notice in
/// a match. The settings from the start may be outdated, so this fetches new ones.
Routine WatchForMaintenance() {
    constexpr int longestFetch = 20, pauseAfterFailure = 60; // seconds
    const auto isBack = [] { return StandardUIController::MainMenuActive() && NetworkInfo::InternetReachable(); };
    for (bool isKnown = false; !isKnown;) {
        co_await Until(isBack);
        const auto fetched = co_await CallService(longestFetch, &services::RemoteValues::Fetch);
        if (fetched) isKnown = static_cast<bool>(co_await CallService(longestFetch, &services::RemoteValues::Activate));
        if (!isKnown) co_await engine::RealSeconds(pauseAfterFailure);
    }
    RemoteConfig::Apply();
    if (!NbGameManager::settings.serverMaintenanceActive) co_return;
    co_await Until(isBack);
    StartProblems::Raise(Problem::Maintenance);
}

/// Waits a few seconds for the player's progress from other machines, before the menu opens. In the menu, a new day
/// alone changes quests and the pass, so the player would be asked which progress to keep. The check takes three round
/// trips, which can be more than a second on a phone, and is repeated if the connection breaks. During a download, the
/// player couldn't use the menu anyway.
Routine WaitForAccount() {
    const auto isSettled = [] {
        const StorageController& storage = *StorageController::Instance();
        if (storage.HasCheckedCloud()) return true;
        // A broken connection ends the sign-in or the check, and both are repeated as soon as it returns.
        const bool isUnderWay = SavedProgress::MayBeReplaced() || (storage.IsFollowing() && !storage.IsPaused());
        return CloudApp::IsConnected() && !isUnderWay;
    };
    const auto isDownloaded = [] { return !StorageController::Instance()->IsDownloading(); };
    if (CloudApp::HasReachedServer() && AccountPrefs::AutoLogin.Get()) co_await WaitAtMost(accountLimit, isSettled);
    co_await WaitAtMost(downloadLimit, isDownloaded);
}

void ApplyScreenSleep() {
    constexpr int never = -1, asTheSystemDoes = -2;
    const int wanted = NbGameManager::settings.screenSleepTime;
    if (wanted == never || wanted == asTheSystemDoes) engine::Window::LetScreenSleep(wanted == asTheSystemDoes);
    else Log::Warning("Unsupported screen sleep time: {} seconds", wanted);
}

} // namespace

void StartUp::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("nextLevelName", nextLevelName)("enableAuthSignInRetry", enableAuthSignInRetry);
}

void StartUp::OnStart() {
    StartupTracking::Instance()->BeginStartup();
    if (const auto catalog = engine::Assets::FindResource("AssetBundles"))
        NbGameManager::settings.remoteAssetBundles = engine::Assets::Read(*catalog);
    consent.Begin();
    StartRoutine(Run());
}

Routine StartUp::Run() {
    try {
        co_await TakeStages();
    } catch (const std::exception& error) {
        FirebaseLog::Error(fmt::format("The game can't start: {}", error.what()));
        StartProblems::Raise(Problem::Unexpected, error.what());
    }
}

void StartUp::Enter(LoadingStage stage) {
    static int entered = 0;
    NbGameManager::currentStage = stage;
    StartupTracking::Instance()->StageChanged(stage);
    Log::Info("Current stage: {}", NameOf(stage));
    LoadingProgress::OnChange(static_cast<float>(entered++) / loadingStageCount, "");
}

Routine StartUp::TakeStages() {
    Enter(LoadingStage::GameManagerInit);
    co_await CheckPlayerFolder();
    SocialSetup::Begin();

    Enter(LoadingStage::FirebaseDeps);
    co_await CheckCloud();
    if (cloudAnswered) {
        Enter(LoadingStage::RemoteConfig);
        StartupTracking::Instance()->FirebaseStart();
        co_await WaitForSettings();
    } else {
        NbGameManager::remoteConfigStatus = RemoteConfigStatus::Failed;
    }
    StartupTracking::Instance()->FirebaseComplete(NbGameManager::remoteConfigStatus == RemoteConfigStatus::Success);
    DecideOnAds();
    RemoteConfig::onApplied.Subscribe(&DecideOnAds);

    Enter(LoadingStage::ConnectionCheck);
    co_await CheckConnection();
    Enter(LoadingStage::Ump);
    co_await consent.Finish();
    Enter(LoadingStage::TrackingPrompt); // other platforms ask the player here

    Enter(LoadingStage::VersionCheck);
    if (!NbGameManager::IsOfflineMode && MustUpdate()) co_await EndWith(Problem::ForcedUpdate);
    Enter(LoadingStage::AssetBundleInit);
    co_await CheckFreeSpace(); // otherwise, a full disk would first appear as missing content
    BundleLoader::Instance()->Begin();
    co_await Until(&AssetManager::AssetBundlesReady);

    Enter(LoadingStage::AttributionPartnerInit);
    StartupTracking::Instance()->AttributionPartnerStart();
    InstallSource::Find();
    NotificationSetup::Begin();
    StartupTracking::Instance()->AttributionPartnerStartupComplete();

    SetSessionInfo();

    Enter(LoadingStage::AuthCheck);
    co_await SignIn();
    Enter(LoadingStage::LoadSaveData);
    co_await LoadSaves();

    Enter(LoadingStage::LoadMainScene);
    ApplyScreenSleep();
    AdsTracking::Instance().StartTimer();
    Inventory::Instance()->ReloadInventory();
    menu = engine::SceneManager::LoadInBackground(nextLevelName);
    menu->allowActivation = false;
    Enter(LoadingStage::SignInPrompt);
    AccountScreens::Instance();
    FirebaseAuthenticator::Instance()->Begin();
    co_await PreloadSignIn::Offer();
    co_await WaitForAccount();
    MenuTutorialController::Instance()->Initialize(); // after the account's progress may have replaced the saves
    Enter(LoadingStage::EnterMainScene);
    co_await OpenMenu();

    Enter(LoadingStage::PurchaserInit);
    co_await StartPurchases();
    Enter(LoadingStage::AdManagerInit);
    GameAdManager::Instance()->StartAdSDKAfterDelay();
    Enter(LoadingStage::SetIOSSpotlight);
    Enter(LoadingStage::EndOfStartup);
    if (FrameRateController::Available()) FrameRateController::Instance()->SetEnabled(true);
    if (NbGameManager::IsOfflineMode) NbGameManager::RunCoroutine(WatchForMaintenance());
}

Routine StartUp::CheckCloud() {
    const auto answer = services::Ask<Nothing>([](auto done) { CloudApp::Instance().CheckDependencies(done); });
    co_await WaitAtMost(cloudLimit, answer);
    cloudAnswered = answer->has_value();
    if (!cloudAnswered) Log::Warning("The cloud didn't answer within {} seconds.", cloudLimit);
    else if (!**answer) Log::Warning("The cloud can't be used: {}", (*answer)->error);
}

Routine StartUp::CheckConnection() {
    const auto isReady = [] { return NetworkInfo::InternetReachable() && CloudApp::Instance().IsInitialized(); };
    const auto isHopeless = [] { return NetworkInfo::GetNetworkType() == 0 || CloudApp::Instance().IsUnavailable(); };
    if (!isReady()) co_await WaitAtMost(connectionLimit, [=] { return isReady() || isHopeless(); });
    const bool tookTooLong = !isReady() && !isHopeless();

    if (NetworkInfo::InternetReachable()) {
        if (CloudApp::Instance().IsUnavailable()) co_await EndWith(Problem::CannotStartGame);
        if (NbGameManager::settings.serverMaintenanceActive) co_await EndWith(Problem::Maintenance);
    }
    if (isReady() && NbGameManager::remoteConfigStatus == RemoteConfigStatus::Success) co_return;

    int errorCode = NetworkInfo::GetErrorCode() + (tookTooLong ? 1 : 0);
    if (NbGameManager::remoteConfigStatus != RemoteConfigStatus::Success) errorCode += 100;
    if (!CloudApp::Instance().IsInitialized()) errorCode += 10'000'000;
    Log::Warning("The game starts without a connection. Error code: {}", errorCode);
    if (!NbGameManager::allowOfflineMode) co_await EndWith(Problem::NoConnection, std::to_string(errorCode));
    NbGameManager::IsOfflineMode = true;
    NbGameManager::StopConnectionPings();
}

Routine StartUp::SignIn() {
    if (SaveFileManager::LocalOnly() || NbGameManager::IsOfflineMode) co_return;
    AuthController* auth = AuthController::Instance();
    auth->State = AuthState::PendingSignIn;
    const auto isAnswered = [auth] { return auth->State != AuthState::PendingSignIn; };
    const float patience = enableAuthSignInRetry ? signInRetry : signInLimit;
    for (float waited = 0; waited < signInLimit && !isAnswered(); waited += patience) {
        auth->SignInWithPlayGamesOrGameCenterOrAnonymous(); // shows no dialog
        co_await WaitAtMost(patience, isAnswered);
    }
    FirebaseLog::SetKey("id", AuthController::UserId());
}

Routine StartUp::LoadSaves() {
    co_await CheckFreeSpace();
    if (StorageController::AreSaveFilesMirrored()) SaveFileManager::UseBackend(std::make_unique<HybridSaveBackend>());
    else SaveFileManager::UseConfiguredBackend();
    const auto isOver = [] {
        const LoadStatus status = SaveFileManager::LoadedStatus();
        return status == LoadStatus::Loaded || status == LoadStatus::LoadFailed;
    };
    co_await Until(isOver);
    // `UserData` throws an exception if the record can't be read. Then there is no player, which is better than one who
    // has lost everything.
    if (SaveFileManager::LoadedStatus() == LoadStatus::Loaded) {
        auto* player = engine::SceneObject::Create("Player");
        engine::SceneManager::Keep(*player);
        player->AddComponent<UserData>();
    }
    if (!UserData::FinishedLoading()) co_await EndWith(Problem::UnreadableSaves);
    if (SaveFileManager::IsMigrationRequired() && DailyChallengeSaveInfoHandler::MigratePreSept2024Save())
        SaveFileManager::SetMigrationRequired(false);
    DeviceInfoSaver::TrySendDeviceInfo();
}

Routine StartUp::OpenMenu() {
    const auto load = menu;
    const auto isLoaded = [load] { return load->Progress() >= 0.9f; };
    co_await Until(isLoaded);
    const auto areJobsDone = [] {
        return std::ranges::all_of(NbGameManager::startJobs, [](const auto& job) { return job->IsDone(); });
    };
    co_await WaitAtMost(jobsLimit, areJobsDone);
    for (const auto& job : std::exchange(NbGameManager::startJobs, {})) {
        if (!job->IsDone()) Log::Error("A start-up job is still running. The menu opens without it.");
        else if (!job->Succeeded()) Log::Error("A start-up job failed: {}", job->Error());
    }
    onJobsFinished();
    load->allowActivation = true;
    const auto isOpen = [load] { return load->IsDone(); };
    co_await Until(isOpen);
    engine::Program::RunUnthrottled(0);
    StartupTracking::Instance()->EndStartup(NbGameManager::IsOfflineMode);
}

Routine StartUp::LoadALevel(std::string scene) {
    AndroidANRInfo::EndAppStartUp();
    const auto load = engine::SceneManager::LoadInBackground(scene);
    const auto isOpen = [load] { return load->IsDone(); };
    co_await Until(isOpen);
}

Routine StartUp::StartPurchases() {
    if (!Purchaser::Available()) co_return;
    Purchaser::Instance()->Initialize();
    const auto hasAnswered = [] { return Purchaser::state != PurchaserState::LOADING; };
    co_await WaitAtMost(purchaseLimit, hasAnswered);
    if (!Purchaser::IsInitialized()) Log::Warning("Purchases aren't possible now");
}
