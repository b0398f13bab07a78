#pragma once

#include "engine/ui/RectTransform.h"
#include "engine/ui/pointer/PointerHandlers.h"

namespace engine {

/// Scrolls content that is larger than the view. The content follows the finger, keeps moving after its release, and
/// springs back from its ends. A `RectMask` on the viewport hides the rest of the content. If the layout doesn't set
/// `viewport`, the view's own rectangle is used.
class ScrollView : public Component, public DragHandler, public WheelHandler, public PressHandler {
public:
    using Needs = RectTransform;

    enum class Edge {
        Elastic, ///< Can be pulled beyond the end, and springs back.
        Hard,    ///< Stops at the end.
        None     ///< Scrolls without limits.
    };

    Ref<RectTransform> content, viewport;
    bool horizontal = false, vertical = true;
    Edge edge = Edge::Elastic;
    float elasticity = 0.1f; ///< The higher, the more slowly the content springs back.
    bool inertia = true;
    float deceleration = 0.135f; ///< Share of the speed that is left after one second.
    float wheelStep = 160;       ///< In units per notch.

    /// Raised in each frame in which the normalized position has changed.
    Event<glm::vec2> onScrolled;

    glm::vec2 Velocity() const { return velocity; } ///< In units per second.
    void SetVelocity(glm::vec2 value) { velocity = value; }
    /// 0 shows the left or lower end, 1 the right or upper one.
    glm::vec2 NormalizedPosition() const;
    void SetNormalizedPosition(int axis, float value);
    /// Returns how much longer than the viewport the content is on each axis.
    glm::vec2 ScrollableLength() const;
    bool IsDragging() const { return isDragging; }
    RectTransform& Viewport() const;

    void OnPointerDown(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnWheel(PointerEvent& event) override;

    void OnLateUpdate() override;
    void OnDisable() override;
    void Describe(Fields& f) override;

private:
    /// Moves the content, but only on the axes that scroll.
    void SetContentPosition(glm::vec2 anchoredPosition);
    bool Moves(int axis) const { return axis == 0 ? horizontal : vertical; }
    /// Returns the content's rectangle in the viewport's coordinates.
    Rect ContentRect() const;
    /// Returns how far the content must move back to cover the viewport again, if it first moves by `moved`.
    glm::vec2 Overshoot(glm::vec2 moved) const;
    float UnitsPerPixel() const;
    void Coast(float seconds);

    glm::vec2 velocity{0};
    glm::vec2 dragStart{0}, dragged{0}, lastPosition{0};
    bool isDragging = false;
    glm::vec2 toldPosition{-1};
};

} // namespace engine
