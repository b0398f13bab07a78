#pragma once

#include "engine/scene/Component.h"

/// The root of a house ad's layout.
class NbAdPrefab : public engine::Component {
public:
    std::string game; ///< The app in `GameLinking::AppDict` that a tap leads to.

    /// Raised in every frame that the ad runs, with its seconds. What moves in an ad follows these, so that it stands
    /// still with the ad.
    engine::Event<double> onTime;

    void OnClick(const std::string& adType) const;

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
};
