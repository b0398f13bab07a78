#pragma once

#include "engine/scene/Component.h"
#include "game/cards/items/InventoryItemData.h"

/// A list of items with its own file. The card collection doesn't use it.
class InventoryBase : public engine::Component {
public:
    using Items = std::vector<InventoryItemDynamicData>;

    std::string saveFileName;

    // Loading returns false and keeps the items if there is no readable file.
    virtual bool Load() { return Read(Form::Binary); }
    virtual bool LoadJSON() { return Read(Form::Json); }
    void Save() const { InventoryItemDynamicDataCatalog{container}.Write(saveFileName, Form::Binary); }
    void SaveJSON() const { InventoryItemDynamicDataCatalog{container}.Write(saveFileName, Form::Json); }

    void AddItem(int itemId, int amount);
    void RemoveItem(int itemId);
    bool Contains(int itemId) const;
    void SetItems(Items items) { container = std::move(items); }
    Items& GetSlotItems() { return container; }

    void Describe(engine::Fields& f) override;

private:
    using Form = InventoryItemDynamicDataCatalog::Form;
    bool Read(Form form);

    Items container;
};

class CommonInventory : public InventoryBase {};
