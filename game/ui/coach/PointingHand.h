#pragma once

#include "game/ui/coach/ScreenTarget.h"

namespace engine {
class CanvasGroup;
class Image;
} // namespace engine

/// A hand that taps on something, or drags from one thing to another, again and again until it is hidden. It takes no
/// touches. Layout "ui/Hand"; one that is switched on without a target taps on the middle of its parent.
class PointingHand : public engine::Component {
public:
    void PointAt(const ScreenTarget& target);
    void Drag(const ScreenTarget& start, const ScreenTarget& end);
    void Hide() { object->SetActive(false); }
    bool IsShown() const { return object->IsActiveSelf(); }
    /// Whether a touch that reaches this object is the one that it shows.
    bool PointsAt(const engine::SceneObject* touched) const {
        return touched != nullptr && (!from || from->Holds(*touched));
    }
    /// Where it comes down and where it lifts, in pixels with y up. None while it has nothing to point at.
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
