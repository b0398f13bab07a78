/*
 * Shows a stored inventory as tiles and lets a tap raise an item's amount, which is saved at once.
 */
#include "game/testers/gallery/GalleryInventory.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

static const engine::Registered<GalleryInventory> registeredGalleryInventory;

void GalleryInventory::Describe(engine::Fields& f) {
    InventoryUI::Describe(f);
    f("slotPrefab", slotPrefab);
}

void GalleryInventory::OnStart() {
    // The debug items are filled in only if loading fails, so amounts from earlier taps are kept.
    if (!inventory.Load()) inventory.DebugFill();
    RefreshSlots();
}

// The loop relies on `Destroy` detaching the child at once. If it were deferred, the loop wouldn't
// end.
void GalleryInventory::ClearSlots() {
    while (!object->Children().empty()) engine::Destroy(object->Child(0));
}

void GalleryInventory::CreateSlots() {
    for (const InventorySlot& slot : inventory.container.slots) {
        // Empty slots get no tile, so a tile's position can differ from its slot's.
        if (!slot.itemObject) continue;
        engine::SceneObject& tile = *engine::Instantiate(*slotPrefab, object);
        tile.name = slot.itemObject->name;
        tile.Find("Icon")->GetComponent<engine::Image>()->SetPicture(slot.itemObject->uiImage);
        tile.GetComponentInChildren<engine::Label>()->SetText(std::to_string(slot.data.amount));
        auto* widget = tile.GetComponent<InventorySlotUI>();
        widget->SetItem(slot.data);
        AddEvent(tile, EventKind::PointerClick, [this, widget] { OnItemTouched(*widget); });
    }
}

void GalleryInventory::OnItemTouched(InventorySlotUI& widget) {
    if (widget.IsEmptySlot()) return;
    inventory.AddItem(widget.slot->id, 1);
    inventory.Save();
    RefreshSlots();
}
