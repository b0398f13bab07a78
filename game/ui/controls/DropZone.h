#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/pointer/PointerHandlers.h"

/// Takes in a `Draggable` that is let go over it.
class DropZone : public engine::Component, public engine::DropHandler {
public:
    void OnDrop(engine::PointerEvent& event) override;
};

/// Marks a cell of a zone, for the screen that looks for them.
class DropZoneCell : public engine::Component {};
