#include "game/battle/board/scripts/AbstractTowerScript.h"

#include "game/battle/board/UnitTower.h"

namespace TDCore {

void AbstractTowerScript::OnCreate() {
    tower = object->GetComponentInParent<UnitTower>();
    if (tower == nullptr || tower->isPreview) return SetEnabled(false);
    tower->scripts.Add(*this);
    OnAwake();
}

void AbstractTowerScript::OnEnable() {
    if (tower != nullptr && !tower->isPreview) OnEnabled();
}

void AbstractTowerScript::OnDisable() {
    if (tower == nullptr || tower->isPreview) return;
    StopRoutines();
    OnDisabled();
}

void AbstractTowerScript::OnDestroy() { OnDestroyed(); }

} // namespace TDCore
