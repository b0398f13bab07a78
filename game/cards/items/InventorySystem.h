#pragma once

#include "engine/core/Json.h"
#include "game/cards/catalog/UpgradeInfoData.h"
#include "game/cards/items/InventoryBase.h"
#include "game/core/bundles/AssetManager.h"

/// Keeps an inventory and the database of its items. Fills the inventory with the default items if there is no readable
/// file, and saves it when the game loses the focus.
template <std::derived_from<InventoryBase> InventoryType, class Database>
class InventorySystem : public engine::Component {
public:
    engine::Ref<InventoryType> inventory;
    Database database;
    UpgradeInfoData upgradeInfo;
    InventoryBase::Items defaultItems;
    int MaxLevel = 0;

    void Initialize() {
        if (!inventory->Load()) inventory->SetItems(defaultItems);
        isInitialized = true;
    }
    void Save() { inventory->Save(); }
    void AddItem(int id, int amount) { inventory->AddItem(id, amount); }

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("inventory", inventory)("database", database)("defaultItems", defaultItems);
    }
    void OnCreate() override {
        if (const auto text = AssetManager::LoadInventoryUpgradeData()) engine::FromJson(*text, upgradeInfo);
        MaxLevel = std::max(MaxLevel, upgradeInfo.MaxLevel());
    }
    void OnAppFocus(bool focused) override {
        if (!focused && isInitialized) Save(); // before the file is loaded, this would replace it with an empty one
    }

private:
    bool isInitialized = false;
};
