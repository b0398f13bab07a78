#include "game/cards/catalog/UpgradeInfoData.h"

#include "engine/core/Fields.h"

#include <algorithm>

void InventoryItemUpgrade::Describe(engine::Fields& f) {
    f("rarity", rarity)("currency", currency)("required", required)("experience", experience);
}

void UpgradeInfoData::Describe(engine::Fields& f) { f("upgrade", upgrade); }

const InventoryItemUpgrade* UpgradeInfoData::Find(const std::string& rarity) const {
    const auto found = std::ranges::find(upgrade, rarity, &InventoryItemUpgrade::rarity);
    return found != upgrade.end() ? &*found : nullptr;
}

const InventoryItemUpgrade& UpgradeInfoData::Of(const std::string& rarity) const {
    if (const InventoryItemUpgrade* row = Find(rarity)) return *row;
    throw std::out_of_range("There are no upgrades for the rarity '" + rarity + "'");
}

int UpgradeInfoData::MaxLevel() const {
    int levels = maxOwnLevels;
    for (const InventoryItemUpgrade& row : upgrade) levels = std::max(levels, row.TopLevel() + 1);
    return levels;
}
