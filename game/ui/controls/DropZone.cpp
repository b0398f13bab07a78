/*
 * Passes the zone's object to a dropped `Draggable`, which then moves itself in; anything else
 * that is dropped is ignored.
 */
#include "game/ui/controls/DropZone.h"

#include "game/ui/controls/Draggable.h"

static const engine::Registered<DropZone> registeredDropZone;
static const engine::Registered<DropZoneCell> registeredDropZoneCell;

void DropZone::OnDrop(engine::PointerEvent& event) {
    if (auto* item = event.dragged ? event.dragged->GetComponent<Draggable>() : nullptr) item->DroppedInZone(*object);
}
