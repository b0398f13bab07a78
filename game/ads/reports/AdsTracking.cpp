/*
 * Counts loads, failures and check results per ad format, notes when ads appeared, and stores all
 * this in a save file. `SendAdInfo` reports what was collected since its last call and starts
 * afresh. Saves must be loaded before `Init` and `Save`, which otherwise only log an error.
 * `StartTimer` must run before `SendAdInfo`, which stores its tick as the new start.
 */
#include "game/ads/reports/AdsTracking.h"

#include "game/analytics/PlayerStat.h"
#include "game/core/NbGameManager.h"
#include "game/persistence/saves/SaveFileManager.h"

namespace {

// Exists for its initializer, which registers the file name while the program starts. The value
// itself is not read here.
const bool holdsNoProgress = SaveFileManager::Bookkeeping().insert(AdsTracking::FileName).second;

/// Returns each check result with its count: "B_0_12_1_0_...".
std::string CheckCountsText(const char* prefix, const AdsTrackingInfo::Format& format) {
    std::string text = prefix;
    // Needs check results numbered from 0 without gaps. A result that never occurred is written as
    // 0, so each keeps its place in the text.
    for (int result = 0; result < adCheckResultCount; ++result) {
        const auto found = format.afterCheckCounter.find(static_cast<AdCheckResult>(result));
        text += fmt::format("_{}_{}", result, found != format.afterCheckCounter.end() ? found->second : 0);
    }
    return text;
}

void SendAdFailData(const AdsTrackingInfo& info) {
    PlayerStat stat;
    stat.type =
        fmt::format("B_{}_{}_I_{}_{}_R_{}_{}", info.banner.loaded, info.banner.failedToLoad, info.interstitial.loaded,
                    info.interstitial.failedToLoad, info.rewarded.loaded, info.rewarded.failedToLoad);
    stat.type2 = CheckCountsText("B", info.banner);
    stat.gameMode = CheckCountsText("I", info.interstitial);
    stat.gameMode2 = CheckCountsText("R", info.rewarded);
    stat.bossInfo = info.CalculateTimeDifferences(info.banner.moments);
    stat.endState = info.CalculateTimeDifferences(info.interstitial.moments);
    stat.counter = info.CalculateTimeDifferences(info.rewarded.moments);
    stat.SendFirebaseEvent("ad_fail_data");
}

/// Drops moments that the report has no room for, because a game may stay open for weeks.
void AddMoment(AdsTrackingInfo::Format& format, AdsTrackingInfo::Moment moment) {
    constexpr std::size_t maxMoments = 64;
    // Keeps the first 64 moments of a format and drops the later ones.
    if (format.moments.size() < maxMoments) format.moments.push_back(std::move(moment));
}

} // namespace

void AdsTracking::Init() {
    if (SaveFileManager::LoadedStatus() == LoadStatus::Loaded) info = SaveFileManager::Get(Key, info, FileName);
    else engine::Log::Error("Trying to load AdsTrackingInfo way too early!");
}

void AdsTracking::Save() const {
    if (SaveFileManager::LoadedStatus() == LoadStatus::Loaded) SaveFileManager::Set(Key, info, FileName);
    else engine::Log::Error("Trying to save data way too early!");
}

void AdsTracking::StartTimer() { tempStartTick = NbGameManager::GetUtcNowTicks(); }

void AdsTracking::SendAdInfo() {
    if (!NbGameManager::settings.sendADIssueTrackingEvent) {
        // Discards the counts but keeps `firstTime`, so switching the event on later still begins
        // with a call that sends nothing.
        info = {.firstTime = info.firstTime};
    } else if (!std::exchange(info.firstTime, false)) {
        SendAdFailData(info);
        info = {.firstTime = false};
    }
    info.gameStartTick = tempStartTick;
    Save();
}

// `counter` must be a field of `info`, because that is what `Save` writes.
void AdsTracking::Count(int& counter) {
    ++counter;
    Save();
}

void AdsTracking::NoteShown(AdsTrackingInfo::Format& format) {
    AddMoment(format, {.ticks = NbGameManager::GetUtcNowTicks()});
    Save();
}

void AdsTracking::OnBannerAdLoadedEvent() {
    // Counts directly instead of through `Count`, because `NoteShown` saves anyway.
    ++info.banner.loaded;
    NoteShown(info.banner);
}

void AdsTracking::OnApplicationFocus(bool focused) {
    const std::int64_t now = NbGameManager::GetUtcNowTicks();
    // Losing focus stores the current tick, and regaining it takes that tick and leaves 0. A
    // return after 90 seconds adds "x90" to all three formats. Gaining focus without an earlier
    // loss finds 0 and adds nothing.
    const std::int64_t lostAt = std::exchange(applicationLostFocusTick, focused ? 0 : now);
    if (!focused || lostAt == 0) return;
    const std::string marker = fmt::format("x{}", (now - lostAt) / engine::Clock::ticksPerSecond);
    // Nothing is saved here, so the markers reach the file with the next `Save`.
    for (auto* format : {&info.banner, &info.interstitial, &info.rewarded}) AddMoment(*format, {.marker = marker});
}
