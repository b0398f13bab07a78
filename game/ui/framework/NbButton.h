#pragma once

#include "engine/ui/widgets/Button.h"
#include "game/device/AudioManager.h"
#include "game/ui/framework/ControlLooks.h"

/// Every button of the game: it gives way under the finger, a small one more than a large one, and answers with a
/// sound.
class NbButton : public engine::Button {
public:
    bool playAudioOnClick = true;
    AudioManager::AudioTypeEnum buttonAudioOnClick = AudioManager::AudioTypeEnum::Basic;
    float clickDelay =
        0; ///< Seconds after it appears in which it ignores clicks that were meant for what was there before.

    void OnPointerDown(engine::PointerEvent& event) override;
    void OnPointerClick(engine::PointerEvent& event) override;
    void OnSubmit() override;
    void OnEnable() override;
    void Describe(engine::Fields& f) override;

    /// How far a control of this size shrinks while it is held.
    static float GetClickScale(const engine::Control& control);

protected:
    void ShowVisualState(VisualState state, bool atOnce) override;

private:
    bool Clickable() const;
    void Answer() const;
    ControlLooks looks;
    double appeared = 0;
    bool refuses = false; ///< Dead since the finger came down. A press that buys may leave too little for the next one.
};
