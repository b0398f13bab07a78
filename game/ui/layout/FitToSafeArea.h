#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Anchor.h"

/// Keeps its panel clear of what covers a phone's screen: a notch, round corners, the bar for gestures.
///
/// Desktops have none. To see the game as on a phone, set `KORVANE_CUTOUT` to the pixels to keep free:
/// "0,96,0,64" is left, top, right, bottom.
class FitToSafeArea : public engine::Component {
public:
    static engine::Margins Cutout();

    float maxWidth = 0; ///< In a wider window the panel is a column in the middle. 0: no limit.

    void Describe(engine::Fields& f) override;
    void OnEnable() override { ApplySafeArea(); }
    void OnRectChanged() override { ApplySafeArea(); }

private:
    void ApplySafeArea();
};
