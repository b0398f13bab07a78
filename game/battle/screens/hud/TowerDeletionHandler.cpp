#include "game/battle/screens/hud/TowerDeletionHandler.h"

#include "game/battle/board/drag/TowerDrag.h"
#include "game/battle/screens/kit/UIItemCallback.h"

namespace TDCore {

static const engine::Registered<TowerDeletionHandler> registeredTowerDeletionHandler;

void TowerDeletionHandler::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("zone", zone)("idleContent", idleContent);
}

void TowerDeletionHandler::OnCreate() {
    UIItemCallback::Of(*zone).enterCB = [] {
        TowerDrag::DeleteDraggedTower();
        hasBeenUsed = true;
    };
}

void TowerDeletionHandler::OnUpdate() {
    const bool isDragging = TowerDrag::GetDragNDropTower() != nullptr;
    zone->SetActive(isDragging);
    idleContent->SetActive(!isDragging);
}

} // namespace TDCore
