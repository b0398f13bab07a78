#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Anchor.h"

/// Keeps its panel clear of whatever covers a phone's screen: a notch, rounded corners, the gesture bar.
///
/// Desktops have none of these. To see the game as on a phone, set `KORVANE_CUTOUT` to the pixels to keep free at the
/// left, top, right and bottom, such as "0,96,0,64".
class FitToSafeArea : public engine::Component {
public:
    static engine::Margins Cutout();

    float maxWidth = 0; ///< In units. In a wider window, the panel is a column in the middle. 0 for no limit.

    void Describe(engine::Fields& f) override;
    void OnEnable() override { ApplySafeArea(); }
    void OnRectChanged() override { ApplySafeArea(); }

private:
    void ApplySafeArea();
};
