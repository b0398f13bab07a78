#pragma once

#include "engine/scene/Component.h"

/// The root of a house ad's layout.
class NbAdPrefab : public engine::Component {
public:
    std::string game; ///< The app in `GameLinking::AppDict` that a tap leads to.

    /// Raised in every frame while a full-screen ad is running, with the seconds that it has run. Use this time for
    /// everything that moves in an ad, so that it stops when the ad does.
    engine::Event<double> onTime;

    void OnClick(const std::string& adType) const;

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
};
