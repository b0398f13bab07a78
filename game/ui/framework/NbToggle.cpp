#include "game/ui/framework/NbToggle.h"

#include "game/device/AudioManager.h"
#include "game/ui/framework/NbButton.h"

static const engine::Registered<NbToggle> registeredNbToggle;

void NbToggle::Describe(engine::Fields& f) {
    Toggle::Describe(f);
    f("soundOn", soundOn)("soundOff", soundOff);
}

void NbToggle::OnPointerClick(engine::PointerEvent& event) {
    const bool isHeard = IsInteractable(), turnsOn = group || !IsOn(); // of a group, the chosen one stays on
    const std::string sound = turnsOn ? soundOn : soundOff;
    Toggle::OnPointerClick(event); // first: it may be the switch of all sounds
    if (isHeard) AudioManager::PlaySFX(sound);
}

void NbToggle::ShowMood(Mood mood, bool atOnce) {
    if (pressedScale == 1) pressedScale = NbButton::GetClickScale(*this);
    Toggle::ShowMood(mood, atOnce);
}
