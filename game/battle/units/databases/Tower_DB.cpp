#include "game/battle/units/databases/Tower_DB.h"

namespace TDCore {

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
    return tower;
}

} // namespace TDCore
