#pragma once

#include "game/ui/coach/ScreenTarget.h"

namespace engine {
class CanvasGroup;
class Cutout;
} // namespace engine

/// Darkens the screen but for one thing, and lets only touches on that thing through. The light closes in on its
/// target and stays on it. Layout "ui/Spotlight".
class Spotlight : public engine::Component {
public:
    float margin = 12; ///< Units of light around the target.

    void Show(const ScreenTarget& newTarget);
    void Hide() { object->SetActive(false); }
    bool IsShown() const { return object->IsActiveSelf(); }
    /// Off, the dark only leads the eye, and everything under it can be touched.
    void BlockTouches(bool blocks);

    void Describe(engine::Fields& f) override;
    void OnLateUpdate() override;

private:
    void Follow();

    engine::Ref<engine::Cutout> dark;
    engine::Ref<engine::CanvasGroup> group;
    ScreenTarget target;
    float secondsOnTarget = 0;
};
