/*
 * Works out an ability's price, limits, stats and effects by combining its own values with the
 * perks of the side that asks, and turns an activation into attacks. The counters `useCount` and
 * `currentCD` are only read here; `AbilityManager` changes them when it activates an ability.
 * Effects are the costly part, so each side's list is kept until the perks change or
 * `ResetEffectList` is called.
 */
#include "game/battle/perks/Ability.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/perks/AbilityManager.h"
#include "game/battle/perks/PerkManager.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/attack/AttackInfo.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "game/battle/units/stats/Rounding.h"
#include "game/battle/units/unit/Unit.h"
#include "game/battle/units/unit/UnitList.h"

namespace TDCore {

// The first obstacle found is the one reported, so an ability that is both recharging and used up
// returns `OnCooldown`. Needs an `AbilityManager` once the first two checks have passed.
Ability::Status Ability::IsReady() const {
    if (OnCooldown()) return Status::OnCooldown;
    if (UseLimitReached(true)) return Status::UseLimitReached;
    const bool canPay = AbilityManager::Instance()->useRscManagerForCost
                            ? RscManager::HasSufficientRsc(GetCostRsc(), true)
                            : GetCost(true) <= AbilityManager::Instance()->rsc;
    return canPay ? Status::Ready : Status::InsufficientRsc;
}

float Ability::GetCDRatio(bool isPlayer) const {
    const float cooldown = Get(&Stats::cooldown, isPlayer);
    // With a cooldown of 10 and 4 seconds left, the result is 0.6. The clamp matters when a perk
    // shortens a running cooldown: 10 seconds left of a cooldown that is now 8 would give -0.25. A
    // cooldown of 0 counts as complete and avoids a division by zero.
    return cooldown > 0 ? std::clamp(1 - currentCD / cooldown, 0.0f, 1.0f) : 1;
}

int Ability::GetUseLimit(bool isPlayer) const {
    // Gives a meaningful number only if `useLimit` is at least 1, which `UseLimitReached` and
    // `GetUseLimitText` test for themselves.
    return useLimit + Rounding::HalfToEvenInt(PerkManager::OfAbility(prefabID, isPlayer).addedUses);
}

std::string Ability::GetUseLimitText(bool isPlayer) const {
    return useLimit < 1 ? "" : fmt::format("{}/{}", GetUseLimit(isPlayer) - useCount, GetUseLimit(isPlayer));
}

int Ability::GetCost(bool isPlayer) const {
    return Rounding::HalfToEvenInt(PerkManager::OfAbility(prefabID, isPlayer).OwnCostOf(cost));
}

std::vector<float> Ability::GetCostRsc() const { return PerkManager::OfAbility(prefabID, true).CostOf(stats.cost); }

float Ability::Get(Stat stat, bool isPlayer) const {
    return PerkManager::OfAbility(prefabID, isPlayer).Apply(stat, stats.*stat);
}

EffectPtr Ability::Bind(const Effect& effect, int index, bool isPlayer, bool sign) const {
    auto bound = effect.ModifyWithPerk(isPlayer);
    if (sign) bound->SetType(index, Effect::SrcType::Ability, prefabID);
    // The override comes last, so it replaces the duration that the perks led to.
    if (effectDurationOverride > 0) bound->duration = effectDurationOverride;
    return bound;
}

const EffectList& Ability::GetEffectList(bool isPlayer) const {
    auto& [list, isCurrent, perks] = cachedEffects[isPlayer];
    // Granting a perk raises the version, which outdates the lists of both sides. The list is
    // rebuilt in place, so a reference from an earlier call sees the new content.
    if (isCurrent && perks == PerkManager::Version()) return list;
    list.clear();
    const PerkSum& changes = PerkManager::OfAbility(prefabID, isPlayer);
    // If a perk overrides the effects, none are appended, and `SetType` isn't called.
    const bool isOverridden = !changes.overrideOnHit.empty();
    std::vector<int> ids = isOverridden ? changes.overrideOnHit : stats.effectOnHitIDList;
    if (!isOverridden) ids.insert(ids.end(), changes.appendOnHit.begin(), changes.appendOnHit.end());
    // Ids without a template are skipped, and the index passed to `Bind` is the position in the
    // finished list. If the second of three ids is unknown, the third effect gets index 1.
    for (const int id : ids)
        if (const EffectPtr effect = Effect_DB::GetPrefab(id))
            list.push_back(Bind(*effect, static_cast<int>(list.size()), isPlayer, !isOverridden));
    isCurrent = true;
    perks = PerkManager::Version();
    return list;
}

void Ability::AbilityEffect(const glm::vec3& pos, Unit* source, Unit* target, bool isPlayer) const {
    if (target != nullptr && !alwaysUseAOE) {
        // A target that is already destroyed ends the attack here; it doesn't turn into an area
        // attack.
        if (!target->IsDestroyed())
            target->ApplyAttack(*AttackInfo::FromAbility(*this, *target, false, source, nullptr));
        return;
    }
    // The side of `source` takes precedence, and `isPlayer` counts only for attacks without a
    // source.
    const bool side = source != nullptr ? source->IsPlayer : isPlayer;
    UnitList units;
    if (targetType == TargetType::Hostile)
        ActiveUnits::GetUnitsWithinRange(*units, pos, stats.aoeRange, TargetGroup::All, side);
    else TowerManager::GetTowersWithinRange(*units, pos, stats.aoeRange, side);
    for (Unit* unit : units) {
        effectOnTarget.Spawn(unit->GetTargetPoint());
        unit->ApplyAttack(*AttackInfo::FromAbility(*this, *unit, false, source, nullptr));
    }
}

void Ability::Describe(engine::Fields& f) {
    TDItem::Describe(f);
    f("requireTargetSelection", requireTargetSelection)("requireUnitAsTarget", requireUnitAsTarget);
    f("useLimit", useLimit)("cost", cost)("effectType", effectType)("effectDelay", effectDelay);
    f("targetType", targetType)("alwaysUseAOE", alwaysUseAOE)("stats", stats);
    f("effectOnActivate", effectOnActivate)("effectOnTarget", effectOnTarget)("hideInInspector", hideInInspector);
}

} // namespace TDCore
