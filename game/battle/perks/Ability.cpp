#include "game/battle/perks/Ability.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/perks/PerkManager.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/attack/AttackInfo.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "game/battle/units/unit/Unit.h"
#include "game/battle/units/unit/UnitList.h"

namespace TDCore {

float Ability::Get(Stat stat, bool isPlayer) const {
    return PerkManager::OfAbility(prefabID, isPlayer).Apply(stat, stats.*stat);
}

EffectPtr Ability::Bind(const Effect& effect, int index, bool isPlayer) const {
    auto bound = effect.ModifyWithPerk(isPlayer);
    bound->SetType(index, Effect::SrcType::Ability, prefabID);
    if (effectDurationOverride > 0) bound->duration = effectDurationOverride;
    return bound;
}

const EffectList& Ability::GetEffectList(bool isPlayer) const {
    auto& [list, isCurrent, perks] = cachedEffects[isPlayer];
    if (isCurrent && perks == PerkManager::Version()) return list;
    list.clear();
    const PerkSum& changes = PerkManager::OfAbility(prefabID, isPlayer);
    std::vector<int> ids = changes.overrideOnHit.empty() ? stats.effectOnHitIDList : changes.overrideOnHit;
    ids.insert(ids.end(), changes.appendOnHit.begin(), changes.appendOnHit.end());
    for (const int id : ids)
        if (const EffectPtr effect = Effect_DB::GetPrefab(id))
            list.push_back(Bind(*effect, static_cast<int>(list.size()), isPlayer));
    isCurrent = true;
    perks = PerkManager::Version();
    return list;
}

void Ability::Activate(const glm::vec3& pos, Unit* source, Unit* target, bool isPlayer) {
    effectOnActivate.Spawn(pos);
    if (target != nullptr && !alwaysUseAOE) {
        if (!target->IsDestroyed())
            target->ApplyAttack(*AttackInfo::FromAbility(*this, *target, false, source, nullptr));
        return;
    }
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
    f("targetType", targetType)("alwaysUseAOE", alwaysUseAOE)("stats", stats);
    f("effectOnActivate", effectOnActivate)("effectOnTarget", effectOnTarget)("hideInInspector", hideInInspector);
}

} // namespace TDCore
