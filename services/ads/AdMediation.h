#pragma once

#include "engine/core/Event.h"
#include "services/Service.h"
#include "services/ads/AdDisplay.h"

#include <vector>

namespace services {

/// An ad, as the events of the mediation describe it.
struct AdInfo {
    AdFormat format = AdFormat::Rewarded;
    std::string unitId, networkName, creativeId, dspName, networkPlacement, placement;
    double revenue = 0; ///< US dollars.

    /// "BANNER", "INTER" or "REWARDED".
    const char* FormatName() const;
};

struct AdError {
    enum class Code { Unspecified = -1, NoFill = 204, DisplayFailed = -4205 };
    Code code = Code::Unspecified;
    std::string message;
};

/// Finds an ad for each of the game's ad units and plays it. This one has no advertisers: every load is filled with a
/// house ad, which pays nothing.
///
/// A full-screen ad raises displayed, revenue, reward (a rewarded one that was watched to its end) and hidden, in this
/// order, or display failed and nothing else.
class AdMediation : public Service {
public:
    static AdMediation& Instance();

    /// Raises `onInitialized`, unless the key is empty or the service is in trouble.
    virtual void Initialize(const std::string& sdkKey, std::vector<std::string> unitIds) = 0;
    virtual bool IsInitialized() const = 0;
    /// Forgets its units and ads. Events that were on their way are dropped.
    virtual void Shutdown() = 0;

    // Interstitial and rewarded ads. Showing uses up the loaded ad.
    virtual void Load(AdFormat format, const std::string& unitId) = 0;
    virtual bool IsReady(AdFormat format, const std::string& unitId) const = 0;
    virtual void Show(AdFormat format, const std::string& unitId) = 0;

    // The banner loads when it is created, and is on the screen while it is loaded and not hidden.
    virtual void CreateBanner(const std::string& unitId, const BannerLook& look) = 0;
    virtual void ShowBanner() = 0;
    virtual void HideBanner() = 0;
    virtual void DestroyBanner() = 0;
    virtual float BannerHeightPixels() const = 0;

    /// What it is set to and what it holds, for testers. It names no unit.
    virtual std::string DebugReport() const = 0;

    engine::Event<> onInitialized;
    engine::Event<const AdInfo&> onLoaded, onDisplayed, onClicked, onRevenuePaid, onReward, onHidden;
    engine::Event<const AdInfo&, const AdError&> onLoadFailed, onDisplayFailed;

    AdDisplay* display = nullptr; ///< Without one, every ad fails to display.
    bool hasUserConsent = false;  ///< House ads are the same for everybody, so they play either way.
    bool muted = false;
    bool verboseLogging = false; ///< Every event goes to the log.

    /// The ad market as a test wants it.
    struct Market {
        bool noFill = false;
        bool displayFails = false;
        bool instant = false; ///< A full-screen ad needs no display and counts as watched at once.
        double revenue = 0;
    } market;
};

} // namespace services
