/*
 * Computes a looping tap or drag from a single clock, `seconds`, so a pose doesn't depend on the
 * one before. `PointAt` and `Drag` store the targets and restart the clock; `OnLateUpdate` then
 * advances it by unscaled time and poses the hand. Targets are located anew each time, so the hand
 * follows them while they move.
 */
#include "game/ui/coach/PointingHand.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

#include <cmath>

static const engine::Registered<PointingHand> registeredPointingHand;

void PointingHand::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("tip", tip)("group", group)("finger", finger)("ring", ring);
}

void PointingHand::PointAt(const ScreenTarget& target) { Begin(target, {}); }
void PointingHand::Drag(const ScreenTarget& start, const ScreenTarget& end) { Begin(start, end); }

void PointingHand::Begin(const ScreenTarget& start, std::optional<ScreenTarget> end) {
    from = start;
    to = std::move(end);
    // `OnEnable` also resets the clock, but it doesn't run if the hand is already active.
    seconds = 0;
    object->SetActive(true);
}

void PointingHand::OnEnable() {
    seconds = 0;
    group->alpha = 0;
}

void PointingHand::OnLateUpdate() {
    seconds += engine::Time::UnscaledDelta();
    Pose();
}

std::optional<std::pair<glm::vec2, glm::vec2>> PointingHand::Places() const {
    const engine::RectTransform& space = *tip->Parent();
    // Without `from`, an empty rectangle at the origin stands for the parent's middle. Without
    // `to`, the gesture ends where it starts.
    const std::optional<engine::Rect> start = from ? from->In(space) : engine::Rect(), end = to ? to->In(space) : start;
    if (!start || !end) return {};
    const glm::vec2 middle = space.LocalRect().Center();
    // `In` measures from the middle of `space`, but `LocalToScreen` takes local coordinates, so
    // the middle is added back.
    return std::pair(space.LocalToScreen(start->Center() + middle), space.LocalToScreen(end->Center() + middle));
}

void PointingHand::Pose() {
    const engine::RectTransform& space = *tip->Parent();
    const std::optional<engine::Rect> start = from ? from->In(space) : engine::Rect(), end = to ? to->In(space) : start;
    if (!start || !end) {
        group->alpha = 0;
        return;
    }
    // A single gesture: the finger comes down, moves if this is a drag, and lifts.
    constexpr float downAt = 0.35f;
    // A tap lifts at 0.5 seconds and repeats after 1.05; a drag lifts at 1.45 and repeats after 2.
    const float upAt = downAt + (to ? 1.1f : 0.15f), length = upAt + 0.55f, now = std::fmod(seconds, length);
    const auto passed = [now](float begin, float finish) { return glm::smoothstep(begin, finish, now); };
    const float pressed = passed(0.1f, downAt) - passed(upAt, upAt + 0.3f);
    // A drag travels between 0.5 and 1.35 seconds, entirely while the finger is down.
    const float travelled = to ? passed(downAt + 0.15f, upAt - 0.1f) : 0;
    tip->SetAnchoredPosition(glm::mix(start->Center(), end->Center(), travelled));
    // A drag fades out before each repeat, which hides the jump back to the start. A tap uses the
    // total time instead, so it fades in once and stays visible.
    group->alpha = to ? passed(0, 0.15f) - passed(length - 0.25f, length) : glm::smoothstep(0.0f, 0.15f, seconds);

    // At the bottom edge of the screen, there is no room for the wrist, so the hand comes from above.
    const engine::Canvas* canvas = engine::Canvas::Of(*object);
    // Takes the lower end of a drag, so that the hand doesn't flip on the way.
    const float lowest = space.LocalToScreen(glm::min(start->Center(), end->Center()) + space.LocalRect().Center()).y;
    const bool fromAbove = canvas != nullptr && lowest < finger->Height() * canvas->ScaleFactor();
    tip->Transform().SetLocalScale({1, fromAbove ? -1 : 1, 1});
    finger->SetAnchoredPosition(glm::vec2(26, -44) * (1 - pressed));
    finger->Transform().SetLocalScale(1 - 0.12f * pressed);

    const float spread = std::clamp((now - downAt) / 0.5f, 0.0f, 1.0f);
    ring->Transform().SetLocalScale(0.3f + 0.7f * spread);
    // Before the finger lands, `spread` is 0 and would give full opacity, so the ring is hidden
    // explicitly.
    ring->color.a = spread > 0 ? 1 - spread : 0;
}
