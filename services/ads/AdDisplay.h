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

/// Puts ads on the screen. The mediation knows no screen, so the game hands it one of these.
class AdDisplay {
public:
    virtual ~AdDisplay() = default;

    /// How a running ad tells what the player does.
    struct Callbacks {
        std::function<void()> clicked;
        std::function<void()> watched; ///< To its end. Only rewarded ads say so, and always before they close.
        std::function<void()> closed;
    };
    /// Answers the name of the ad, or none when it can't be shown. A format has one ad at a time.
    virtual std::optional<std::string> Play(AdFormat format, Callbacks callbacks, const BannerLook& look = {}) = 0;
    virtual void Stop(AdFormat format) = 0;
    virtual float BannerHeightPixels() const = 0;
};

} // namespace services
