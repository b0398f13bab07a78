#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/pointer/PointerHandlers.h"

/// Accepts a `Draggable` that is dropped on it.
class DropZone : public engine::Component, public engine::DropHandler {
public:
    void OnDrop(engine::PointerEvent& event) override;
};

/// Marks a cell of a drop zone.
class DropZoneCell : public engine::Component {};
