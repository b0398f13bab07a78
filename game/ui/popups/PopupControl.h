#pragma once

#include "engine/core/Time.h"
#include "engine/scene/BoundEvent.h"
#include "engine/scene/Component.h"
#include "engine/ui/pointer/PointerHandlers.h"

namespace engine {
class Button;
}

/// For the veil of a window: a tap there presses the window's close button. Does nothing while a lesson guides the
/// player, because the lesson may point at something in the window.
class PopupControl : public engine::Component, public engine::ClickHandler {
public:
    engine::Ref<engine::Button> CloseButton;
    bool manualCloseOnly = false; ///< If on, taps on the veil are ignored.

    void OnEnable() override { opened = engine::Time::Real(); }
    void OnPointerClick(engine::PointerEvent& event) override;
    void Describe(engine::Fields& f) override;

private:
    double opened = 0;
};
