#include "game/liveops/rating/UnityRate.h"

#include "game/core/NbGameManager.h"
#include "game/persistence/prefs/Pref.h"
#include "services/links/Links.h"

namespace {

constexpr int maxRatePopups = 3;
constexpr const char* rateEnabledKey = "UnityRate.enabled";
constexpr Pref<int> ratePopupCount{"UnityRate.popupcount"};
// Stored as text, because the prefs don't support 64-bit numbers.
constexpr const char* nextRateKey = "UnityRate.lastRateTicks";
constexpr Pref<bool> gaveEnoughStars{"UnityRate.FakeReviewPopupShownAndroid"};

void SetRatePopupCount(int count) {
    ratePopupCount = count;
    engine::Log::Info("[Rating] UnityRate popup count set to {}", count);
}

void SetRateEnabled(bool enabled) {
    NbPrefs::SetInt(rateEnabledKey, enabled ? 1 : 0);
    engine::Log::Info("[Rating] UnityRate enabled set to {}", enabled);
}

void SetNextRateTicks(std::int64_t ticks) {
    NbPrefs::SetString(nextRateKey, std::to_string(ticks));
    engine::Log::Info("[Rating] UnityRate lastRateTicks set to {}", ticks);
}

bool RateVerdict(bool mayAsk, const std::string& why) {
    engine::Log::Info("[Rating] : UnityRate.Check {}", why);
    return mayAsk;
}

} // namespace

bool UnityRate::BaseCheck() {
    if (NbPrefs::GetInt(rateEnabledKey, 1) != 1) return RateVerdict(false, "is disabled via a playerpref");
    const std::int64_t next = std::strtoll(NbPrefs::GetString(nextRateKey, "0").c_str(), nullptr, 10);
    if (const std::int64_t now = NbGameManager::GetUtcNowTicks(); now < next)
        return RateVerdict(
            false, fmt::format("rejected because cooldown not expired. NextRateTicks: {}, UtcNowTicks: {}", next, now));
    if (RatePopupCount() >= maxRatePopups)
        return RateVerdict(false,
                           fmt::format("rejected because max popups reached ({}/{})", RatePopupCount(), maxRatePopups));
    return true;
}

bool UnityRate::Check(std::int64_t metric) {
    if (!BaseCheck()) return false;
    const std::int64_t threshold = NbGameManager::settings.showRateDialog;
    const bool isFarEnough = metric >= threshold;
    return RateVerdict(isFarEnough,
                       fmt::format("{}: metricValue {} {} ShowRateDialog {}", isFarEnough ? "success" : "rejected",
                                   metric, isFarEnough ? ">=" : "<", threshold));
}

bool UnityRate::Check(const std::function<bool(std::int64_t)>& condition) {
    if (!BaseCheck()) return false;
    const std::int64_t threshold = NbGameManager::settings.showRateDialog;
    const bool isMet = condition(threshold);
    return RateVerdict(
        isMet, fmt::format("{} with threshold {}",
                           isMet ? "success: custom condition met" : "rejected: custom condition not met", threshold));
}

bool UnityRate::IsFakeReviewPopupShownAndroid() { return gaveEnoughStars; }
void UnityRate::SetFakeReviewPopupShownAndroid() { gaveEnoughStars = true; }
int UnityRate::RatePopupCount() { return ratePopupCount; }
void UnityRate::CountPopup() { SetRatePopupCount(RatePopupCount() + 1); }

void UnityRate::AskLater() {
    SetNextRateTicks(NbGameManager::GetUtcNow().AddDays(NbGameManager::settings.askLaterDaysForReviewPopup).ticks);
}

void UnityRate::RegisterUserRated() {
    engine::Log::Info("UnityRate.RegisterUserRated called");
    DisableRate();
}

void UnityRate::DisableRate() { SetRateEnabled(false); }

void UnityRate::SendToRating(const std::string& link) {
    services::Links::Open(link);
    RegisterUserRated();
}

void UnityRate::ResetHistory() {
    SetRatePopupCount(0);
    SetRateEnabled(true);
    SetNextRateTicks(0);
}
