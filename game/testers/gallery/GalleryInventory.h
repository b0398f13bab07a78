#pragma once

#include "engine/scene/Layout.h"
#include "game/cards/items/screens/InventoryUI.h"

/// A small inventory with a file of its own. A tap on a slot adds another copy of the item in that slot.
class GalleryInventory : public InventoryUI {
public:
    void CreateSlots() override;
    void ClearSlots() override;
    void OnItemTouched(InventorySlotUI& widget) override;

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    engine::TemplateName slotPrefab;
};
