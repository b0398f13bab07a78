#pragma once

#include <string>

class PlayerStat;

namespace Report {

/// Returns what `GameAdManager::ShowRewardedVideo` needs to know about the place that offers the ad.
PlayerStat RewardedAdSource(const std::string& placement, const std::string& detail = {});
void RewardedAdUnavailable(const PlayerStat& source);
void HouseAdViewed();
void AppLinkClicked(const std::string& app, bool installed, const std::string& adType);
void RewardedCoinsGranted(int coins);

} // namespace Report
