/*
 * Takes a unit through its life: sets up its stats and parts, advances it in fight steps and
 * answers questions about its stats, effects and targets. StepUnit drives the fight: it counts
 * down timers, aims, lets effects and regeneration change the unit, then scans and attacks. Most
 * stat getters combine the current level's values with modifiers and multipliers, which
 * UpdateStatsCache rebuilds from effects and perks, so results are only as fresh as its last call.
 * The effects given on hit are cached separately, and GetEffectOnHit rebuilds them when their
 * inputs have changed.
 */
#include "game/battle/units/unit/Unit.h"

#include "engine/world/SpriteRenderer.h"
#include "game/battle/looks/units/UnitFrame.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/PerkManager.h"
#include "game/battle/units/attack/Hit.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "game/battle/units/stats/Rounding.h"
#include "game/battle/units/unit/TargetScan.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/opponents/AiManager.h"
#include "game/opponents/CassetteController.h"

#include <algorithm>

namespace TDCore {

// ---------------------------------------------------------------- lifecycle

void Unit::OnCreate() {
    if (IsTower()) SetStepOrder(StepOrder::Towers);
    // Level() throws on an empty list, and the ammo line below calls it.
    if (statsList.empty()) statsList.emplace_back();
    const bool checkCooldown = isBoss || IsAOE() || IsResource() || IsSpawner() || IsTrapTower();
    const bool checkHit = IsTurret() || IsAOE() || IsTrapTower() || GetTowerType() == TowerType::Mine;
    for (Stats& stats : statsList) stats.VerifyBaseStats(true, checkCooldown, checkHit);

    attacks.Begin();
    turret.Begin();
    // Spreads the target checks of units that were created together over several steps.
    if (!IsPreview()) scanCooldown = CassetteController::GetRandom(IsPlayer, false).Range(0.0f, scanInterval);
    if (Level().useAmmo) remainingAmmo = Level().maxAmmo;
    effects.Begin();
}

void Unit::OnEnable() {
    if (!IsPreview()) Stepped::OnEnable();
    if (unitFrame) unitFrame->InitFrame(*this);
    percentHitApplied = false;
    attackTargetNode = -1;
    effects.OpenImmunityWindow();
}

void Unit::OnDisable() {
    Stepped::OnDisable();
    attacks.Stop();
    if (unitFrame) unitFrame->Reset(*this);
}

void Unit::StepUnit(bool isTurret, bool inConstruction) {
    if (!GameControl::IsGamePlaying()) return;
    const float seconds = engine::Time::Delta();
    scanCooldown -= seconds;
    aimCD -= seconds;
    const bool canFight = isTurret && !inConstruction;
    if (scanCooldown < 0) {
        scanCooldown = scanInterval;
        if (canFight && !IsStunned()) CheckTarget();
    }
    if (canFight && !IsStunned() && aimCD < 0) turret.Aim();

    // Only one of the two timers runs. The default initialSkillCast of infinity never gets lower,
    // since infinity minus a step is still infinity.
    float& running = hasInitialSkillCast ? initialSkillCast : cooldown;
    if (running > 0) running -= seconds;
    effects.IterateEffect(seconds);
    if (RemoteCalls::IsMaster() && !inConstruction && !IsDestroyed()) {
        if (shStagger > 0) shStagger -= seconds;
        // A negative shield needs Regenerate even if the cached flag is false. If the unit dies
        // there, the rest of the step is skipped, so that it neither advances its attacks nor
        // starts one.
        if ((cached.regenerates || sh < 0) && !Regenerate(seconds)) return;
    }

    if (attacksNeedSteps) attacks.Advance(seconds);
    // Stun is checked again because the effects have advanced since the first check.
    if (canFight && !IsStunned() && !IsDestroyed()) {
        ScanForTarget();
        attacks.Attack();
    }
    effects.IterateImmunity(seconds);
}

void Unit::PrefetchFields() const { Prefetch(IsPlayer, effects.flags); }

void Unit::PrefetchPointees() const {
    engine::ObjectMemory::Prefetch(object);
    if (!effects.allEffectList.empty()) engine::ObjectMemory::Prefetch(effects.allEffectList.data());
}

void Unit::CheckTarget() {
    if (!attackTarget || attacks.resetTargetOnAttack) {
        // Without a target, or with one that is reset on attack, the new scan waits until the
        // attack cycle has set targetReset.
        if (attacks.targetReset) ScanForTarget();
        return;
    }
    const glm::vec3 way = attackTarget->GetPos() - GetPos();
    const float range = GetAttackRange();
    // Compares squares to avoid a root: at range 3, a target 2 away on both x and z gives 8 <= 9
    // and is kept.
    if (glm::dot(way, way) <= range * range && !attackTarget->IsDestroyed()) return;
    attackTarget = nullptr;
    ScanForTarget();
}

// Handles the shield first, then the hit points. Healing and loss exclude each other: a positive
// rate or share returns before the loss part, so a drain of the other kind has no effect in that
// step.
bool Unit::Regenerate(float seconds) {
    if (shStagger <= 0 && sh < GetFullSH()) sh += Get(&Stats::shRegen) * seconds;
    // Unlike the unit's own regeneration above, this rate isn't held back by shStagger.
    sh += effects.SHRate() * seconds;

    const float rate = effects.HPRate(), share = effects.HPRatePercent();
    if (rate > 0) hp += rate * seconds;
    else if (share > 0) hp += share * GetFullHP() * seconds;
    if (rate > 0 || share > 0) return true;

    // A negative share takes precedence over a flat drain. For example, a share of -0.05 of 400
    // hit points costs 10 in half a second. A shield of 4 absorbs 4 of that, and 6 remain.
    float loss = (share < 0 ? -share * GetFullHP() : -rate) * seconds;
    // Without the lower bound of 0, a negative shield would increase the loss.
    const float absorbed = std::min(std::max(sh, 0.0f), loss);
    sh -= absorbed;
    loss -= absorbed;
    if (!(loss > 0)) return true;
    if (IsCreep()) loss *= AiManager::DamageFactorOf(IsPlayer);
    if (IsCreep()) effects.CreditDamageOverTime(loss);
    hp -= loss;
    const bool counts = IsCreep() && GameControl::IsPVPMode();
    if (counts) GameControl::AddTotalDamage(IsPlayer, loss);
    if (hp > 0) return true;
    // With 3 hit points left and a loss of 10, 10 was added above and hp is now -7, so the total
    // grows by 3.
    if (counts) GameControl::AddTotalDamage(IsPlayer, hp); // takes back the excess damage
    Destroyed(true);
    return false;
}

void Unit::ApplyAttack(AttackInfo& attack, float overrideDamage) { Hit(*this, attack).Apply(overrideDamage); }

// ---------------------------------------------------------------- stats

static float Ratio(float value, float full) { return full > 0 ? value / full : 0; }
float Unit::GetHPRatio() const { return Ratio(hp, GetFullHP()); }
float Unit::GetSHRatio() const { return Ratio(sh, GetFullSH()); }

float Unit::GetDamageMin() const { return Get(UsesSwitchDamage() ? &Stats::switchDamageMin : &Stats::damageMin); }
float Unit::GetDamageMax() const { return Get(UsesSwitchDamage() ? &Stats::switchDamageMax : &Stats::damageMax); }
float Unit::GetDamagePercent() const {
    return Get(UsesSwitchDamage() ? &Stats::switchDamagePercent : &Stats::damagePercent);
}
float Unit::GetDamageMultiplier() const {
    return UsesSwitchDamage() ? Level().switchDamageMultiplier : Level().damageMultiplier;
}

// A switch range of 0 or less leaves the normal one in use. Both go through the changes to
// aoeRange: a switch range of 2 with 0.5 added and a factor of 1.2 gives (2 + 0.5) * 1.2 = 3.
float Unit::GetAOERange() const {
    const Stats& stats = Level();
    return Changed(switchedBehaviour && stats.switchAOERange > 0 ? stats.switchAOERange : stats.aoeRange,
                   &Stats::aoeRange);
}
float Unit::GetAOERatio() const {
    const Stats& stats = Level();
    return Changed(switchedBehaviour && stats.switchAOEDamageRatio > 0 ? stats.switchAOEDamageRatio
                                                                       : stats.aoeDamageRatio,
                   &Stats::aoeDamageRatio);
}

int Unit::GetBonusTargets() const {
    const float base = switchedBehaviour ? Level().switchBonusTargets : Level().bonusTargets;
    return Rounding::ToInt(Changed(base, &Stats::bonusTargets));
}

/// Returns infinity for a rate of 0, which means never.
static float Faster(float seconds, float rate) {
    // The multiplier is a rate, so a higher one shortens the time: 2 seconds at a rate of 4 become
    // 0.5 seconds.
    return rate != 0 ? seconds * (1 / rate) : std::numeric_limits<float>::infinity();
}
float Unit::GetCooldown() const { return Faster(Get(&Stats::cooldown), Level().cooldownMultiplier); }
float Unit::GetTimeInterval() const { return Faster(Get(&Stats::timeInterval), Level().timeIntervalMultiplier); }

std::vector<float> Unit::GetSaiyanCooldowns() const {
    return PerkManager::OfTower(prefabID, IsPlayer).SaiyanCooldownsOf(Level().saiyanPhaseCooldowns);
}

void Unit::UpdateStatsCache() {
    // Both are overwritten with the effects' totals before AddPerks runs, so that repeated calls
    // don't pile up the perks.
    modifiers = effects.activeEffectMod.stats;
    multipliers = effects.activeEffectMul.stats;
    AddPerks();
    // Level() would throw for a level beyond the list. The cached values then stay as they were.
    if (level >= std::ssize(statsList)) return;
    cached.speed = Get(&Stats::speed);
    cached.attackRange = Get(&Stats::attackRange);
    cached.regenerates =
        GetFullSH() > 0 || effects.SHRate() != 0 || effects.HPRate() != 0 || effects.HPRatePercent() != 0;
}

// Takes over the totals of the other unit's effects, not the effects themselves. UpdateStatsCache
// has to come after the level, the stats and these totals, because it calculates from them.
void Unit::CopyStrengthFrom(const Unit& other) {
    unitName = other.unitName;
    prefabID = other.prefabID;
    IsPlayer = other.IsPlayer;
    level = other.level;
    statsList = other.statsList;
    forceSwitchBehaviour = other.forceSwitchBehaviour;
    effects.activeEffectMod = other.effects.activeEffectMod;
    effects.activeEffectMul = other.effects.activeEffectMul;
    UpdateStatsCache();
    // Read from the other unit, because its modifiers can contain perks that this unit's AddPerks
    // doesn't add. The base version adds none.
    currentCritChance = other.Get(&Stats::critChance);
    currentCritMultiplier = other.Get(&Stats::critMultiplier);
}

float Unit::GetDistToTargetPos() const { return glm::distance(GetPos(), GetTargetPos()); }
float Unit::GetSqrDistToTargetPos() const {
    const glm::vec3 way = GetTargetPos() - GetPos();
    return glm::dot(way, way);
}

void Unit::AddDamageBonus(const engine::Component& owner, DamageBonus bonus) {
    // The owner's address serves only as a key for RemoveDamageBonus. Until that is called, the
    // function stays in the list and GetDamageBonus keeps calling it.
    damageBonuses.emplace_back(&owner, std::move(bonus));
}
void Unit::RemoveDamageBonus(const engine::Component& owner) {
    std::erase_if(damageBonuses, [&](const auto& each) { return each.first == &owner; });
}
float Unit::GetDamageBonus(float baseDamage, Unit& target) const {
    float bonus = 0;
    for (const auto& [owner, grant] : damageBonuses) bonus = grant(baseDamage, target);
    return bonus;
}

// ---------------------------------------------------------------- effects on other units

static void AddId(std::vector<Stats>& levels, std::vector<int> Stats::*list, int id, bool blockDuplicates) {
    for (Stats& level : levels)
        if (!blockDuplicates || std::ranges::find(level.*list, id) == (level.*list).end()) (level.*list).push_back(id);
}
// Removes only the first match in each level, so an id that was added twice remains once.
static void RemoveId(std::vector<Stats>& levels, std::vector<int> Stats::*list, int id) {
    for (Stats& level : levels)
        if (const auto found = std::ranges::find(level.*list, id); found != (level.*list).end())
            (level.*list).erase(found);
}

void Unit::AddToHitEffects(int effectID, bool blockDuplicates) {
    AddId(statsList, &Stats::effectOnHitIDList, effectID, blockDuplicates);
    // No level is -1, so the next GetEffectOnHit rebuilds its list. Support effects need no such
    // mark, because GetSupportEffect builds a new list on each call.
    levelOfEffectsOnHit = -1;
}
void Unit::RemoveFromHitEffects(int effectID) {
    RemoveId(statsList, &Stats::effectOnHitIDList, effectID);
    levelOfEffectsOnHit = -1;
}
void Unit::AddToSupportEffects(int effectID, bool blockDuplicates) {
    AddId(statsList, &Stats::supportEffectIDList, effectID, blockDuplicates);
}
void Unit::RemoveFromSupportEffects(int effectID) { RemoveId(statsList, &Stats::supportEffectIDList, effectID); }

/// Adds the effects with these ids, changed by the side's perks.
static void AppendEffects(EffectList& list, const std::vector<int>& ids, bool isPlayer) {
    for (const int id : ids)
        if (const EffectPtr effect = Effect_DB::GetPrefab(id)) list.push_back(effect->ModifyWithPerk(isPlayer));
}
// Signs a copy of each effect, since the pointer may be shared: signing in place would name this
// giver to its other holders too.
static void SignEffects(EffectList& list, const Unit& giver) {
    for (EffectPtr& effect : list) {
        auto signedOne = std::make_shared<Effect>(*effect);
        signedOne->SetType(giver.level, giver);
        effect = std::move(signedOne);
    }
}

const EffectList& Unit::GetEffectOnHit() {
    // These three values are the cache's key. A change to the effect ids alone goes unnoticed
    // unless levelOfEffectsOnHit is set to -1, as AddToHitEffects does.
    const bool current = levelOfEffectsOnHit == level && switchedOfEffectsOnHit == switchedBehaviour &&
                         perksOfEffectsOnHit == PerkManager::Version();
    if (!current) {
        BuildEffectsOnHit();
        levelOfEffectsOnHit = level;
        switchedOfEffectsOnHit = switchedBehaviour;
        perksOfEffectsOnHit = PerkManager::Version();
    }
    return effectsOnHit;
}

// A tower's switch effects come first. A replacement from perks then stands in for both its own
// list and the effects that perks add. Other units get their effects without changes from perks.
void Unit::BuildEffectsOnHit() {
    const Stats& stats = Level();
    effectsOnHit.clear();
    if (IsTower()) {
        if (switchedBehaviour && stats.useSwitchEffects) AppendEffects(effectsOnHit, stats.switchOnHitIDList, IsPlayer);
        if (const auto* replaced = PerkManager::GetUnitOverrideOnHitEff(prefabID, IsPlayer)) {
            AppendEffects(effectsOnHit, *replaced, IsPlayer);
            return; // replacements from perks don't name this unit as their source
        }
        AppendEffects(effectsOnHit, stats.effectOnHitIDList, IsPlayer);
        if (const auto* added = PerkManager::GetUnitAppendOnHitEff(prefabID, IsPlayer))
            AppendEffects(effectsOnHit, *added, IsPlayer);
    } else {
        for (const int id : stats.effectOnHitIDList)
            if (EffectPtr effect = Effect_DB::GetPrefab(id)) effectsOnHit.push_back(std::move(effect));
    }
    SignEffects(effectsOnHit, *this);
}

EffectList Unit::GetSupportEffect() const {
    EffectList list;
    if (!IsTower()) return list;
    AppendEffects(list, Level().supportEffectIDList, IsPlayer);
    if (const auto* added = PerkManager::GetUnitAppendOnHitEff(prefabID, IsPlayer))
        AppendEffects(list, *added, IsPlayer);
    SignEffects(list, *this);
    return list;
}

// ---------------------------------------------------------------- targets

void Unit::ScanForTarget() { TargetScan(*this).Run(); }

bool Unit::IsTargetModeBasic() const {
    return targetMode == TargetMode::NearestToDestination || targetMode == TargetMode::MostHP ||
           targetMode == TargetMode::LeastHP || targetMode == TargetMode::NearestToDestinationNoStatusEffect;
}

void Unit::CycleTargetMode() {
    constexpr int modesForPlayers = 5;
    // Steps through the values 0 to 4, so 4 wraps to 0. A mode beyond them also comes back into
    // this range: 6 gives 7 % 5 = 2.
    targetMode = static_cast<TargetMode>((static_cast<int>(targetMode) + 1) % modesForPlayers);
}

// ---------------------------------------------------------------- looks

void Unit::SetTowerDragStatus(bool isDragging) {
    isBeingDragged = isDragging;
    if (renderObj) renderObj->SetActive(!isDragging);
    effects.ShowVisuals(!isDragging);
    // Raised last, so that listeners find the flag and the visuals already updated.
    onTowerDragStatusUpdateE(isDragging, *this);
}

void Unit::ShowIcon() {
    if (!renderObj) return;
    if (auto* sprite = renderObj->GetComponentInChildren<engine::SpriteRenderer>(true)) sprite->picture = icon;
}

void Unit::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("prefabID", prefabID)("unitName", unitName)("icon", icon)("desp", desp);
    f("isBoss", isBoss)("isLargeCreep", isLargeCreep)("unitRadius", unitRadius);
    f("renderObj", renderObj)("targetPoint", targetPoint)("unitFrame", unitFrame);
    f("statsList", statsList)("ignoreExperience", ignoreExperience);
    f("targetMode", targetMode)("targetingFov", targetingFov)("targetingDir", targetingDir)("scanInterval",
                                                                                            scanInterval);
    f("shootsWhoHasItsEffect", shootsWhoHasItsEffect);
    f("shootObject", shootObject)("critShootObject", critShootObject)("uniqueShootObject", uniqueShootObject);
    f("trapObject", trapObject)("AOEfraction", AOEfraction)("AOEspecifiedNumber", AOEspecifiedNumber);
    effects.Describe(f);
    turret.Describe(f);
    attacks.Describe(f);
    animations.Describe(f);
}

} // namespace TDCore
