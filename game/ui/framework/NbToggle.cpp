#include "game/ui/framework/NbToggle.h"

#include "game/device/AudioManager.h"

static const engine::Registered<NbToggle> registeredNbToggle;

void NbToggle::Describe(engine::Fields& f) {
    Toggle::Describe(f);
    f("soundOn", soundOn)("soundOff", soundOff)("clickDelay", clickDelay);
    looks.Describe(f, "isMultiImageToggle");
}

void NbToggle::OnEnable() {
    Toggle::OnEnable();
    appeared = engine::Time::Real();
}

void NbToggle::OnPointerClick(engine::PointerEvent& event) {
    if (engine::Time::Real() - appeared < clickDelay) return;
    const bool isHeard = IsInteractable(), turnsOn = group || !IsOn(); // a selected toggle of a group usually stays on
    const std::string sound = turnsOn ? soundOn : soundOff;
    Toggle::OnPointerClick(event); // first, because this toggle may control all sounds
    if (isHeard) AudioManager::PlaySFX(sound);
}

void NbToggle::ShowVisualState(VisualState state, bool atOnce) {
    looks.Show(*this, state, atOnce);
    Toggle::ShowVisualState(state, atOnce);
}
