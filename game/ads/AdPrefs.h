#pragma once

#include "game/persistence/prefs/Pref.h"

/// What the ads store from run to run, and the testers' switches.
namespace AdPrefs {

inline constexpr Pref<int> winCount{"winCount-StandardModulesAdManager"};
/// Set if the ads were started in this installation's first session.
inline constexpr Pref<bool> hasFirstSessionLogic{"2024AdLogic-StandardModulesAdManager"};

/// Returns the whole days since the first call of this function.
int DaysSinceFirstDay();
void SetDaysSinceFirstDay(int days);

inline constexpr Pref<bool> useDummyRewardedAds{"UseDummyRewardedAds"};
/// If set, there are also banners and interstitials.
inline constexpr Pref<bool> useSampleAdUnits{"UseSampleAdUnits"};
inline constexpr Pref<bool> verboseLogging{"ApplovinVerboseLogging"};
inline constexpr Pref<int> showLogs{"ShowNbAdsLogs"};
/// If set, each start of the ads may report earnings and milestones. Off by default, because house ads earn nothing.
inline constexpr Pref<bool> sendAdRevenueEventToAttributionPartner{"sendAdRevenueEventToAttributionPartner"};

} // namespace AdPrefs
