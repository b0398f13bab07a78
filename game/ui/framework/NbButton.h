#pragma once

#include "engine/ui/widgets/Button.h"
#include "game/device/AudioManager.h"
#include "game/ui/framework/ControlLooks.h"

/// The game's standard button. It shrinks while it is pressed, small buttons more than large ones, and plays a sound
/// when it is clicked. In the menu, it ignores quick taps that began in the same place before it appeared.
class NbButton : public engine::Button {
public:
    /// The longest time between the two clicks of a double click.
    static constexpr double doubleClickSeconds = 0.5;

    bool playAudioOnClick = true;
    AudioManager::AudioTypeEnum buttonAudioOnClick = AudioManager::AudioTypeEnum::Basic;
    /// Seconds after the button appears in which it ignores clicks, since they were meant for what was there before.
    float clickDelay = 0;
    /// Whether a player who has been tapping quickly since before the end of `clickDelay` must pause before the button
    /// responds. Use this for buttons that cost something at once. Has no effect without `clickDelay`.
    bool waitsForPause = false;

    void OnPointerDown(engine::PointerEvent& event) override;
    void OnPointerClick(engine::PointerEvent& event) override;
    void OnSubmit() override;
    void OnEnable() override;
    void Describe(engine::Fields& f) override;

    /// Ignores clicks for `clickDelay` again. Call this when the button gets another meaning.
    void RestartClickDelay();

    /// Returns the scale of `control` while it is pressed, which depends on its size.
    static float GetClickScale(const engine::Control& control);

protected:
    void ShowVisualState(VisualState state, bool atOnce) override;

private:
    bool Clickable() const;
    void Answer() const;
    ControlLooks looks;
    double appeared = 0; ///< On the clock of `engine::Time::Real`.
    /// Whether the button was already disabled when the press began. Only then does a click play the error sound,
    /// because a purchase, for example, may disable the button during the press.
    bool refuses = false;
};
