#include "game/device/AudioManager.h"

/// Lets a layout or an animation play any effect: `on.click="CallCustomAudio.CallAudioByString(UI_Reward)"`.
class CallCustomAudio : public engine::Component {
public:
    void CallAudioByString(const std::string& name) { AudioManager::PlaySFX(name); }

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f.Method("CallAudioByString", this, &CallCustomAudio::CallAudioByString);
    }
};

static const engine::Registered<CallCustomAudio> registeredCallCustomAudio;
