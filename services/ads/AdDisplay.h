#pragma once

#include "engine/values/Color.h"

#include <functional>
#include <optional>
#include <string>

namespace services {

enum class AdFormat { Banner, Interstitial, Rewarded };
enum class BannerPosition { TopCenter, Centered, BottomCenter };

struct BannerLook {
    BannerPosition position = BannerPosition::BottomCenter;
    engine::Color background{0, 0, 0, 0};
};

/// Shows ads on the screen. `AdMediation` has no access to the screen, so the game gives it an `AdDisplay`.
class AdDisplay {
public:
    virtual ~AdDisplay() = default;

    /// Called to report what happens to the ad.
    struct Callbacks {
        std::function<void()> clicked;
        /// Called when the ad was watched to its end. Only for rewarded ads, and always before `closed`.
        std::function<void()> watched;
        std::function<void()> closed;
    };
    /// Starts an ad and returns its name, or nothing if it can't be shown. Only one ad of each format runs at a time.
    virtual std::optional<std::string> Play(AdFormat format, Callbacks callbacks, const BannerLook& look = {}) = 0;
    virtual void Stop(AdFormat format) = 0;
    virtual float BannerHeightPixels() const = 0;
};

} // namespace services
