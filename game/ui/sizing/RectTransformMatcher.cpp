/*
 * Copies the target's pivot, size, local scale and position in the late update, and skips frames
 * in which position and size already match.
 */
#include "engine/ui/RectTransform.h"

/// Keeps this object's rectangle over another object's, which may be anywhere in the tree.
class RectTransformMatcher : public engine::Component {
public:
    using Needs = engine::RectTransform;

    engine::Ref<engine::RectTransform> targetRect;

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("targetRect", targetRect);
    }

    void OnLateUpdate() override {
        auto& own = engine::RectTransform::Of(*object);
        if (!targetRect) return;
        const float apart = glm::distance(Transform().Position(), targetRect->Transform().Position());
        // Both distances must be below 0.01 to skip. A size that differs by 0.5 causes a full copy
        // even at the same position.
        if (apart < 0.01f && glm::distance(own.Size(), targetRect->Size()) < 0.01f) return;
        own.SetPivot(targetRect->Pivot());
        own.SetSize(targetRect->Size());
        Transform().SetLocalScale(targetRect->Transform().LocalScale());
        // Set last, so that no earlier change can shift the final position.
        Transform().SetPosition(targetRect->Transform().Position());
    }
};

static const engine::Registered<RectTransformMatcher> registeredRectTransformMatcher;
