#include "game/ui/menu/Floating.h"

#include "engine/ui/RectTransform.h"

#include <cmath>
#include <numbers>

static const engine::Registered<Floating> registered;

void Floating::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("height", height)("seconds", seconds);
}

void Floating::OnCreate() { restingHeight = engine::RectTransform::Of(*object).AnchoredPosition().y; }

void Floating::OnUpdate() {
    const double phase = std::fmod(engine::Time::Real(), seconds) / seconds * 2 * std::numbers::pi;
    auto& rect = engine::RectTransform::Of(*object);
    rect.SetAnchoredPosition({rect.AnchoredPosition().x, restingHeight + height * static_cast<float>(std::sin(phase))});
}
