/*
 * Fixes the radius and look of the explosion when the trap is started, lets TrapObject fly it to
 * the target, and strikes the units around that point in the step in which it lands. Explode then
 * only sets destroyTrap: the next TrapObject::OnStep sees it, and later steps return the trap to
 * the pool once the hit effect is over.
 */
#include "game/battle/units/traps/NukeTrap.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/attack/AttackInfo.h"
#include "game/battle/units/shots/ShootObjectHitEffect.h"
#include "game/battle/units/unit/Unit.h"
#include "game/battle/units/unit/UnitList.h"

namespace TDCore {

static const engine::Registered<NukeTrap> registeredNukeTrap;

constexpr float wholePath = 100;
/// In units: the radius that the explosion's effect has, and the largest one to which it is scaled.
constexpr float landingRadius = 1, maxSeenRadius = 7;

// InitTrap overwrites visControl.hitEffect, so the original is kept here to be put back when the
// trap is used again.
void NukeTrap::OnCreate() {
    usualLanding = visControl.hitEffect;
    if (perkExplosion)
        perkLanding = engine::InstantiateInactive(*perkExplosion, object)->GetComponent<ShootObjectHitEffect>();
}

void NukeTrap::InitTrap(const Placement& placement) {
    exploded = false;
    towerLevel = placement.towerPerkLevel;
    TrapObject::InitTrap(placement);
    const float attackRange = placement.attack != nullptr ? std::max(placement.attack->aoeRange, 0.0f) : 0;
    visControl.hitEffect = placement.skillStrikes && perkLanding ? perkLanding : usualLanding;
    // With the default fields, an aoeRange of 1.5 and card level 4, the radius is 3 + 1.5 + 0.5 *
    // 4 = 6.5. If the skill strikes, it is 3 + 100 + 2 = 105.
    blastRadius = NukeRangeBase + (placement.skillStrikes ? wholePath : attackRange);
    blastRadius += NukeRangeIncrease * static_cast<float>(TowerManager::GetTowerCardLevel(isPlayer, NUKE_TOWER_ID));
}

void NukeTrap::OnStep() {
    TrapObject::OnStep();
    if (reachedTarget && !exploded) Explode();
}

void NukeTrap::Explode() {
    exploded = true;
    // Only the picture stops growing at 7. Units are searched within the full blastRadius.
    if (visControl.hitEffect)
        visControl.hitEffect->Transform().SetLocalScale(std::min(blastRadius, maxSeenRadius) / landingRadius);
    visControl.Hit(targetPos, true);
    UnitList units;
    ActiveUnits::GetUnitsWithinRange(*units, targetPos, blastRadius, TargetGroup::All, isPlayer, true);
    for (Unit* unit : units) {
        // At tower level 3 the share for a boss is 3 * 0.1 + 0.2 = 0.5.
        const float share = unit->isBoss ? static_cast<float>(towerLevel) * 0.099999994f + 0.19999999f : 1;
        const AttackPtr attack = AttackInfo::Fixed(nullptr, *unit, unit->hp * share, isPlayer);
        const float damage = attack->damage; // the shield may take some of it
        unit->ApplyAttack(*attack);
        GameControl::AddUnitTowerDamage(NUKE_TOWER_ID, damage, isPlayer);
    }
    destroyTrap = true;
}

void NukeTrap::Describe(engine::Fields& f) {
    TrapObject::Describe(f);
    f("NukeRangeBase", NukeRangeBase)("NukeRangeIncrease", NukeRangeIncrease)("perkExplosion", perkExplosion);
}

} // namespace TDCore
