/*
 * Turns the tower's ammunition into a fraction of its level's maximum, which sets the flame's size
 * and the icon's brightness. It updates when enabled and when the tower reports a new amount;
 * without a tower, neither happens.
 */
#include "game/battle/looks/units/FlameVis.h"

#include "engine/world/SpriteRenderer.h"
#include "game/battle/board/UnitTower.h"

namespace TDCore {

static const engine::Registered<FlameVis> registeredFlameVis;

void FlameVis::OnCreate() {
    // Later updates scale this original size, not the flame that has already shrunk.
    startFlameSpriteScale = flameSprite->Transform().LocalScale();
    tower = object->GetComponentInParent<UnitTower>();
    if (tower) tower->OnRemainingAmmoExplicitlyUpdated.Subscribe(this, &FlameVis::ShowAmmo);
}

void FlameVis::OnEnable() {
    if (tower) ShowAmmo(tower->remainingAmmo);
}

void FlameVis::ShowAmmo(int ammo) {
    UpdateVisuals(static_cast<float>(ammo) / static_cast<float>(tower->Level().maxAmmo));
}

void FlameVis::UpdateVisuals(float fraction) {
    flameSprite->Transform().SetLocalScale(startFlameSpriteScale * fraction);
    // Runs from 0.1 when empty to 0.9 when full, with 0.5 at half.
    const float grey = 0.1f + 0.8f * fraction;
    towerIcon->color = {grey, grey, grey, 1};
}

void FlameVis::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("flameSprite", flameSprite)("towerIcon", towerIcon);
}

} // namespace TDCore
