#include "game/battle/perks/AbilityManager.h"

#include "game/battle/units/databases/Ability_DB.h"

#include <algorithm>

namespace TDCore {

static const engine::Registered<AbilityManager> registered;

engine::Ref<AbilityManager> AbilityManager::instance;

void AbilityManager::OnCreate() {
    instance = this;
    for (const auto& ability : Ability_DB::GetList()) {
        const bool available =
            std::ranges::find(unavailablePrefabIDList, ability->prefabID) == unavailablePrefabIDList.end();
        if (!available || ability->hideInInspector) continue;
        abilityList.push_back(*ability);
        abilityList.back().stats.VerifyBaseStats(false, false, true);
    }
}

Ability* AbilityManager::Find(int prefabID) {
    const auto found = std::ranges::find(abilityList, prefabID, &Ability::prefabID);
    return found != abilityList.end() ? &*found : nullptr;
}

void AbilityManager::ActivateAbility(Ability& ability, const glm::vec3& pos, Unit* source, Unit* target, bool isPlayer,
                                     float effectDuration) {
    if (effectDuration > 0 && effectDuration != ability.effectDurationOverride) {
        ability.effectDurationOverride = effectDuration;
        ability.ResetEffectList();
    }
    ability.Activate(pos, source, target, isPlayer);
}

void AbilityManager::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("unavailablePrefabIDList", unavailablePrefabIDList);
}

} // namespace TDCore
