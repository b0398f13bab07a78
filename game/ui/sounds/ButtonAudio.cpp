#include "game/device/AudioManager.h"

/// Lets a layout or an animation play one of the buttons' sounds: `on.click="ButtonAudio.ButtonSound(Buy)"`.
class ButtonAudio : public engine::Component {
public:
    void ButtonSound(AudioManager::AudioTypeEnum preset) { AudioManager::PlayPresetSFX(preset); }

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f.Method("ButtonSound", this, &ButtonAudio::ButtonSound);
    }
};

static const engine::Registered<ButtonAudio> registeredButtonAudio;
