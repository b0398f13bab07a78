#pragma once

#include "engine/ui/widgets/Toggle.h"
#include "game/ui/framework/ControlLooks.h"

/// The game's toggle: like its buttons, it gives way under the finger and answers with a sound.
class NbToggle : public engine::Toggle {
public:
    std::string soundOn = "UI_ToggleOn", soundOff = "UI_ToggleOff";
    float clickDelay = 0; ///< Seconds after it appears in which it ignores clicks.

    void OnPointerClick(engine::PointerEvent& event) override;
    void OnEnable() override;
    void Describe(engine::Fields& f) override;

protected:
    void ShowVisualState(VisualState state, bool atOnce) override;

private:
    ControlLooks looks;
    double appeared = 0;
};
