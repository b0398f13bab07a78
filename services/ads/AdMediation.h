#pragma once

#include "engine/core/Event.h"
#include "services/Service.h"
#include "services/ads/AdDisplay.h"

#include <vector>

namespace services {

/// An ad, as the mediation's events describe it.
struct AdInfo {
    AdFormat format = AdFormat::Rewarded;
    std::string unitId, networkName, creativeId, dspName, networkPlacement, placement;
    double revenue = 0; ///< In US dollars.

    /// Returns "BANNER", "INTER" or "REWARDED".
    const char* FormatName() const;
};

struct AdError {
    enum class Code { Unspecified = -1, NoFill = 204, DisplayFailed = -4205 };
    Code code = Code::Unspecified;
    std::string message;
};

/// Gets an ad for each of the game's ad units and plays it. This implementation has no advertisers, so it only has
/// house ads, which earn nothing.
///
/// A full-screen ad raises `onDisplayed`, `onRevenuePaid`, `onReward` (only for a rewarded ad that was watched to its
/// end) and `onHidden`, in this order. If it can't be displayed, it raises only `onDisplayFailed`.
class AdMediation : public Service {
public:
    static AdMediation& Instance();

    /// Raises `onInitialized`, unless the key is empty, the service fails or it is already initialized.
    virtual void Initialize(const std::string& sdkKey, std::vector<std::string> unitIds) = 0;
    virtual bool IsInitialized() const = 0;
    /// Removes the banner and all loaded ads. Events that haven't been raised yet are dropped.
    virtual void Shutdown() = 0;

    // For interstitial and rewarded ads. `Show` uses up the loaded ad.
    virtual void Load(AdFormat format, const std::string& unitId) = 0;
    virtual bool IsReady(AdFormat format, const std::string& unitId) const = 0;
    virtual void Show(AdFormat format, const std::string& unitId) = 0;

    // The banner starts loading when it is created. Once it is loaded, it is visible from `ShowBanner` to `HideBanner`.
    virtual void CreateBanner(const std::string& unitId, const BannerLook& look) = 0;
    virtual void ShowBanner() = 0;
    virtual void HideBanner() = 0;
    virtual void DestroyBanner() = 0;
    virtual float BannerHeightPixels() const = 0;

    /// Returns the settings and the state of each ad as text, for testers. Contains no ad unit ids.
    virtual std::string DebugReport() const = 0;

    engine::Event<> onInitialized;
    engine::Event<const AdInfo&> onLoaded, onDisplayed, onClicked, onRevenuePaid, onReward, onHidden;
    engine::Event<const AdInfo&, const AdError&> onLoadFailed, onDisplayFailed;

    AdDisplay* display = nullptr; ///< If null, ads fail to display.
    bool hasUserConsent = false;  ///< House ads aren't personalized, so they also play without consent.
    bool muted = false;
    bool verboseLogging = false; ///< If true, logs each event of an ad except failures.

    /// Simulated conditions of the ad market.
    struct Market {
        bool noFill = false;
        bool displayFails = false;
        bool instant = false; ///< If true, full-screen ads need no display and count as watched immediately.
        double revenue = 0;
    } market;
};

} // namespace services
