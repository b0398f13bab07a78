#pragma once

#include "game/ui/coach/ScreenTarget.h"

namespace engine {
class CanvasGroup;
class Image;
} // namespace engine

/// A hand that keeps tapping on something, or dragging from one thing to another, until it is hidden. Touches pass
/// through it. Layout "ui/Hand". If it is activated without a target, it taps on the middle of its parent.
class PointingHand : public engine::Component {
public:
    void PointAt(const ScreenTarget& target);
    void Drag(const ScreenTarget& start, const ScreenTarget& end);
    void Hide() { object->SetActive(false); }
    bool IsShown() const { return object->IsActiveSelf(); }
    /// Returns whether the hand taps on `touched`, or its drag begins there. Without a target, any object counts.
    bool PointsAt(const engine::SceneObject* touched) const {
        return touched != nullptr && (!from || from->Holds(*touched));
    }
    /// Returns where the finger comes down and where it lifts, in pixels with y pointing up, or nothing while the
    /// target is hidden.
    std::optional<std::pair<glm::vec2, glm::vec2>> Places() const;

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnLateUpdate() override;

private:
    void Begin(const ScreenTarget& start, std::optional<ScreenTarget> end);
    void Pose();

    engine::Ref<engine::RectTransform> tip;
    engine::Ref<engine::CanvasGroup> group;
    engine::Ref<engine::RectTransform> finger;
    engine::Ref<engine::Image> ring;
    std::optional<ScreenTarget> from, to;
    float seconds = 0;
};
