#include "game/battle/screens/hud/TowerDeletionHandler.h"

#include "engine/input/Input.h"
#include "engine/ui/UiScreen.h"
#include "game/battle/board/drag/TowerDrag.h"
#include "game/battle/screens/kit/UIItemCallback.h"

namespace TDCore {

static const engine::Registered<TowerDeletionHandler> registeredTowerDeletionHandler;

void TowerDeletionHandler::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("zone", zone)("idleContent", idleContent);
}

void TowerDeletionHandler::OnCreate() {
    UIItemCallback::Of(*zone).enterCB = [this] {
        const engine::Input::Pointer& pointer = engine::Input::Primary();
        const engine::SceneObject* under = engine::UiScreen::ObjectAt(pointer.releasedAt);
        const bool wasReleasedHere = under != nullptr && under->IsBelow(*zone);
        // The tower may already have been dropped elsewhere in this frame.
        if (!pointer.buttons[0].held && !wasReleasedHere) return;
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
