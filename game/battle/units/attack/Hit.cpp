/*
 * Carries out one attack on one unit, from splash damage to a possible death. The sign of the
 * damage selects the path: zero only applies effects, negative damage heals, and positive damage
 * is either taken or shown as a miss. Along the way `attack.damage` is rewritten, so later steps
 * see what the shield and the boss limit have left of it. Neighbours caught by the splash get
 * attacks of their own, which run through their own `ApplyAttack`.
 */
#include "game/battle/units/attack/Hit.h"

#include "engine/core/Log.h"
#include "engine/drawing/Audience.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/drag/TowerDrag.h"
#include "game/battle/looks/AudioBridge.h"
#include "game/battle/looks/numbers/DamageNumberPool.h"
#include "game/battle/looks/units/UnitFrame.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/MergeGameStatTracker.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/stats/Rounding.h"
#include "game/battle/units/unit/UnitList.h"
#include "game/core/NbGameManager.h"
#include "game/core/utilities/Culture.h"
#include "game/opponents/AiManager.h"

namespace TDCore {
namespace {

constexpr float maxBossSharePerHit = 0.2f;
const engine::Color faint{128 / 255.0f, 132 / 255.0f, 138 / 255.0f, 0.35f};

} // namespace

// The source may be null, so each use below checks it first.
Hit::Hit(Unit& unit, AttackInfo& attack)
    : unit(unit), attack(attack), source(attack.srcUnit.Get()),
      whileDragging(TowerDrag::InDragNDropPhase() && unit.IsPlayer &&
                    !(source != nullptr && TowerDrag::TowerIsDragNDrop(*source))),
      dragDamageMode(NbGameManager::settings.dragDamageMode) {}

void Hit::Apply(float overrideDamage) {
    SplashAround();
    // The splash can kill neighbours, and what follows from their deaths may destroy this unit
    // too, so this is checked before anything else touches it.
    if (unit.IsDestroyed()) return;
    if (overrideDamage >= 0) attack.damage = overrideDamage;
    if (attack.damage == 0) return ApplyEffects();
    if (attack.damage < 0) return Heal();
    if (attack.hit) TakeDamage();
    else ShowMiss();
    ApplyEffects();
    unit.CheckAttackElement(attack);
    if (unit.hp <= 0) Die();
}

void Hit::SplashAround() {
    if (!(attack.aoeRange > 0) || source == nullptr || !source->IsTower()) return;
    // With a base of 40 and a ratio of 0.5, each neighbour takes 20, whatever its distance.
    const float damage = attack.aoeDamageBase * attack.aoeDamageRatio;
    UnitList neighbours; // a separate list, because a neighbour's death may start another search
    ActiveUnits::GetUnitsWithinRange(*neighbours, unit, attack.aoeRange, TargetGroup::All);
    // Each neighbour gets a fresh attack with its own rolls for hit and effects, and only its
    // damage is overridden. Passing false leaves its area range at 0, so splash doesn't spread
    // further.
    for (Unit* neighbour : neighbours)
        if (neighbour != &unit) neighbour->ApplyAttack(*AttackInfo::FromUnit(*source, *neighbour, false), damage);
}

void Hit::Heal() {
    const std::string amount = Culture::Number(-attack.damage);
    const UnitFrame* frame = source != nullptr ? source->unitFrame.Get() : nullptr;
    if (frame == nullptr || (whileDragging && dragDamageMode != 0)) TextOverlay("+ " + amount, unit.GetTargetPoint());
    else TextOverlay("+" + amount, unit.GetTargetPoint(), false, frame->baseColour);
    // Subtracting negative damage adds hit points: 90 of 100 with a damage of -25 would be 115 and
    // is capped at 100.
    unit.hp = std::min(unit.hp - attack.damage, unit.GetFullHP());
    ApplyEffects();
}

void Hit::TakeDamage() {
    if (attack.critical && attack.isPlayer) AudioBridge::OnCritHit();
    // Shown before the shield and the boss limit reduce it, so the number can be higher than the
    // hit points lost.
    ShowDamage(attack.damage);

    // A shield of 30 against 50 damage absorbs 30 and lets 20 through. A negative shield counts as
    // 0, as it would otherwise add damage.
    const float absorbed = std::min(std::max(unit.sh, 0.0f), attack.damage);
    unit.sh -= absorbed;
    attack.damage -= absorbed;
    unit.shStagger = unit.Get(&Stats::shStagger);

    float damage = attack.damage;
    if (unit.IsCreep()) damage *= AiManager::DamageFactorOf(attack.isPlayer);
    PlayHitAnimation(damage);
    // A boss with 1000 full hit points loses at most 200 per hit. The limit comes after the
    // animation, which judges the unlimited damage.
    const float most = maxBossSharePerHit * unit.GetFullHP();
    if (unit.isBoss && damage > most) damage = attack.damage = most;

    // Other devices leave the hit points alone here, but still count the damage in the statistics
    // below.
    if (GameController::IsMasterClient()) unit.hp -= damage;
    if (unit.IsCreep()) {
        GameControl::AddTotalDamage(attack.isPlayer, damage);
        MergeGameStatTracker::DamageDealt(attack.isPlayer, damage);
    }
    if (source != nullptr && source->IsTower()) GameControl::AddUnitTowerDamage(*source, damage, source->IsPlayer);
}

// A boss only flinches if the hit exceeds a tenth of its current hit points: at 500, a hit of 60
// plays the animation and one of 50 doesn't. It must therefore run before the hit points are
// reduced.
void Hit::PlayHitAnimation(float damage) {
    if (!unit.isBoss) unit.animations.Play(attack.IsElectric() ? UnitAnimation::ElectricHit : UnitAnimation::Hit);
    else if (damage / unit.hp > 0.1f) unit.animations.Play(UnitAnimation::Hit);
}

void Hit::ApplyEffects() {
    if (unit.IsTower() && !GameController::IsMasterClient()) return; // the master sends the effects of bosses on towers
    const bool counts = source != nullptr && attack.UseEffect();
    if (counts && Has(source->GetTowerType(), TowerTrait::AppliesNoEffects)) return;
    // In a trap match the listed effects apply even without an attacker.
    if (!counts && !GameController::IsSpecialEvent_TrapMatch()) return;
    for (std::size_t i = 0; i < attack.effectList.size(); ++i) unit.ApplyEffect(attack.effectList[i]);
}

void Hit::Die() {
    // The hit points are 0 or less here. A hit of 25 on 10 leaves -15, and adding that to the 25
    // already counted gives the 10 really dealt.
    if (unit.IsCreep()) GameControl::AddTotalDamage(attack.isPlayer, unit.hp); // takes back the excess damage
    if (const UnitTower* tower = unit.GetTower()) tower->scripts.Call(&AbstractTowerScript::OnKilled);
    unit.Destroyed(true);
}

// ---------------------------------------------------------------- what is shown

void Hit::ShowDamage(float damage) const {
    if (!engine::Audience::IsThere()) return;
    // Rounded down, so 7.9 is shown as 7.
    const int shown = Rounding::ToInt(std::floor(damage));
    if (!whileDragging || dragDamageMode == 0) {
        if (source != nullptr && source->unitFrame)
            DamageNumberPool::Show(unit, shown, attack.critical, source->unitFrame->DisplayColour());
        else TextOverlay(std::to_string(shown), unit.GetTargetPoint(), attack.critical);
    } else if (dragDamageMode == 1) {
        TextOverlay(std::to_string(shown), unit.GetTargetPoint(), attack.critical, faint);
    }
}

void Hit::ShowMiss() const {
    if (whileDragging && dragDamageMode != 0) return;
    std::optional<engine::Color> colour;
    if (source != nullptr && source->unitFrame) colour = source->unitFrame->baseColour;
    TextOverlay("missed", unit.GetTargetPoint(), false, colour);
}

} // namespace TDCore
