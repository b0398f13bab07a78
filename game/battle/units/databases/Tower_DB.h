#pragma once

#include "game/battle/board/UnitTower.h"
#include "game/battle/units/databases/Database.h"

#include <array>

namespace TDCore {

/// The template of each card's tower.
class Tower_DB : public Database<Tower_DB, UnitTower> {
public:
    static constexpr const char *path = "DB/TowerDB", *list = "towerList";

    /// Returns -1 if there is no such tower.
    static int GetStaticId(int prefabID);
    /// Returns the template of a card's tower, or nullptr if no tower has this card.
    static const UnitTower* GetByPlayerInfoStaticID(int cardId);

    /// The ids of the perks that a kind of tower gets with each upgrade in a match, and with each level of its card.
    struct Perks {
        std::array<std::vector<int>, 5> upgrades;
        std::array<std::vector<int>, 15> cardLevels;
    };
    /// Throws if there is no such tower.
    static const Perks& PerksOf(int prefabID);

    static UnitTower* MakeTemplate(engine::Fields& f);
};

} // namespace TDCore
