#include "game/battle/board/UnitTower.h"

#include "game/battle/board/TowerManager.h"

#include <algorithm>

namespace TDCore {

static const engine::Registered<UnitTower> registered;

bool UnitTower::IsTurret() const { return Has(towerType, TowerTrait::Turret); }
bool UnitTower::IsResource() const { return Has(towerType, TowerTrait::Resource); }
bool UnitTower::IsTrapTower() const { return Has(towerType, TowerTrait::Trap); }

bool UnitTower::IsBasic() const {
    return IsTargetModeBasic() && Has(towerType, TowerTrait::Basic) &&
           (Has(towerType, TowerTrait::BasicOnHitEffects) || Level().IsBasic());
}

float UnitTower::GetCooldown() const { return std::max(Unit::GetCooldown(), 0.1f); }

void UnitTower::UpdateRemainingAmmo(int ammo) {
    Unit::UpdateRemainingAmmo(ammo);
    OnRemainingAmmoExplicitlyUpdated(ammo);
}

void UnitTower::Destroyed(bool) {
    hp = std::min(hp, 0.0f);
    effects.ClearAllEffect();
    TowerManager::RemoveTowerImmediate(*this);
}

void UnitTower::OnEnable() {
    Unit::OnEnable();
    TowerManager::AddTower(*this);
}

void UnitTower::OnDisable() {
    TowerManager::RemoveTower(*this);
    Unit::OnDisable();
}

void UnitTower::Describe(engine::Fields& f) {
    Unit::Describe(f);
    f("PlayerInfoStaticId", PlayerInfoStaticId);
    f("towerType", towerType)("towerElement", towerElement)("alwaysElemental", alwaysElemental);
    f("targetGroup", targetGroup)("mergeEffect", mergeEffect);
}

} // namespace TDCore
