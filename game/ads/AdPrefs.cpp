/*
 * Derives the days from one stored date, which the setter moves into the past so that the getter
 * returns the wanted number.
 */
#include "game/ads/AdPrefs.h"

#include "game/core/NbGameManager.h"

namespace {
constexpr const char* firstAdDayKey = "firstDay-StandardModulesAdManager";
}

int AdPrefs::DaysSinceFirstDay() {
    const std::int64_t now = NbGameManager::GetUtcNowTicks();
    // Partial days are dropped: 47 hours give 1.
    return static_cast<int>((now - NbPrefs::GetDate(firstAdDayKey, now)) / engine::Clock::ticksPerDay);
}

void AdPrefs::SetDaysSinceFirstDay(int days) {
    NbPrefs::SetDate(firstAdDayKey, NbGameManager::GetUtcNow().AddDays(-static_cast<double>(days)).ticks);
}
