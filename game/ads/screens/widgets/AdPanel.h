#pragma once

#include "engine/scene/Component.h"

/// Lifts its object above the place of a banner.
class AdPanel : public engine::Component {
public:
    /// In pixels: what banners usually take on such a screen.
    static int GetBannerHeight(int screenHeight, float dotsPerInch);

    void OnStart() override;
};
