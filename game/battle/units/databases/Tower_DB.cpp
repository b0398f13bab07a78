/*
 * Builds tower templates and finds them by card. While a record is read, its lists of perk ids go
 * into a separate map with the tower's prefab id as key, so the map is filled only once the
 * database has been loaded.
 */
#include "game/battle/units/databases/Tower_DB.h"

#include <map>

namespace TDCore {

// Kept outside the templates, so that towers don't copy them.
static std::map<int, Tower_DB::Perks> perksOfTowers;

const Tower_DB::Perks& Tower_DB::PerksOf(int prefabID) {
    // Called for its side effect: the first call loads the database and so fills the map. Without
    // it, at() could throw for a tower that exists.
    GetList();
    return perksOfTowers.at(prefabID);
}

static void DescribeLevels(engine::Fields& f, std::string_view name, std::span<std::vector<int>> levels) {
    // Keys count from 1, so index 0 of the upgrades is read from "dmgPerkIdsLevel1".
    for (std::size_t i = 0; i < levels.size(); ++i) f(fmt::format("{}{}", name, i + 1).c_str(), levels[i]);
}

int Tower_DB::GetStaticId(int prefabID) {
    const UnitTower* tower = GetPrefab(prefabID);
    return tower != nullptr ? tower->PlayerInfoStaticId : -1;
}

const UnitTower* Tower_DB::GetByPlayerInfoStaticID(int cardId) {
    for (const UnitTower* tower : GetList())
        if (tower->PlayerInfoStaticId == cardId) return tower;
    return nullptr;
}

UnitTower* Tower_DB::MakeTemplate(engine::Fields& f) {
    std::string look = "battle/Tower";
    f("look", look);
    UnitTower* tower = MakeTemplateOf<UnitTower>(f, look);
    tower->object->name = tower->unitName;
    tower->ShowIcon();
    AttachAllDescribed(*tower->object, f, "onHitBehavioursSource", "behaviour");
    TowerScripts::AttachByKind(*tower);
    AttachAllDescribed(*tower->object, f, "scripts", "script");
    // The prefab id is the key, so this must come after MakeTemplateOf has read the record's
    // fields.
    DescribeLevels(f, "dmgPerkIdsLevel", perksOfTowers[tower->prefabID].upgrades);
    DescribeLevels(f, "cardPerkIdsLevel", perksOfTowers[tower->prefabID].cardLevels);
    return tower;
}

} // namespace TDCore
