#pragma once

#include "engine/scene/Layout.h"
#include "game/cards/items/screens/InventoryUI.h"

/// A bag of a few items, which keeps its file: a tap on a slot adds one.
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
