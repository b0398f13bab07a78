#include "game/ui/framework/NbButton.h"

#include "engine/ui/RectTransform.h"
#include "game/ui/framework/ExtensionMethods.h"
#include "game/ui/framework/NbModal.h"

static const engine::Registered<NbButton> registeredNbButton;

void NbButton::Describe(engine::Fields& f) {
    Button::Describe(f);
    f("playAudioOnClick", playAudioOnClick)("buttonAudioOnClick", buttonAudioOnClick)("clickDelay", clickDelay);
    looks.Describe(f, "isMultiImageButton");
}

void NbButton::OnEnable() {
    Button::OnEnable();
    RestartClickDelay();
}

void NbButton::RestartClickDelay() { appeared = engine::Time::Real(); }

bool NbButton::Clickable() const {
    // A button that was covered by a window appears again when that window closes.
    const double since = std::max(appeared, NbModal::LastUncoverTime());
    return IsInteractable() && engine::Time::Real() >= std::max(since + clickDelay, quietUntil);
}

void NbButton::Answer() const {
    if (playAudioOnClick) AudioManager::PlayPresetSFX(buttonAudioOnClick);
}

void NbButton::OnPointerDown(engine::PointerEvent& event) {
    refuses = !IsInteractable();
    Button::OnPointerDown(event);
}

void NbButton::OnPointerClick(engine::PointerEvent& event) {
    if (refuses && !IsInteractable()) AudioManager::PlaySFX("UI_Error"); // even a disabled button responds
    if (!Clickable()) {
        constexpr double pause = 0.4;
        if (IsInteractable()) quietUntil = engine::Time::Real() + pause;
        return;
    }
    Answer(); // first, because the click may destroy this button
    Button::OnPointerClick(event);
}

void NbButton::OnSubmit() {
    if (!Clickable()) return;
    Answer();
    Button::OnSubmit();
}

void NbButton::ShowVisualState(VisualState state, bool atOnce) {
    if (state != VisualState::Disabled) refuses = false;
    looks.Show(*this, state, atOnce);
    Button::ShowVisualState(state, atOnce);
}

float NbButton::GetClickScale(const engine::Control& control) {
    const glm::vec2 size = engine::RectTransform::Of(*control.object).Size();
    return ExtensionMethods::Map(std::max(size.x, size.y), 50, 150, 0.8f, 0.95f);
}
