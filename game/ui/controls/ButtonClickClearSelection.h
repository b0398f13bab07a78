#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/pointer/PointerHandlers.h"

/// The button on its object has the focus while the pointer is over it, and no longer.
class ButtonClickClearSelection : public engine::Component, public engine::HoverHandler {
public:
    void OnPointerEnter(engine::PointerEvent& event) override;
    void OnPointerExit(engine::PointerEvent& event) override;
};
