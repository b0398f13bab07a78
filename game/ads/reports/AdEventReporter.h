#pragma once

#include "engine/core/Event.h"
#include "services/ads/AdMediation.h"
#include "services/eventlog/EventLog.h"

#include <set>

class PlayerStat;

/// Reports the mediation's ads to analytics and attribution: views, clicks, and what they earned.
class AdEventReporter : public engine::Subscriber {
public:
    /// In seconds. A banner is suspicious if the player leaves the game this soon after it has loaded, without having
    /// clicked on it.
    static constexpr double SUSPICIOUS_REDIRECT_WINDOW = 2;

    /// Called when the mediation has started. Counts the session, and calls `SendEarnings` if
    /// `sendAdRevenueEventToAttributionPartner` is set.
    void BeginSession();
    /// Sets the placement that requests the next rewarded ad, or nullptr for none.
    void SetSource(const PlayerStat* info);
    void RefreshCachedDaysSinceInstall();

    void BannerLoaded(const services::AdInfo& ad);
    void RewardedDisplayed(const services::AdInfo& ad);
    void Clicked(const services::AdInfo& ad);
    void OnAdRevenuePaidEvent(const services::AdInfo& ad, int level);

    void CheckForSuspiciousBannerRedirect() const;
    /// Reports the last banner as suspicious.
    void LogCurrentBannerInfo() const;

private:
    struct Source {
        std::string gameMode, gameMode2, counter;
        float price = 0;
    };
    services::EventLog::Values ViewValues(const services::AdInfo& ad) const;
    void SendAdView(const services::AdInfo& ad) const;
    void SendAdRevenue(const services::AdInfo& ad, int level) const;
    void SendBannerSummary(const services::AdInfo& ad, float revenue);
    static void SendEarnings();

    Source source;
    int cachedSessionNumber = 0, cachedDaysSinceInstall = 0;
    std::string cachedAdjustAdid;
    std::optional<services::AdInfo> lastBannerAdInfo;
    double lastBannerLoadTime = 0;
    bool bannerWasClicked = false;
    std::set<std::string> clickedInterstitials; ///< Units of full-screen ads whose click was reported.
};
