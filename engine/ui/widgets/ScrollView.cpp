/*
 * Moves the content behind a viewport by drags, the wheel and its own momentum. The handlers and
 * `Coast` work out a movement, let `Overshoot` tell how far it goes past the ends, and apply the
 * result with `SetContentPosition`. While a drag lasts, `OnLateUpdate` measures the velocity, and
 * afterwards `Coast` uses it up. `onScrolled` is raised at the end of that update, so several
 * changes in a frame are reported once.
 */
#include "engine/ui/widgets/ScrollView.h"

#include <algorithm>
#include <cmath>

namespace engine {

static const Registered<ScrollView> registeredScrollView;

void ScrollView::Describe(Fields& f) {
    Component::Describe(f);
    f("content", content)("viewport", viewport)("horizontal", horizontal)("vertical", vertical)("edge", edge);
    f("elasticity", elasticity)("inertia", inertia)("deceleration", deceleration)("wheelStep", wheelStep);
}

RectTransform& ScrollView::Viewport() const { return viewport ? *viewport : RectTransform::Of(*object); }

Rect ScrollView::ContentRect() const {
    if (!content) return {};
    // The two rectangles differ only by a shift and the content's scale, so two corners are enough.
    const auto corners = content->WorldCorners();
    const RectTransform& view = Viewport();
    return {view.ScreenToLocal(glm::vec2(corners[0])), view.ScreenToLocal(glm::vec2(corners[2]))};
}

// Returns the shift that would bring the content back to its limits after it has moved by `moved`.
// It is 0 on axes that are within them, and nothing is moved here.
glm::vec2 ScrollView::Overshoot(glm::vec2 moved) const {
    if (!content || edge == Edge::None) return {0, 0};
    Rect inner = ContentRect();
    inner = {inner.min + moved, inner.max + moved};
    const Rect view = Viewport().LocalRect();
    // Content that is smaller than the viewport stays at the upper left.
    inner.max.x = std::max(inner.max.x, inner.min.x + view.Size().x);
    inner.min.y = std::min(inner.min.y, inner.max.y - view.Size().y);
    glm::vec2 back(0);
    for (int axis = 0; axis < 2; ++axis) {
        if (!Moves(axis)) continue;
        // The content now counts as at least as long as the viewport, so it can't leave a gap at
        // both ends.
        if (inner.min[axis] > view.min[axis]) back[axis] = view.min[axis] - inner.min[axis];
        else if (inner.max[axis] < view.max[axis]) back[axis] = view.max[axis] - inner.max[axis];
        // Rounding in the conversion between spaces would otherwise keep the spring in `Coast`
        // awake.
        if (std::abs(back[axis]) < 0.01f) back[axis] = 0;
    }
    return back;
}

glm::vec2 ScrollView::ScrollableLength() const {
    return content ? glm::max(ContentRect().Size() - Viewport().Size(), glm::vec2(0)) : glm::vec2(0);
}

glm::vec2 ScrollView::NormalizedPosition() const {
    const glm::vec2 length = ScrollableLength();
    const glm::vec2 hidden = Viewport().LocalRect().min - ContentRect().min;
    // 0 is the left or bottom end, 1 the right or top. If there is nothing to scroll, the result
    // is the upper left, where small content stays.
    return {length.x > 0 ? hidden.x / length.x : 0, length.y > 0 ? hidden.y / length.y : 1};
}

void ScrollView::SetNormalizedPosition(int axis, float value) {
    if (!content) return;
    const float hidden = Viewport().LocalRect().min[axis] - ContentRect().min[axis];
    glm::vec2 position = content->AnchoredPosition();
    // With 30 of 100 units hidden below and a value of 1, the content moves down by 70, so that
    // all 100 are below and its top is visible.
    position[axis] += hidden - ScrollableLength()[axis] * value;
    velocity[axis] = 0;
    SetContentPosition(position);
}

void ScrollView::SetContentPosition(glm::vec2 anchoredPosition) {
    if (!content) return;
    glm::vec2 position = content->AnchoredPosition();
    for (int axis = 0; axis < 2; ++axis)
        if (Moves(axis)) position[axis] = anchoredPosition[axis];
    content->SetAnchoredPosition(position);
}

float ScrollView::UnitsPerPixel() const {
    // At a world scale of 2, one pixel is half a unit. A scale of 0 would divide by zero, so drags
    // then move nothing.
    const float scale = Viewport().Transform().WorldScale().x;
    return scale > 0 ? 1 / scale : 0;
}

// ---------------------------------------------------------------- pointers

void ScrollView::OnPointerDown(PointerEvent&) { velocity = {0, 0}; }

void ScrollView::OnBeginDrag(PointerEvent&) {
    if (!content) return;
    isDragging = true;
    velocity = dragged = {0, 0};
    dragStart = lastPosition = content->AnchoredPosition();
}

void ScrollView::OnDrag(PointerEvent& event) {
    if (!isDragging || !content) return;
    // The whole path of the finger is summed up, apart from where the content really is. After a
    // pull beyond the end, the content is thus back in step with the finger once it returns.
    dragged += event.delta * UnitsPerPixel();
    const glm::vec2 wanted = dragStart + dragged;
    const glm::vec2 back = Overshoot(wanted - content->AnchoredPosition());
    // This is the position at the limit. A hard edge stops here, and an elastic one adds part of
    // the excess again below.
    glm::vec2 position = wanted + back;
    if (edge == Edge::Elastic) { // the further the content is pulled beyond its end, the less it follows
        const glm::vec2 view = Viewport().Size();
        for (int axis = 0; axis < 2; ++axis) {
            const float over = std::abs(back[axis]);
            // In a viewport of 400, a pull of 100 beyond the end moves the content by about 48.
            // However far the pull, it stays below the viewport's length.
            if (over > 0 && view[axis] > 0)
                position[axis] -= std::copysign((1 - 1 / (over * 0.55f / view[axis] + 1)) * view[axis], back[axis]);
        }
    }
    SetContentPosition(position);
}

void ScrollView::OnEndDrag(PointerEvent&) { isDragging = false; }

void ScrollView::OnWheel(PointerEvent& event) {
    if (!content) return;
    glm::vec2 moved = glm::vec2(event.wheel.x, -event.wheel.y) * wheelStep;
    // A view that only scrolls sideways also follows an ordinary wheel.
    if (horizontal && !vertical && event.wheel.x == 0) moved = {event.wheel.y * wheelStep, 0};
    velocity = {0, 0};
    // The correction is added in full, so the wheel stops at the ends even if the edge is elastic.
    SetContentPosition(content->AnchoredPosition() + moved + Overshoot(moved));
}

// ---------------------------------------------------------------- every frame

void ScrollView::Coast(float seconds) {
    const glm::vec2 back = Overshoot({0, 0});
    glm::vec2 position = content->AnchoredPosition();
    for (int axis = 0; axis < 2; ++axis) {
        if (!Moves(axis)) continue;
        float& speed = velocity[axis];
        if (back[axis] != 0 && edge == Edge::Elastic) {
            // A spring that comes to rest without oscillating, solved for any frame length.
            const float pull = 2 / std::max(elasticity, 0.01f), away = -back[axis];
            // `away` is the distance from the limit. At 100 with no speed and an elasticity of
            // 0.1, `pull` is 20, and after 0.05 seconds `now` is (100 + 2000 * 0.05) * 0.368, or
            // about 74.
            const float slope = speed + pull * away, fade = std::exp(-pull * seconds);
            const float now = (away + slope * seconds) * fade;
            speed = (slope - pull * (away + slope * seconds)) * fade;
            position[axis] += now - away;
            // The spring only approaches its end, so the last half unit is skipped to let the
            // content come to rest.
            if (std::abs(now) < 0.5f && std::abs(speed) < 10) position[axis] -= now, speed = 0;
        } else {
            // `deceleration` is the part of the speed that is left after a second. As a power of
            // the time, it gives the same result for two short frames as for one long one.
            speed = inertia ? speed * std::pow(deceleration, seconds) : 0;
            if (std::abs(speed) < 1) speed = 0;
            position[axis] += speed * seconds;
        }
    }
    if (position == content->AnchoredPosition()) return;
    // Only a hard edge stops the content here. With an elastic one it may run past the end, and
    // the spring takes over in the next frame.
    if (edge == Edge::Hard) {
        const glm::vec2 over = Overshoot(position - content->AnchoredPosition());
        position += over;
        if (over.x != 0) velocity.x = 0;
        if (over.y != 0) velocity.y = 0;
    }
    SetContentPosition(position);
}

void ScrollView::OnLateUpdate() {
    if (!content) return;
    const float seconds = Time::UnscaledDelta();
    if (isDragging && seconds > 0) {
        const glm::vec2 now = content->AnchoredPosition();
        // The velocity is smoothed: at 60 frames per second, a sixth of it comes from the newest
        // movement. If the finger rests before it lifts, the velocity fades, and the content
        // hardly coasts.
        velocity = glm::mix(velocity, (now - lastPosition) / seconds, std::min(1.0f, 10 * seconds));
        lastPosition = now;
    } else if (!isDragging && seconds > 0) {
        Coast(seconds);
    }
    const glm::vec2 position = NormalizedPosition();
    if (position == toldPosition) return;
    toldPosition = position;
    onScrolled(position);
}

void ScrollView::OnDisable() {
    // If the drag goes on after the view is enabled again, `OnDrag` ignores it until a new one
    // begins.
    isDragging = false;
    velocity = {0, 0};
}

} // namespace engine
