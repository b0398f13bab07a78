/*
 * Times the start and turns it into one of two outcomes: a launch event, or a quit event that a
 * later run sends. Other code reports stages and the ends of four parts; `OnUpdate` adds up the
 * time per stage and sends the launch event once all four parts are complete. Until then, a pause
 * or quit saves the current state on the device as one text. `FirebaseComplete` sends such a text
 * from an earlier run. `BeginStartup` has to come first, because all times count from it.
 */
#include "game/liveops/StartupTracking.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "game/ads/reports/AdsTracking.h"
#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/time/NetworkInfo.h"
#include "game/device/AndroidANRInfo.h"
#include "game/device/DeviceInfo.h"
#include "game/liveops/InstallSource.h"
#include "game/liveops/consent/CMPDataAccess.h"
#include "game/notifications/NotificationsManager.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "services/consent/Consent.h"
#include "services/device/Device.h"

#include <algorithm>
#include <charconv>
#include <map>
#include <numeric>

namespace text = engine::text;
using engine::Log::Info;

static const engine::Registered<StartupTracking> registeredStartupTracking;

namespace {

constexpr const char* dateKey = "startup:lastStartupDate";
// Stored on the device, because it is read before the saves are loaded.
constexpr const char* hoursKey = "startup:lastSevenFirstStartupHours";
constexpr const char* quitKey = "startup:deferredQuitEvent"; // an event for a later run to send
constexpr const char* trackingStatus = "NOT_DETERMINED";     // desktops never ask
constexpr std::size_t daysRemembered = 7;
constexpr float tooLong = 30; // seconds

// Joins the range from `from` up to but not including `to`: 0.5 and 1.25 become "0.50_1.25".
std::string Joined(const StartupTracking::StageSeconds& seconds, std::size_t from, std::size_t to) {
    std::string joined;
    for (std::size_t i = from; i < to; ++i) joined += fmt::format("{}{:.2f}", i > from ? "_" : "", seconds[i]);
    return joined;
}

// Used by both the launch event and the quit text. It must not contain "|", which separates the
// fields of the quit text.
std::string DeviceText() {
    using services::Device;
    static const bool cold = DeviceInfo::IsColdStart(); // static, because only the first call can return true
    return fmt::format("{}_{}_{}", cold ? "cold_launch" : "hot_launch", Device::Model(), Device::MemoryMegabytes());
}

const char* FlagText(bool flag) { return flag ? "True" : "False"; }

/// Returns the number of ad networks that have the player's consent, and whether the player has answered the form.
std::string ConsentAnswerText() {
    return fmt::format("{}_{}", CMPDataAccess::GetNumberOfConsentedNetworks(),
                       FlagText(CMPDataAccess::GetUserWasUMPed()));
}

std::string ConsentText() {
    return fmt::format("{}_{}_{}", engine::NameOf(services::Consent::Instance().status), trackingStatus,
                       ConsentAnswerText());
}

} // namespace

// Time in the background is subtracted only after the focus returns. Started at 100, now 112, with
// 4 seconds away, gives 8.
double StartupTracking::Seconds() const { return engine::Clock::SteadySeconds() - startedAt - backgroundSeconds; }
std::string StartupTracking::Part::Text() const { return complete ? "1" : "0"; }

// ---------------------------------------------------------------- the first start of a day

void StartupTracking::SetDeviceExclusionReason(DeviceExclusionReason reason) {
    engine::Log::Info("Startup tracking - Set DeviceExclusion Reason");
    deviceExclusionReasonStr += fmt::format("{}_", engine::NameOf(reason));
}

void StartupTracking::BeginStartup() {
    DeviceInfo::OnExclusionReason.Subscribe(this, &StartupTracking::SetDeviceExclusionReason);
    startedAt = engine::Clock::SteadySeconds();
    AndroidANRInfo::StartAppStartUp();
    const engine::DateTime now = NbGameManager::GetUtcNow();
    const engine::DateTime last{NbPrefs::GetDate(dateKey, engine::Clock::ticksAtUnixEpoch)};
    // Days are compared in UTC, so starts at 23:50 and 00:10 fall on two days. The very first run
    // compares with 1970 and therefore counts as the first of its day.
    if (last.Midnight() == now.Midnight()) return;
    IsFirstDailyStartup = true;
    NbPrefs::SetDate(dateKey, now.ticks);

    // Holds one hour per day, oldest first; -1 marks a slot that isn't used yet.
    std::vector<std::int32_t> hours = NbPrefs::GetIntArr(hoursKey, daysRemembered, -1, true);
    const auto free = std::find(hours.begin(), hours.end(), -1);
    if (free != hours.end()) {
        *free = now.Hour();
    } else {
        // All slots are taken, so the oldest hour makes room for the new one.
        if (!hours.empty()) hours.erase(hours.begin());
        hours.push_back(now.Hour());
    }
    NbPrefs::SetIntArr(hoursKey, hours, true);
}

