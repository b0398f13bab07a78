#pragma once

#include "game/ui/coach/ScreenTarget.h"

namespace engine {
class CanvasGroup;
class Cutout;
} // namespace engine

/// Darkens the screen except for one target, and can block touches everywhere else. The opening closes in on the target
/// and follows it. Layout "ui/Spotlight".
class Spotlight : public engine::Component {
public:
    float margin = 12; ///< Units between the target and the edge of the opening.

    void Show(const ScreenTarget& newTarget);
    void Hide() { object->SetActive(false); }
    bool IsShown() const { return object->IsActiveSelf(); }
    /// If `blocks` is false, the darkness only guides the eye, and everything under it can be touched.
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
