#include "engine/ui/widgets/Slider.h"

#include <algorithm>
#include <cmath>

namespace engine {

static const Registered<Slider> registeredSlider;

void Slider::Describe(Fields& f) {
    Control::Describe(f);
    f("min", min)("max", max)("value", value)("wholeNumbers", wholeNumbers)("fill", fill)("knob", knob);
    f("narrowest", narrowest);
}

void Slider::OnCreate() {
    Control::OnCreate();
    SetValueSilently(value);
    ShowValue();
}

void Slider::OnFieldsChanged() {
    Control::OnFieldsChanged();
    if (IsActive()) ShowValue();
}

float Slider::Share() const { return max > min ? std::clamp((value - min) / (max - min), 0.0f, 1.0f) : 0; }

void Slider::SetRange(float newMin, float newMax) {
    min = newMin;
    max = newMax;
    SetValueSilently(value);
    ShowValue();
}

void Slider::SetValueSilently(float newValue) {
    if (wholeNumbers) newValue = std::round(newValue);
    newValue = std::clamp(newValue, min, std::max(min, max));
    if (newValue == value) return;
    value = newValue;
    ShowValue();
}

void Slider::SetValue(float newValue) {
    const float before = value;
    SetValueSilently(newValue);
    if (value != before) onChanged(value);
}

void Slider::ShowValue() {
    const float share = Share();
    if (fill) {
        // A narrower fill would squeeze round ends.
        const RectTransform* track = fill->Parent();
        const float room = track != nullptr ? track->Width() : 0;
        const float least = track != nullptr ? std::min(narrowest < 0 ? track->Height() : narrowest, room) : 0;
        fill->Owner().SetActive(share > 0);
        fill->SetAnchors({0, 0}, {0, 1});
        fill->SetOffsets({0, 0}, {std::max(room * share, least), 0});
    }
    if (!knob) return;
    const glm::vec2 size = knob->Size();
    knob->SetAnchors({share, 0.5f}, {share, 0.5f});
    knob->SetSizeDelta(size);
    knob->SetAnchoredPosition({0, 0});
}

void Slider::Follow(const PointerEvent& event) {
    if (!IsInteractable()) return;
    const RectTransform* track = knob ? knob->Parent() : fill ? fill->Parent() : &RectTransform::Of(*object);
    const engine::Rect room = track->LocalRect();
    if (!(room.Size().x > 0)) return;
    SetValue(min + (max - min) * (track->ScreenToLocal(event.position).x - room.min.x) / room.Size().x);
}

void Slider::OnPointerDown(PointerEvent& event) {
    Control::OnPointerDown(event);
    Follow(event);
}
void Slider::OnDrag(PointerEvent& event) { Follow(event); }

} // namespace engine
