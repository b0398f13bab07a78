#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/pointer/PointerHandlers.h"

/// Gives the button on this object the focus while the pointer is over it.
class ButtonClickClearSelection : public engine::Component, public engine::HoverHandler {
public:
    void OnPointerEnter(engine::PointerEvent& event) override;
    void OnPointerExit(engine::PointerEvent& event) override;
};
