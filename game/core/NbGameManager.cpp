/*
 * Starts the services of a run and answers questions about time, experiments and connection,
 * mostly by asking `NetworkInfo` and `Experiments`. `OnCreate` sets up the logs and the session
 * before it raises `onBegin`, and starts the connection checks last. From then on, `OnUpdate`
 * drives the calendar and `onFrame`.
 */
#include "game/core/NbGameManager.h"

#include "engine/core/Log.h"
#include "game/core/Session.h"
#include "game/core/diagnostics/LogCapture.h"
#include "game/core/settings/Experiments.h"
#include "game/core/time/Calendar.h"
#include "game/core/time/NetworkInfo.h"

#include "services/device/Device.h"
#include "services/network/Network.h"
#include "services/signin/SignIn.h"

using engine::DateTime;
using services::Network;

static const engine::Registered<NbGameManager> registeredNbGameManager;

void NbGameManager::Describe(engine::Fields& f) {
    StrictSingleton::Describe(f);
    f("allowOfflineMode", allowOfflineMode);
}

void NbGameManager::OnCreate() {
    StrictSingleton::OnCreate();
    LogCapture::Begin();
    Session::Begin();
    onBegin();
    NetworkInfo::Instance()->StartChecks();
}

void NbGameManager::OnUpdate() {
    Calendar::RaiseDueEvents();
    // The web is probed again only while it is known to be missing, so a working connection causes
    // no extra requests from here.
    if (!NetworkInfo::InternetReachable() && Network::web == Network::Web::Missing) Network::VerifyWeb();
    onFrame();
}

// ---------------------------------------------------------------- the clock

DateTime NbGameManager::GetUtcNow(bool applyAdvanceDays) {
    // The time comes from `NetworkInfo`, and the testers' shift is added on top. With
    // `advancingDays` at 2, a call on the 10th returns the 12th, unless the caller passes false.
    const DateTime now = NetworkInfo::GetUtcTime();
    return applyAdvanceDays ? now.AddDays(advancingDays) : now;
}
std::int64_t NbGameManager::GetUtcNowUnixTimestamp(bool applyAdvanceDays) {
    // Ticks are counted from an earlier origin than 1970, so the epoch is subtracted first. The
    // integer division then drops the fraction of a second.
    return (GetUtcNowTicks(applyAdvanceDays) - engine::Clock::ticksAtUnixEpoch) / engine::Clock::ticksPerSecond;
}

// ---------------------------------------------------------------- settings and connection

std::int32_t NbGameManager::GetExperimentValue(const std::string& name) { return Experiments::Value(name); }
std::string NbGameManager::Rconfig() {
    if (Available() && remoteConfigStatus == RemoteConfigStatus::Success) return Experiments::Summary();
    // The condition is the whole `||` expression. An empty string thus means that the manager
    // exists and the game is online, but the settings haven't been applied.
    return !Available() || IsOfflineMode ? "Offline" : "";
}

bool NbGameManager::ConnectionCheck() {
    // Without an account, the cloud has no saves of this player.
    const bool isAlone = services::SignIn::Instance().UserId().empty();
    // Any one of the three is enough. The event is raised only when a player with an account has
    // no connection and the setting doesn't force success.
    if (settings.forceConnCheckSuccess || isAlone || NetworkInfo::InternetReachable()) return true;
    OnConnectionMissed();
    return false;
}
void NbGameManager::StartConnectionPings() {
    if (settings.cloudSaveSourceOfTruth) NetworkInfo::Instance()->StartChecks();
}
void NbGameManager::StopConnectionPings() { NetworkInfo::Instance()->StopChecks(); }

const std::string& NbGameManager::AppLanguage() {
    // The device is asked once, so a change of its language shows after a restart.
    static const std::string language = services::Device::Language();
    return language;
}

// ---------------------------------------------------------------- work that outlives a scene

void NbGameManager::RunActionIn1Tick(std::function<void()> action, float seconds) {
    Instance()->CallLater(seconds, std::move(action));
}
