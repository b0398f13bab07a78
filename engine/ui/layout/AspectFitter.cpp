/*
 * Sets an object's width, height or both from a ratio when `LayoutQueue` calls `ArrangeSelf`,
 * first for axis 0 and then for axis 1. The modes that depend on the parent set both axes in the
 * second call.
 */
#include "engine/ui/layout/AspectFitter.h"

#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutQueue.h"

#include <algorithm>

namespace engine {

static const Registered<AspectFitter> registeredAspectFitter;

void AspectFitter::Describe(Fields& f) {
    Component::Describe(f);
    f("mode", mode)("ratio", ratio);
}

void AspectFitter::OnEnable() { LayoutQueue::WantedSizeChanged(*object); }

void AspectFitter::ArrangeSelf(int axis) {
    RectTransform& rect = RectTransform::Of(*object);
    // Written this way, the test also rejects NaN, and the divisions below never get a zero.
    if (!(ratio > 0)) return;
    if (mode == Mode::WidthFollows && axis == 0) return rect.SetSize(0, rect.Height() * ratio);
    if (mode == Mode::HeightFollows && axis == 1) return rect.SetSize(1, rect.Width() / ratio);
    const RectTransform* parent = rect.Parent();
    if (parent == nullptr || axis == 0 || mode == Mode::WidthFollows || mode == Mode::HeightFollows) return;
    const glm::vec2 room = parent->Size(); // the parent's height is final by now
    const float byWidth = room.x, byHeight = room.y * ratio;
    // In a parent of 400 by 300 with ratio 2, the candidates are 400 and 600: fitting gives 400 by
    // 200, covering 600 by 300.
    const float width = mode == Mode::FitInParent ? std::min(byWidth, byHeight) : std::max(byWidth, byHeight);
    rect.SetSize({width, width / ratio});
}

} // namespace engine