// Prefers the most common hour and falls back to the mean. The hours 8, 9, 9, 20 give 9; the hours
// 8, 10, 13 occur once each and give 31 / 3 = 10.
int StartupTracking::GetAverageStartupHour() {
    std::map<int, int> counts;
    int sum = 0, recorded = 0;
    for (const int hour : NbPrefs::GetIntArr(hoursKey, daysRemembered, -1, true)) {
        if (hour < 0) continue;
        ++counts[hour];
        ++recorded;
        sum += hour;
    }
    // Also protects the code below, which would read from an empty map and divide by zero.
    if (recorded == 0) return 12;
    const auto fewer = [](const auto& a, const auto& b) { return a.second < b.second; };
    const auto [least, most] = std::minmax_element(counts.begin(), counts.end(), fewer);
    if (least->second == most->second && counts.size() > 1) return sum / recorded; // all hours are equally common
    // Searches again, because `std::minmax_element` yields the last of several equal maxima and
    // `std::max_element` the first. The map is sorted by hour, so 8, 8, 9, 20, 20 gives 8.
    return std::max_element(counts.begin(), counts.end(), fewer)->first; // the earliest of the most common hours
}

// ---------------------------------------------------------------- the parts of the start

void StartupTracking::StageChanged(LoadingStage stage) {
    currentStage = stage;
    // Closes the period that `BeginStartup` opened with `StartAppStartUp`.
    if (stage == LoadingStage::LoadMainScene) AndroidANRInfo::EndAppStartUp();
}

void StartupTracking::FirebaseComplete(bool success) {
    Info("Startup tracking - cloud complete: {}", success);
    // A failure completes the part too, or the launch event would never be sent. `cloudSucceeded`
    // keeps the difference for the report.
    cloud.End(Seconds());
    cloudSucceeded = success;
    // The saved event goes out through Firebase, so it waits until that is ready.
    if (success) SendDeferredQuitEvent();
}
void StartupTracking::AttributionPartnerStartupComplete() {
    Info("Startup tracking - attribution complete");
    attribution.End(Seconds());
}
// `answered` is only logged: a timeout completes the part as well. A late answer can call this a
// second time, which just moves the end time.
void StartupTracking::UMPConsentComplete(bool answered) {
    Info("Startup tracking - consent complete: {}", answered);
    consent.End(Seconds());
}
void StartupTracking::EndStartup(bool offlineMode) {
    Info("Startup tracking - Scene load complete");
    offline = offlineMode;
    scene.End(Seconds());
}

void StartupTracking::OnUpdate() {
    // The last stage has no slot in `stageSeconds`, so this check also keeps the index in range.
    if (currentStage != LoadingStage::EndOfStartup) {
        stageSeconds[static_cast<std::size_t>(currentStage)] += engine::Time::UnscaledDelta();
        const float total = std::accumulate(stageSeconds.begin(), stageSeconds.end(), 0.0f);
        // Only the stages up to `AttributionPartnerInit` can trigger this report. `std::exchange`
        // comes last, so the flag is set only when the report is really sent.
        if (total > tooLong && currentStage <= LoadingStage::AttributionPartnerInit &&
            !std::exchange(tooLongSent, true))
            SendTooLongStartupEvent();
    }
    // Checked on each update, so the four parts can end in any order, even after the last stage
    // has begun.
    if (!launchSent && cloud.complete && attribution.complete && scene.complete && consent.complete) SendLaunch();
}

void StartupTracking::SendTooLongStartupEvent() {
    PlayerStat stat(false);
    stat.type = Joined(stageSeconds, 0, 10);
    stat.type2 = Joined(stageSeconds, 10, stageSeconds.size());
    stat.SendEvent(StatConsts::delayedStartup);
}

