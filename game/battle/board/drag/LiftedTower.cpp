#include "game/battle/board/drag/LiftedTower.h"

#include "engine/world/Drawable.h"
#include "game/battle/units/databases/Tower_DB.h"

namespace TDCore {

constexpr int orderAboveBoards = 200;

UnitTower& LiftedTower::Of(const UnitTower& tower, const glm::vec3& position) {
    UnitTower& copy = Tower_DB::GetPrefab(tower.prefabID)->CreatePreview(tower.IsPlayer, tower.level, position);
    copy.nodeID = tower.nodeID;
    copy.isAltVersion = tower.isAltVersion;
    copy.UpdateRemainingAmmo(tower.remainingAmmo);
    tower.scripts.DragCreated(copy);
    for (auto* part : copy.object->GetComponentsInChildren<engine::Drawable>(true)) part->order += orderAboveBoards;
    return copy;
}

} // namespace TDCore
