#include "game/battle/board/UnitTower.h"

#include "game/battle/board/TowerManager.h"

#include <algorithm>

namespace TDCore {

static const engine::Registered<UnitTower> registered;

template <class... Types> static bool IsOneOf(TowerType type, Types... types) { return ((type == types) || ...); }

bool UnitTower::IsTurret() const {
    return !IsOneOf(towerType, TowerType::AOE, TowerType::Support, TowerType::Resource, TowerType::Mine,
                    TowerType::Growth, TowerType::Block, TowerType::Tide, TowerType::Lunar);
}

bool UnitTower::IsResource() const { return IsOneOf(towerType, TowerType::Resource, TowerType::Growth); }

bool UnitTower::IsTrapTower() const {
    return IsOneOf(towerType, TowerType::Trap, TowerType::Nuke, TowerType::Claymore);
}

bool UnitTower::IsBasic() const {
    if (!IsTargetModeBasic()) return false;
    if (IsOneOf(towerType, TowerType::Hybrid, TowerType::Saiyan)) return true;
    return IsOneOf(towerType, TowerType::Turret, TowerType::BossKiller, TowerType::Combo, TowerType::Atomic) &&
           Level().IsBasic();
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
