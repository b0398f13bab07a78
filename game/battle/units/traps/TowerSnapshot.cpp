/*
 * Keeps a list of frozen towers and hands out shared handles to them. Of looks for a copy with the
 * same key and otherwise fills a new one from the source, on a scene object that is never
 * activated here. Forget and ForgetAll only take entries off the list.
 */
#include "game/battle/units/traps/TowerSnapshot.h"

#include "engine/scene/ObjectFactory.h"
#include "engine/scene/Scene.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/fight/MatchReset.h"
#include "game/battle/looks/units/UnitFrame.h"
#include "game/battle/perks/TowerUpgrades.h"

#include <algorithm>

namespace TDCore {

static const MatchReset reset(TowerSnapshot::ForgetAll);

std::vector<TowerSnapshot::Shared>& TowerSnapshot::Live() {
    static std::vector<Shared> live;
    return live;
}

UnitTower* TowerSnapshot::Get() const { return tower.Get(); }

TowerSnapshot::Shared TowerSnapshot::Of(Unit& source) {
    const Key key{source.prefabID, source.IsPlayer, source.level,
                  TowerUpgrades::Level(source.IsPlayer, source.prefabID)};
    // The key holds no stats, so a match keeps the strength that the first source had until the
    // copy is forgotten.
    for (const Shared& frozen : Live())
        if (frozen->key == key && frozen->tower) return frozen;
    Shared frozen = Shared::New();
    frozen->key = key;
    frozen->CopyFrom(source);
    Live().push_back(frozen);
    return frozen;
}

void TowerSnapshot::Forget(const Shared& tower) {
    // Compares addresses instead of keys, so that a newer copy with an equal key stays in the
    // list.
    std::erase_if(Live(), [&](const Shared& each) { return &*each == &*tower; });
}

void TowerSnapshot::CopyFrom(Unit& source) {
    // Clear leaves the object in place, so a recycled snapshot can already have one to overwrite.
    if (!tower) {
        engine::SceneObject* object =
            engine::ObjectFactory::New("Frozen tower", engine::SceneManager::Active(), nullptr);
        engine::ObjectFactory::SetActiveFlag(*object, false);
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
