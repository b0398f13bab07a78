#include "game/ui/framework/NbToggle.h"

#include "game/ui/framework/NbButton.h"

static const engine::Registered<NbToggle> registered;

void NbToggle::Describe(engine::Fields& f) {
    Toggle::Describe(f);
    f("playAudioOnClick", playAudioOnClick)("audioOnToggleClick", audioOnToggleClick);
}

void NbToggle::OnPointerClick(engine::PointerEvent& event) {
    if (playAudioOnClick && IsInteractable()) AudioManager::PlayPresetSFX(audioOnToggleClick);
    Toggle::OnPointerClick(event);
}

void NbToggle::ShowMood(Mood mood, bool atOnce) {
    if (pressedScale == 1) pressedScale = NbButton::GetClickScale(*this);
    Toggle::ShowMood(mood, atOnce);
}
