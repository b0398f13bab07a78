#include "game/ui/effects/SlideIn.h"

#include "engine/tween/Tween.h"
#include "engine/ui/Motions.h"
#include "engine/ui/RectTransform.h"

static const engine::Registered<SlideIn> registeredSlideIn;

void SlideIn::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("from", from)("seconds", seconds);
}

void SlideIn::OnStart() {
    auto& rect = engine::RectTransform::Of(*object);
    const glm::vec2 place = rect.AnchoredPosition();
    rect.SetAnchoredPosition(place + from);
    engine::Tween::Start(this, engine::AnchorTo(rect, place, seconds).With(engine::Ease::OutBack));
}
