#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/pointer/PointerHandlers.h"

/// Opens the links in the label on this object.
class TMProLinkHandler : public engine::Component, public engine::ClickHandler {
public:
    void OnPointerClick(engine::PointerEvent& event) override;
};
