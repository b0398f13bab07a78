#pragma once

#include "engine/scene/Component.h"

/// Moves its object up, to make room for a banner.
class AdPanel : public engine::Component {
public:
    /// Returns the usual height of banners on a screen of this height and density, in pixels.
    static int GetBannerHeight(int screenHeight, float dotsPerInch);

    void OnStart() override;
};
