#pragma once

#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/catalog/UpgradeInfoData.h"

#include <string>
#include <vector>

/// A row of every deck: how many cards of a type it takes.
struct InventoryInfo {
    std::string type;
    int rosterCount = 0;
    void Describe(engine::Fields& f);
};

/// The three catalogs that no collection can do without. They fit together, and each card stands where its id says.
struct CardCatalogs {
    std::vector<PlayerInfoStatic> cards;
    std::vector<InventoryInfo> rows;
    UpgradeInfoData upgrades;

    /// The published ones. Where one can't be read, has absurd numbers or would cost players what they have, the
    /// program's own copy takes its place. Throws when that is broken too.
    static CardCatalogs Read();
};
