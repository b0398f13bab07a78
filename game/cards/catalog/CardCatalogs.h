#pragma once

#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/catalog/UpgradeInfoData.h"

#include <string>
#include <vector>

/// Describes a row of the deck: the type of its cards, and how many there are.
struct InventoryInfo {
    std::string type;
    int rosterCount = 0;
    void Describe(engine::Fields& f);
};

/// The three catalogs that the collection needs. They are consistent with each other, and each card's position is its
/// id.
struct CardCatalogs {
    std::vector<PlayerInfoStatic> cards;
    std::vector<InventoryInfo> rows;
    UpgradeInfoData upgrades;

    /// Reads the published catalogs. If one can't be read, contains absurd numbers or would take cards from players,
    /// the shipped one is used instead. Throws if that is broken as well.
    static CardCatalogs Read();
};
