/*
 * Slides the element once, in OnStart, to the place that it has in the layout.
 */
#include "game/ui/effects/SlideIn.h"

#include "engine/tween/Tween.h"
#include "engine/ui/RectTransform.h"
#include "game/ui/tweens/Entrance.h"

static const engine::Registered<SlideIn> registeredSlideIn;

void SlideIn::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("from", from)("seconds", seconds);
}

void SlideIn::OnStart() {
    // The current position is the goal, so it must be read before the tween moves the element.
    auto& rect = engine::RectTransform::Of(*object);
    engine::Tween::Start(this,
                         Entrance::Slide(rect, from, rect.AnchoredPosition(), seconds).With(engine::Ease::OutBack));
}
