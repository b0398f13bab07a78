#include "game/battle/units/onhit/ChainDamage.h"

#include "engine/drawing/Audience.h"
#include "game/battle/looks/effects/ChainedDamageVis.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/attack/AttackInfo.h"
#include "game/battle/units/unit/Unit.h"
#include "game/battle/units/unit/UnitList.h"

#include <algorithm>

namespace TDCore {

static const engine::Registered<ChainDamage> registeredChainDamage;

float ChainDamage::GetChainDamage(const AttackInfo& attack, int link) const {
    if (!decayChainDamage || chainCount <= 1) return attack.aoeDamageBase * chainDamageMultiplier;
    double left = 1; // a loop, because std::pow differs in the last bit between platforms
    for (int i = 0; i < link; ++i) left *= chainDamageMultiplier;
    return attack.aoeDamageBase * static_cast<float>(left);
}

/// Finds the creeps nearest to a unit. The unit itself is one of them. In co-op, a side's chains reach creeps on the
/// other path once they are past its second waypoint.
static void FindNearest(std::vector<Unit*>& found, const Unit& unit, const Unit& source, int count) {
    static std::vector<float> distances; // of the creeps in `found`
    distances.clear();
    const glm::vec3 centre = unit.GetPos();
    const bool coop = GameControl::IsCoopMode(), side = coop ? source.IsPlayer : unit.IsPlayer;
    for (Unit* other : ActiveUnits::GetActiveUnitList()) {
        if (other->IsPlayer != side && !(coop && other->GetWPIdx() > 1)) continue;
        const float distance = glm::distance(centre, other->GetPos());
        if (std::ssize(found) >= count && (count <= 0 || distance >= distances.back())) continue;
        // If two creeps are equally far away, the one that was spawned earlier comes first.
        const auto place = std::ranges::upper_bound(distances, distance);
        found.insert(found.begin() + (place - distances.begin()), other);
        distances.insert(place, distance);
        if (std::ssize(found) <= count) continue;
        found.pop_back();
        distances.pop_back();
    }
}

void ChainDamage::OnHit(Unit& source, Unit& target, AttackInfo& attack) {
    if (onlyChainOnUniqueSO && !source.showUniqueShootObject) return;
    if (scaleChainCountWithStars) chainCount = source.level + 1;
    UnitList chain;
    FindNearest(*chain, target, source, chainCount);

    if (engine::Audience::IsThere() && chainedDamageVis && !chain.empty()) {
        engine::SceneObject* look =
            ObjectPoolManager::Spawn(*chainedDamageVis, target.GetPos(), {1, 0, 0, 0}, chainSeconds);
        if (auto* visual = look->GetComponent<ChainedDamageVis>()) visual->InitializeChainedDamageVis(*chain);
    }

    const float first = GetChainDamage(attack, 0);
    for (std::size_t link = 1; link < chain.size(); ++link) {
        const AttackPtr jump = AttackInfo::FromUnit(source, *chain[link], false);
        jump->damage = GetChainDamage(attack, static_cast<int>(link));
        chain[link]->ApplyAttack(*jump);
    }
    if (!applyChainDamageToFirstTarget) return;
    attack.damage += first;
    attack.aoeDamageBase += first;
}

void ChainDamage::Describe(engine::Fields& f) {
    OnHitBehaviour::Describe(f);
    f("chainDamageMultiplier", chainDamageMultiplier)("chainCount", chainCount);
    f("scaleChainCountWithStars", scaleChainCountWithStars)("decayChainDamage", decayChainDamage);
    f("applyChainDamageToFirstTarget", applyChainDamageToFirstTarget)("onlyChainOnUniqueSO", onlyChainOnUniqueSO);
    f("chainedDamageVis", chainedDamageVis);
}

} // namespace TDCore
