/*
 * Names the stored fields of one session's ad record and turns its lists of moments into the
 * figures for a report. A list mixes two kinds of entry: a moment with an empty marker is an ad,
 * and one with a marker is time spent away from the game. Both calculations tell them apart by the
 * marker alone, and neither changes the record.
 */
#include "game/ads/reports/AdsTrackingInfo.h"

#include "engine/core/Fields.h"
#include "engine/core/Time.h"

#include <cmath>

void AdsTrackingInfo::Moment::Describe(engine::Fields& f) { f("ticks", ticks)("marker", marker); }

void AdsTrackingInfo::Describe(engine::Fields& f) {
    f("bannerAdShowAfterCheckCounter", banner.afterCheckCounter);
    f("interstitialShowAfterCheckCounter", interstitial.afterCheckCounter);
    f("rewardedShowAfterCheckCounter", rewarded.afterCheckCounter);
    f("bannerShowTimeTicks", banner.moments)("interstitialWatchedTicks", interstitial.moments);
    f("rewardedWatchedTicks", rewarded.moments)("gameStartTick", gameStartTick);
    f("bannerLoadAdCalledCounter", banner.called)("bannerAdLoadedCounter", banner.loaded);
    f("bannerFailedToLoadedCounter", banner.failedToLoad);
    f("interstitialShowAdCalledCounter", interstitial.called)("interstitialLoadedCounter", interstitial.loaded);
    f("interstitialFailToLoadCounter", interstitial.failedToLoad);
    f("rewardedShowAdCalledCounter", rewarded.called)("rewardedLoadedCounter", rewarded.loaded);
    f("rewardedFailToLoadCounter", rewarded.failedToLoad)("firstTime", firstTime);
}

// Markers add text but leave `previous` alone, so the seconds after a marker still count from the
// ad before it and include the time away. With ads at 12 and 47 seconds and "x30" between them,
// the text grows from "12" to "12_x30-" to "12_x30-35".
std::string AdsTrackingInfo::CalculateTimeDifferences(const std::vector<Moment>& moments) const {
    constexpr std::size_t longest = 100;
    std::string text;
    std::int64_t previous = gameStartTick;
    bool followsMarker = false;
    for (const Moment& moment : moments) {
        const bool isMarker = !moment.marker.empty();
        // A number right after a marker gets no underscore, because the marker's own dash already
        // joins them.
        if (!text.empty() && (isMarker || !followsMarker)) text += '_';
        followsMarker = isMarker;
        if (isMarker) text += moment.marker + '-';
        else
            text +=
                std::to_string((moment.ticks - std::exchange(previous, moment.ticks)) / engine::Clock::ticksPerSecond);
    }
    // Cuts at the last underscore within the limit, so that no entry is left half written. Without
    // an underscore, `rfind` returns `npos` and the minimum falls back to a plain cut at 100
    // characters.
    if (text.size() > longest) text.resize(std::min(text.rfind('_', longest), longest));
    return text;
}

double AdsTrackingInfo::GetAverageAdLoadTime(const std::vector<Moment>& moments) {
    std::vector<std::int64_t> seen;
    for (const Moment& moment : moments)
        if (moment.marker.empty()) seen.push_back(moment.ticks);
    if (seen.size() < 2) return seen.empty() ? 0 : -1;
    // The gaps between neighbours add up to the last moment minus the first. Ads at 10, 20 and 45
    // seconds give 35 / 2 = 17.5.
    const auto ticks = static_cast<double>(seen.back() - seen.front()) / static_cast<double>(seen.size() - 1);
    // Rounds to two decimals, so 3.3333 becomes 3.33.
    return std::rint(ticks / engine::Clock::ticksPerSecond * 100) / 100;
}
