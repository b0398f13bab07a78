#pragma once

#include "engine/ui/RectTransform.h"
#include "engine/ui/pointer/PointerHandlers.h"

namespace engine {

/// Moves a content that is larger than its window. The content follows the finger, coasts on, and springs back from its
/// ends. The viewport is the own rectangle unless the layout names another; it wants a `RectMask`.
class ScrollView : public Component, public DragHandler, public WheelHandler, public PressHandler {
public:
    using Needs = RectTransform;

    enum class Edge {
        Elastic, ///< Can be pulled over the end, and springs back.
        Hard,    ///< Stops there.
        None     ///< Moves on without end.
    };

    Ref<RectTransform> content, viewport;
    bool horizontal = false, vertical = true;
    Edge edge = Edge::Elastic;
    float elasticity = 0.1f; ///< Seconds that springing back takes, roughly.
    bool inertia = true;
    float deceleration = 0.135f; ///< Share of the speed that is left after a second.
    float wheelStep = 160;       ///< Units a notch.

    /// After every movement, with the normalized position.
    Event<glm::vec2> onScrolled;

    glm::vec2 Velocity() const { return velocity; } ///< Units a second.
    void SetVelocity(glm::vec2 value) { velocity = value; }
    /// 0 shows the left or lower end, 1 the right or upper one.
    glm::vec2 NormalizedPosition() const;
    void SetNormalizedPosition(int axis, float value);
    /// How far the content can move on each axis.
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
    /// Puts the content there, on the axes on which it moves.
    void SetContentPosition(glm::vec2 anchoredPosition);
    bool Moves(int axis) const { return axis == 0 ? horizontal : vertical; }
    /// The content in the viewport's coordinates.
    Rect ContentRect() const;
    /// How the content must move to cover the viewport again, when it is moved by this much first.
    glm::vec2 Overshoot(glm::vec2 moved) const;
    float UnitsPerPixel() const;
    void Coast(float seconds);

    glm::vec2 velocity{0};
    glm::vec2 dragStart{0}, dragged{0}, lastPosition{0};
    bool isDragging = false;
    glm::vec2 toldPosition{-1};
};

} // namespace engine
