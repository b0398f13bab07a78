/*
 * Keeps inactive copies of towers, so that their strength at one moment can be used later. `Of`
 * shares one copy among sources with the same key and makes a new one if none fits; `Forget` takes
 * a copy off the list.
 */
#include "game/battle/units/traps/FrozenTower.h"

#include "engine/scene/ObjectMaker.h"
#include "engine/scene/Scene.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/looks/units/UnitFrame.h"
#include "game/battle/fight/MatchReset.h"

#include <algorithm>

namespace TDCore {

static const MatchReset reset(FrozenTower::ForgetAll);

std::vector<FrozenTower::Shared>& FrozenTower::Live() {
    static std::vector<Shared> live;
    return live;
}

UnitTower* FrozenTower::Get() const { return tower.Get(); }

FrozenTower::Shared FrozenTower::Of(Unit& source) {
    const Key key{source.prefabID, source.IsPlayer, source.level,
                  TowerUpgrades::Level(source.IsPlayer, source.prefabID)};
    // A copy that is found isn't refreshed from `source`. One whose tower object is gone is passed
    // over.
    for (const Shared& frozen : Live())
        if (frozen->key == key && frozen->tower) return frozen;
    Shared frozen = Shared::New();
    frozen->key = key;
    frozen->CopyFrom(source);
    Live().push_back(frozen);
    return frozen;
}

void FrozenTower::Forget(const Shared& tower) {
    // Compares addresses, not keys, so another copy with an equal key stays.
    std::erase_if(Live(), [&](const Shared& each) { return &*each == &*tower; });
}

void FrozenTower::CopyFrom(Unit& source) {
    if (!tower) {
        engine::SceneObject* object = engine::ObjectMaker::New("Frozen tower", engine::SceneManager::Active(), nullptr);
        // Comes before the components are added, so they never join an active object.
        engine::ObjectMaker::SetActiveFlag(*object, false);
        tower = object->AddComponent<UnitTower>();
        tower->unitFrame = object->AddComponent<UnitFrame>();
    }
    tower->CopyStrengthFrom(source);
    if (const UnitTower* original = source.GetTower()) tower->PlayerInfoStaticId = original->PlayerInfoStaticId;
    if (!source.unitFrame) return;
    tower->unitFrame->baseColour = source.unitFrame->baseColour;
    tower->unitFrame->highlightColour = source.unitFrame->highlightColour;
}

} // namespace TDCore
