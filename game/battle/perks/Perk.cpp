/*
 * Decides what a perk applies to and whether the player can buy it yet. `GetStatus` tests the
 * conditions in a fixed order and reports the first that isn't met, and `GetDespUnavailable` puts
 * that one into words. Both concern the player's side only.
 */
#include "game/battle/perks/Perk.h"

#include "game/battle/match/GameControl.h"
#include "game/battle/perks/PerkManager.h"
#include "game/battle/units/databases/Perk_DB.h"

namespace TDCore {

bool Perk::CheckID(int id) const {
    // This holds even for types that have no list of ids, so callers must compare the perk's type
    // as well, as `PerkManager` does.
    if (applyToAll) return true;
    const auto among = [id](const std::vector<int>& ids) { return std::ranges::find(ids, id) != ids.end(); };
    switch (type) {
    case PerkType::ModifyTower:
    case PerkType::UnlockTowerUpgrade: return among(towerPIDList);
    case PerkType::ModifyAbility: return among(abilityPIDList);
    case PerkType::ModifyEffect: return among(effectPIDList);
    case PerkType::ModifyPerkCost: return among(perkPIDList);
    default: return false;
    }
}

static bool PlayerHas(int perkId) { return PerkManager::IsPurchased(perkId, true); }

Perk::Status Perk::GetStatus() const {
    if (PlayerHas(prefabID)) return Status::Purchased;
    // An empty list of prerequisites passes.
    if (!std::ranges::all_of(prereq, PlayerHas)) return Status::PrereqNoMet;
    if (PerkManager::GetPurchasedPerkCount(true) < minPerkCount) return Status::InsufficientPP;
    // `waveIdx` counts from 0 and `minWave` from 1: at index 4, a perk with a `minWave` of 5
    // passes. Outside a match the wave counts as 0, so a `minWave` of 1 or more isn't met.
    if ((GameControl::Available() ? GameControl::Instance()->waveIdx + 1 : 0) < minWave)
        return Status::InsufficientWave;
    return minLevel > 0 ? Status::InsufficientLvl : Status::Ready; // every match counts as level 0
}

std::string Perk::GetDespUnavailable() const {
    switch (GetStatus()) {
    case Status::PrereqNoMet: {
        std::vector<std::string> names;
        // Names only the prerequisites that the player still lacks. Ids without a template are
        // left out.
        for (const int id : prereq)
            if (const auto missing = Perk_DB::GetPrefab(id); missing && !PlayerHas(id)) names.push_back(missing->name);
        return fmt::format("require {}", fmt::join(names, ", "));
    }
    case Status::InsufficientPP: return fmt::format("available after {} perks has been purchased", minPerkCount);
    case Status::InsufficientWave: return fmt::format("available after wave {}", minWave);
    case Status::InsufficientLvl: return "available in later game";
    default: return {};
    }
}

void Perk::Describe(engine::Fields& f) {
    TDItem::Describe(f);
    f("type", type)("effType", effType)("applyToAll", applyToAll);
    f("towerPIDList", towerPIDList)("abilityPIDList", abilityPIDList)("effectPIDList", effectPIDList);
    f("perkPIDList", perkPIDList)("effect", effect)("gain", gain)("gainList", gainList);
    f("costMul", costMul)("newAbilityPID", newAbilityPID)("replaceAbilityPID", replaceAbilityPID)("towerUpgradeList",
                                                                                                  towerUpgradeList);
    f("cost", cost)("costRsc", costRsc)("autoUnlockOnWave", autoUnlockOnWave);
    f("minLevel", minLevel)("minWave", minWave)("minPerkCount", minPerkCount)("prereq", prereq);
}

} // namespace TDCore