void StartupTracking::SendLaunch() {
    // From here on `IsOver` is true, so a pause or quit no longer saves a quit event.
    launchSent = true;
    PlayerStat stat;
    stat.bossInfo = fmt::format("{}_{}_1_{}_{}_{}_{}", NotificationsManager::AreNotificationsEnabled(), trackingStatus,
                                ConsentAnswerText(), FlagText(NbGameManager::IsOrganicUser()),
                                FlagText(NbGameManager::IsIncentUser()), InstallSource::NetworkName());
    stat.grantBalance = NetworkInfo::GetErrorCode();
    stat.counter = DeviceText();
    stat.type = fmt::format("{:.2f}", Seconds());
    stat.type2 =
        fmt::format("IPv6:{},IPv4:{}__{}_{}", FlagText(NetworkInfo::IPv6Success()),
                    FlagText(NetworkInfo::IPv4Success()), DeviceInfo::DetectedANRs(), DeviceInfo::TakeUnreportedANRs());
    // The duration of the cloud's start and whether it succeeded: 1.5 to 3.75 seconds gives 2.25
    // and 1, a failure gives -1 and 0.
    stat.gameMode = fmt::format("{}_{}", cloudSucceeded ? cloud.ended - cloud.began : -1, cloudSucceeded ? 1 : 0);
    stat.gameMode2 = NbGameManager::GetUtcNow(false).ToText();
    stat.price = static_cast<float>(attribution.ended - attribution.began);
    stat.currentLevel = offline ? 1 : 0;
    stat.moves = NetworkInfo::GetNetworkType();
    stat.score = backgroundCount;
    stat.kingdom = AssetManager::BundleVersion();
    stat.SendFirebaseEvent("login");
    Info("Sent launch login event");
    AdsTracking::Instance().SendAdInfo();
}

// ---------------------------------------------------------------- leaving before the end

void StartupTracking::OnAppFocus(bool focused) {
    if (!focused) {
        backgroundSince = engine::Clock::SteadySeconds();
        // Counts only absences before the launch event, which reports the number.
        if (!launchSent) ++backgroundCount;
    } else if (backgroundSince > 0) {
        // Resetting `backgroundSince` to 0 marks the player as present, so a second focus event
        // adds nothing. Away from 50 to 65 adds 15 seconds.
        backgroundSeconds += engine::Clock::SteadySeconds() - std::exchange(backgroundSince, 0);
    }
}

// A paused game may never continue, so save its event now, and delete it when the game continues.
void StartupTracking::OnAppPause(bool paused) {
    AndroidANRInfo::OnApplicationPause(paused);
    if (IsOver()) return;
    // An empty text means that there is no event to send; `SendDeferredQuitEvent` ignores it.
    NbPrefs::SetString(quitKey, paused ? QuitPayload() : "", true);
    Info("{}", paused ? "Startup quit data persisted on pause" : "Startup quit data cleared — user resumed");
}

void StartupTracking::OnAppQuit() {
    if (IsOver()) return;
    // Set so that a pause event after this one can't overwrite or clear the saved text.
    quitSent = true;
    NbPrefs::SetString(quitKey, QuitPayload(), true); // saved instead of sent, because sending takes several frames
}

// Writes seven fields separated by "|", which `SendQuitOfEarlierRun` reads by position. Change
// both together; the text may also come from a run before an update of the game.
std::string StartupTracking::QuitPayload() const {
    return fmt::format("{}|{}|{}|{:.2f}|fb:{}_kc:{}_scene:{}_ump:{}|{}|{}", Joined(stageSeconds, 0, 10),
                       Joined(stageSeconds, 10, stageSeconds.size()), NameOf(currentStage), Seconds(), cloud.Text(),
                       attribution.Text(), scene.Text(), consent.Text(), ConsentText(), DeviceText());
}

void StartupTracking::SendDeferredQuitEvent() {
    const std::string payload = NbPrefs::GetString(quitKey, {}, true);
    if (payload.empty()) return;
    // Cleared before sending, so that the event isn't sent twice. This also discards a text that
    // turns out to be unreadable.
    NbPrefs::SetString(quitKey, "", true);
    SendQuitOfEarlierRun(payload);
}

void StartupTracking::SendQuitOfEarlierRun(const std::string& payload) {
    const auto pieces = text::Split(payload, '|');
    // A text with fewer than seven fields is dropped, because the code below reads up to
    // `pieces[6]`.
    if (pieces.size() < 7) return;
    double elapsed = -1; // stays -1 if it can't be read
    std::from_chars(pieces[3].begin(), pieces[3].end(), elapsed);
    PlayerStat stat(false);
    stat.type = pieces[0];
    stat.type2 = pieces[1];
    stat.gameMode = fmt::format("{}_{:.2f}", pieces[2], elapsed);
    stat.price = static_cast<float>(elapsed);
    stat.bossInfo = pieces[4];
    stat.endState = pieces[5];
    stat.counter = pieces[6];
    stat.currentLevel = 1; // 1 marks an event of an earlier run
    // The saved text contains neither the network type nor the background count, so both come from
    // the current run.
    stat.moves = NetworkInfo::GetNetworkType();
    stat.score = backgroundCount;
    stat.SendFirebaseEvent(StatConsts::startupQuit);
    Info("Sent startup quit event — stage: {}, elapsed: {:.2f}s, deferred: True", pieces[2], elapsed);
}
