#pragma once

#include "engine/ui/widgets/Toggle.h"
#include "game/ui/framework/ControlLooks.h"

/// The game's standard toggle. Like the game's buttons, it shrinks while it is pressed and plays a sound.
class NbToggle : public engine::Toggle {
public:
    std::string soundOn = "UI_ToggleOn", soundOff = "UI_ToggleOff";
    float clickDelay = 0; ///< Seconds after the toggle appears in which it ignores clicks.

    void OnPointerClick(engine::PointerEvent& event) override;
    void OnEnable() override;
    void Describe(engine::Fields& f) override;

protected:
    void ShowVisualState(VisualState state, bool atOnce) override;

private:
    ControlLooks looks;
    double appeared = 0;
};
