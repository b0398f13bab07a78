/*
 * Collects the analytics id, the advertising network and the device's id, each from its own
 * callback, and acts as soon as enough of them is known. `Find` starts the requests; each callback
 * stores its answer in a variable of this file and then calls `TellLaunch`, `DecideOnAds` or both.
 * These two check for themselves what is still missing, so the order of the answers doesn't
 * matter.
 */
#include "game/liveops/InstallSource.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/platform/Prefs.h"
#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/core/NbGameManager.h"
#include "game/core/diagnostics/FirebaseLog.h"
#include "game/core/diagnostics/SessionInfo.h"
#include "game/core/settings/Deployment.h"
#include "game/core/settings/RemoteConfig.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "services/analytics/Analytics.h"
#include "services/attribution/Attribution.h"
#include "services/cloud/CloudApp.h"

#include <algorithm>
#include <optional>

namespace text = engine::text;
using services::Answer;
using services::Attribution;

namespace {

/// Returns whether the network pays players for installing games.
bool PaysForInstalls(const std::string& network) {
    std::vector<std::string> known = {"tapjoy", "mistplay", "adaction", "adgate", "prodege", "tyrads", "influence"};
    // Blank entries are skipped, because an empty string is found in every name and would make
    // every network a paying one.
    for (const std::string_view more : text::Split(NbGameManager::settings.listOfNetworkPartners, ','))
        if (!text::Trim(more).empty()) known.push_back(text::Lower(text::Trim(more)));
    const std::string name = text::Lower(network);
    // A part of the name is enough: "Tapjoy_US" becomes "tapjoy_us", which contains "tapjoy".
    return std::any_of(known.begin(), known.end(),
                       [&](const std::string& each) { return name.find(each) != std::string::npos; });
}

// The answers of two services, which can arrive in any order or not at all.
std::optional<std::string> knownAnalyticsId, knownNetwork;
std::string knownDeviceId;

// Stored on the device, because the services can answer before or after the saves are loaded.
constexpr const char* launchKey = "firebaseId";

/// Reports the installation once.
void TellLaunch() {
    // An empty network counts as an answer and is reported; a missing one isn't. The stored id
    // stops a second report, but a new analytics id is reported again.
    if (!knownNetwork || knownAnalyticsId.value_or("").empty() ||
        engine::Prefs::GetText(launchKey) == *knownAnalyticsId)
        return;
    engine::Prefs::SetText(launchKey, *knownAnalyticsId);
    PlayerStat stat;
    stat.counter = "app_launch";
    stat.type = *knownAnalyticsId;
    stat.type2 = *knownNetwork;
    stat.SendEvent(StatConsts::achievement);
}

void AnalyticsIdIsKnown(const Answer<std::string>& id) {
    knownAnalyticsId = id.value;
    TellLaunch();
}

/// Call this again whenever the settings, the network or the device's id change.
void DecideOnAds() {
    // Changes the settings in place, so newly applied settings need the same changes again.
    RemoteSettings& settings = NbGameManager::settings;
    // Without a network name the flag stored by an earlier run stays as it is.
    if (!knownNetwork.value_or("").empty()) NbPrefs::SetBool("INCENT_USER", PaysForInstalls(*knownNetwork));
    if (NbGameManager::IsIncentUser()) settings.showAdsLevel = settings.showAdsLevelIncent;
    // Ads are only ever switched off here. Taking a device out of `grantVip` doesn't switch them
    // on again during the run.
    if (!knownDeviceId.empty() && std::ranges::count(settings.grantVip, knownDeviceId) > 0)
        NbGameManager::showAds = false;
}

void NetworkIsKnown(const Answer<std::string>& answer) {
    knownNetwork = answer.value;
    TellLaunch();
    DecideOnAds();
}

void DeviceIdIsKnown(const Answer<std::string>& answer) {
    knownDeviceId = answer.value.value_or("");
    if (knownDeviceId.empty()) return engine::Log::Warning("The attribution service has no id for this device.");
    FirebaseLog::SetKey("adjustid", knownDeviceId);
    SessionInfo::Set("adjustAdID", knownDeviceId);
    DecideOnAds();
}

} // namespace

void InstallSource::Find() {
    // Static, so that repeated calls of `Find` subscribe only once.
    static const engine::PermanentSubscription followsSettings(RemoteConfig::onApplied, &DecideOnAds);
    // Makes `TellLaunch` wait for the new answer instead of using the network of an earlier call.
    knownNetwork.reset();
    Attribution& attribution = Attribution::Instance();
    attribution.Start(Deployment::Text("attribution/appToken"));
    EventNames::ValidateEventTokens();
    services::Analytics::Instance().GetInstanceId(AnalyticsIdIsKnown);
    attribution.GetNetwork(NetworkIsKnown);
    attribution.GetDeviceId(DeviceIdIsKnown);
    services::CloudApp::Instance().GetInstallationId(
        [](const Answer<std::string>& id) { SessionInfo::Set("firebaseInstallationId", id.value.value_or("")); });
    // Applies what is known already, such as the flag of an earlier run, without waiting for the
    // answers.
    DecideOnAds();
}

void InstallSource::FindEarly() {
    static bool hasRun = false;
    const RemoteConfigStatus settings = NbGameManager::remoteConfigStatus;
    const bool isSettled = settings == RemoteConfigStatus::Success || settings == RemoteConfigStatus::Failed;
    // `std::exchange` comes last, so a call that is too early doesn't use up the single run.
    if (isSettled && NbGameManager::settings.delayAdSdkInit == 1 && !std::exchange(hasRun, true)) Find();
}

std::string InstallSource::NetworkName() { return knownNetwork.value_or(""); }
