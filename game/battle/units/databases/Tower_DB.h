#pragma once

#include "game/battle/board/UnitTower.h"
#include "game/battle/units/databases/Database.h"

namespace TDCore {

/// The template of each card's tower.
class Tower_DB : public Database<Tower_DB, UnitTower> {
public:
    static constexpr const char *path = "DB/TowerDB", *list = "towerList";

    /// -1 when there is no such tower.
    static int GetStaticId(int prefabID);
    /// The tower of a card. None when no tower has it.
    static const UnitTower* GetByPlayerInfoStaticID(int cardId);

    static UnitTower* MakeTemplate(engine::Fields& f);
};

} // namespace TDCore
