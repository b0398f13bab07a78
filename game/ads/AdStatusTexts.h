#pragma once

#include <string>

/// The latest status of each part of the ads, in a few words. `AdEventGUIPrinter` shows them to testers.
struct AdStatusTexts {
    inline static std::string sdkStatus, bannerStatus, interstitialStatus, rewardedStatus, canShowAdsStatus;
};
