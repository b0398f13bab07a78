#include "game/liveops/rating/UnityRate.h"

#include "game/core/NbGameManager.h"
#include "game/persistence/prefs/NbPrefs.h"

namespace {
constexpr int mostPopups = 3;
constexpr const char* enabledKey = "UnityRate.enabled";
constexpr const char* countKey = "UnityRate.popupcount";
constexpr const char* nextTimeKey = "UnityRate.lastRateTicks"; // as a text: the prefs hold no 64-bit numbers
constexpr const char* ownPopupKey = "UnityRate.FakeReviewPopupShownAndroid";
} // namespace

bool UnityRate::Check(std::int64_t metric) {
    if (NbPrefs::GetInt(enabledKey, 1) != 1 || NbPrefs::GetInt(countKey) >= mostPopups) return false;
    const std::string nextTime = NbPrefs::GetString(nextTimeKey, "0");
    return NbGameManager::GetUtcNowTicks() >= std::strtoll(nextTime.c_str(), nullptr, 10) &&
           metric >= NbGameManager::settings.showRateDialog;
}

bool UnityRate::IsFakeReviewPopupShownAndroid() { return NbPrefs::GetBool(ownPopupKey); }
void UnityRate::SetFakeReviewPopupShownAndroid() { NbPrefs::SetBool(ownPopupKey, true); }
void UnityRate::CountPopup() { NbPrefs::Increment<std::int32_t>(countKey); }
void UnityRate::AskLater() {
    const auto next = NbGameManager::GetUtcNow().AddDays(NbGameManager::settings.askLaterDaysForReviewPopup);
    NbPrefs::SetString(nextTimeKey, std::to_string(next.ticks));
}
void UnityRate::RegisterUserRated() { NbPrefs::SetInt(enabledKey, 0); }
