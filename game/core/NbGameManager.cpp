#include "game/core/NbGameManager.h"

#include "engine/core/Log.h"
#include "game/core/Session.h"
#include "game/app/boot/StartUp.h"
#include "game/core/settings/Experiments.h"
#include "game/core/time/Calendar.h"
#include "game/analytics/BatteryUsage.h"
#include "game/device/DeviceInfo.h"
#include "game/core/time/NetworkInfo.h"
#include "game/core/diagnostics/FirebaseLog.h"
#include "game/core/diagnostics/LogCapture.h"
#include "game/persistence/prefs/NbPrefs.h"

#include "services/device/Device.h"
#include "services/network/Network.h"
#include "services/signin/SignIn.h"

using engine::DateTime;
using services::Network;

static const engine::Registered<NbGameManager> registeredNbGameManager;

namespace {

/// Notes which version ran before this one, for the rules that greet returning players.
void RecordVersion() {
    const std::string before = NbPrefs::GetString("currentVersion");
    if (before != NbGameManager::AppVersion) {
        NbPrefs::SetString("lastVersion", before);
        NbPrefs::SetString("currentVersion", NbGameManager::AppVersion);
    }
    FirebaseLog::SetKey("lastVersion", NbPrefs::GetString("lastVersion"));
}

} // namespace

void NbGameManager::Describe(engine::Fields& f) {
    StrictSingleton::Describe(f);
    f("allowOfflineMode", allowOfflineMode)("dotsPerInch", DeviceInfo::dotsPerInch);
}

void NbGameManager::OnCreate() {
    StrictSingleton::OnCreate();
    LogCapture::Begin();
    Session::Begin();
    advancingDays = NbPrefs::GetInt("AdvancedDays");
    IsFirstSession = NbPrefs::GetBool("firstSession", true);
    if (IsFirstSession) NbPrefs::SetBool("firstSession", false);

    RecordVersion();
    NetworkInfo::Instance()->StartChecks();
}

void NbGameManager::OnUpdate() {
    Calendar::Look();
    DeviceInfo::WatchFrame(engine::Time::UnscaledDelta());
    if (NetworkInfo::InternetReachable()) BatteryUsage::LogNewUpdate();
    else if (Network::web == Network::Web::Missing) Network::VerifyWeb();
}

// ---------------------------------------------------------------- the clock

DateTime NbGameManager::GetUtcNow(bool applyAdvanceDays) {
    const DateTime now = NetworkInfo::GetUtcTime();
    return applyAdvanceDays ? now.AddDays(advancingDays) : now;
}
std::int64_t NbGameManager::GetUtcNowUnixTimestamp(bool applyAdvanceDays) {
    return (GetUtcNowTicks(applyAdvanceDays) - engine::Clock::ticksAtUnixEpoch) / engine::Clock::ticksPerSecond;
}

// ---------------------------------------------------------------- answers

std::int32_t NbGameManager::GetExperimentValue(const std::string& name) { return Experiments::Value(name); }
std::string NbGameManager::Rconfig() {
    if (Available() && remoteConfigStatus == RemoteConfigStatus::Success) return Experiments::Summary();
    return !Available() || IsOfflineMode ? "Offline" : "";
}

bool NbGameManager::ConnectionCheck() {
    const bool isAlone = services::SignIn::Instance().UserId().empty(); // nothing of this player lies in the cloud
    if (settings.forceConnCheckSuccess || isAlone || NetworkInfo::InternetReachable()) return true;
    OnConnectionMissed();
    return false;
}
void NbGameManager::StartConnectionPings() {
    if (settings.cloudSaveSourceOfTruth) NetworkInfo::Instance()->StartChecks();
}
void NbGameManager::StopConnectionPings() { NetworkInfo::Instance()->StopChecks(); }

const std::string& NbGameManager::AppLanguage() {
    static const std::string language = services::Device::Language();
    return language;
}

bool NbGameManager::IsOrganicUser() { return NbPrefs::GetBool("ORGANIC_USER", true); }
bool NbGameManager::IsIncentUser() { return NbPrefs::GetBool("INCENT_USER"); }

// ---------------------------------------------------------------- work that outlives a scene

void NbGameManager::WaitFor(std::shared_ptr<engine::Task> job) { StartUp::WaitFor(std::move(job)); }

void NbGameManager::RunActionIn1Tick(std::function<void()> action, float seconds) {
    Instance()->CallLater(seconds, std::move(action));
}
