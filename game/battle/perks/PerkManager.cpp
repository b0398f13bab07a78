/*
 * Records which perks each side has and answers what they change. A purchase runs from `Purchase`
 * through `Pay` to `Grant`, which stores the perk, drops the side's cached sums, raises the
 * version and lets `CarryOut` apply immediate effects. Perks for towers and abilities are summed
 * up per id on the first request, those for effects are gathered on each request, and changes to
 * gains are kept as running totals. Without a manager, the static queries answer as if nobody had
 * perks.
 */
#include "game/battle/perks/PerkManager.h"

#include "engine/core/Task.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/scripts/kinds/AtomicTower.h"
#include "game/battle/looks/AudioBridge.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/AbilityManager.h"
#include "game/battle/perks/TDSave.h"
#include "game/battle/units/databases/Perk_DB.h"
#include "game/battle/units/stats/Rounding.h"
#include "game/core/texts/LocText.h"

namespace TDCore {

using GainType = RscManager::GainType;
using PerkType = Perk::PerkType;

static const engine::Registered<PerkManager> registeredPerkManager;

void PerkManager::OnCreate() {
    SceneSingleton::OnCreate();
    engine::Task::Run([] { Perk_DB::GetList(); }); // read early, so that the match doesn't wait for it
    // Lists that were cached under an earlier manager, such as those in `Ability`, become outdated
    // through the new version.
    ++version;
    carryOver |= TDSave::CarriesAll();
    // The neutral values are 0 for sums and 1 for factors. `GainChange::Include` goes by the
    // length of `add`, so the lists need their full length before the first perk is included.
    for (GainChange& change : gains) {
        RscManager::MatchRscList(change.add, 0);
        RscManager::MatchRscList(change.mul, 1);
    }
}

// From here on, queries return no perks, so lists that were cached with perks must not be used any
// longer.
void PerkManager::OnDestroy() { ++version; }

// ---------------------------------------------------------------- buying

static bool Refuse(bool isPlayer) {
    // Only the player sees a message; for the other side, the purchase just fails.
    if (isPlayer) GameControl::InvalidAction(LocText("txtInsufficientResource").Get());
    return false;
}

bool PerkManager::PurchasePerk(int id) { return Available() && Instance()->Purchase(id, true, true); }

bool PerkManager::PurchasePerkList(std::span<const int> ids, int cost, bool isPlayer, bool useRsc) {
    if (!Available()) return false;
    if (useRsc && !RscManager::HasSufficientRsc(cost, isPlayer)) return Refuse(isPlayer);
    for (const int id : ids) Instance()->Purchase(id, isPlayer, useRsc);
    if (cost != 0) RscManager::SpendRsc(cost, isPlayer);
    return true;
}

bool PerkManager::Purchase(int id, bool isPlayer, bool useRsc) {
    // A perk that the side already has counts as success and costs nothing, so repeated calls do
    // no harm. The conditions in `Perk::GetStatus` aren't checked here.
    if (IsPurchased(id, isPlayer)) return true;
    const auto perk = Perk_DB::GetPrefab(id);
    if (!perk || std::ranges::count(unavailablePrefabIDList, id) != 0) {
        engine::Log::Error("Perk {} isn't available in this match", id);
        return false;
    }
    // Payment comes first, so a refused purchase leaves no trace among the side's perks.
    if (useRsc && !Pay(*perk, isPlayer)) return Refuse(isPlayer);
    Grant(*perk, isPlayer);
    if (useRsc && isPlayer) AudioBridge::OnPerkPurchased();
    return true;
}

bool PerkManager::Pay(const Perk& perk, bool isPlayer) {
    if (useRscManagerForCost) return RscManager::SpendRsc(perk.costRsc, isPlayer);
    // Having exactly the price is enough: with 5 left, a perk for 5 can be bought and leaves 0.
    if (perk.cost > rsc) return false;
    GainRsc(-perk.cost);
    return true;
}

/// Immediately adds a perk's hit points and shield to all towers on both boards, even if the perk isn't for them.
static void TopUpTowers(const Perk& perk) {
    const auto added = [&](const UnitTower& tower, Stat stat) {
        const float value = perk.effect.stats.*stat;
        // A perk that lowers a stat takes nothing away from towers that are already standing.
        if (!perk.IsMultiplier()) return std::max(value, 0.0f);
        return value > 1 ? tower.statsList.at(tower.level).*stat * value : 0;
    };
    for (UnitTower* tower : TowerManager::GetActiveTowerList()) {
        if (tower->IsDestroyed()) continue;
        tower->hp += added(*tower, &Stats::hp);
        tower->sh += added(*tower, &Stats::sh);
        if (tower->object->GetComponentInChildren<AtomicTower>() != nullptr)
            (perk.IsMultiplier() ? AtomicTower::SetPivotMul : AtomicTower::SetPivotMod)(perk.effect.stats.pivotSpeed);
    }
}

// Stores a pointer to the perk, not a copy, so the perk must outlive the match. Doesn't look for
// duplicates, unlike `Purchase`: a perk that is granted twice counts twice.
void PerkManager::Grant(const Perk& perk, bool isPlayer) {
    if (!Available()) return;
    Side& side = Instance()->Of(isPlayer);
    side.bought.push_back(&perk);
    // The sums were built from the old list of perks. Clearing them ends the validity of
    // references that `OfTower` and `OfAbility` have returned for this side.
    side.towers.clear();
    side.abilities.clear();
    // Raised before `CarryOut`, so that code which it calls already works with the new perk.
    ++version;
    Instance()->CarryOut(perk);
}

// Runs once for each granted perk. One-time gains are paid out at once, while changes to later
// gains are folded into totals that `ApplyRscGain` and `WaveGainChange::Apply` use.
void PerkManager::CarryOut(const Perk& perk) {
    switch (perk.type) {
    case PerkType::ModifyTower: return TopUpTowers(perk);
    case PerkType::GainLife: return GameControl::GainLife(Rounding::ToInt(perk.gain), true);
    case PerkType::LifeCap: return GameControl::ModifyLifeCap(Rounding::ToInt(perk.gain), true);
    case PerkType::LifeRegen:
        (perk.IsMultiplier() ? GameControl::Instance()->lifeRegenMul : GameControl::Instance()->lifeRegen) += perk.gain;
        return;
    case PerkType::LifeGainWaveCleared: return lifeOfWave.Include(perk);
    case PerkType::GainRsc: return RscManager::GainRsc(perk.gainList, GainType::Generic, true);
    case PerkType::RscRegen:
        return (perk.IsMultiplier() ? RscManager::ModifyRegenMulRate : RscManager::ModifyRegenModRate)(perk.gainList);
    case PerkType::RscGain: return Of(GainType::Generic).Include(perk);
    case PerkType::RscGainCreepDestroyed: return Of(GainType::CreepKilled).Include(perk);
    case PerkType::RscGainWaveCleared: return Of(GainType::WaveCleared).Include(perk);
    case PerkType::RscGainResourceTower: return Of(GainType::RscTower).Include(perk);
    case PerkType::NewAbility: return AbilityManager::AddAbility(perk.newAbilityPID, perk.replaceAbilityPID);
    case PerkType::AbilityRscCap:
        if (perk.IsMultiplier())
            return AbilityManager::MultiplyRscCap(static_cast<float>(Rounding::HalfToEvenInt(perk.gain)));
        return AbilityManager::ModifyRscCap(Rounding::HalfToEvenInt(perk.gain));
    case PerkType::AbilityRscRegen:
        return (perk.IsMultiplier() ? AbilityManager::ModifyRscRegenMultiplier
                                    : AbilityManager::ModifyRscRegen)(perk.gain);
    case PerkType::AbilityRscGainWaveCleared: return abilityRscOfWave.Include(perk);
    default: return; // other perks have no immediate effect, and are looked up when needed
    }
}

void PerkManager::WaveCleared(int wave) {
    if (!Available()) return;
    // Compares with `>=`, so a perk whose wave has passed is still granted, and those already
    // owned end early in `Purchase`. Unavailable perks are filtered out here because `Purchase`
    // would log an error for them after every wave.
    for (const auto& perk : Perk_DB::GetList())
        if (perk->autoUnlockOnWave >= 1 && wave >= perk->autoUnlockOnWave &&
            std::ranges::count(Instance()->unavailablePrefabIDList, perk->prefabID) == 0)
            Instance()->Purchase(perk->prefabID, true, false);
}

bool PerkManager::IsPurchased(int id, bool isPlayer) {
    return Available() && std::ranges::count(Instance()->Of(isPlayer).bought, id, &Perk::prefabID) != 0;
}

int PerkManager::GetPurchasedPerkCount(bool isPlayer) {
    return Available() ? static_cast<int>(Instance()->Of(isPlayer).bought.size()) : 0;
}

void PerkManager::CachedProgress() {
    if (!Available() || !Instance()->carryOver) return;
    TDSave::cachedRsc = Instance()->rsc;
    for (const Perk* perk : Instance()->Of(true).bought)
        if (std::ranges::count(TDSave::cachedPurchasedIDList, perk->prefabID) == 0)
            TDSave::cachedPurchasedIDList.push_back(perk->prefabID);
}

void PerkManager::GainRsc(int amount) {
    // An amount of 0 raises no event.
    if (!Available() || amount == 0) return;
    Instance()->rsc += amount;
    onPerkRscChangedE(Instance()->rsc);
}

// ---------------------------------------------------------------- towers, abilities and effects

static const PerkSum& SumOf(std::map<int, PerkSum>& known, const std::vector<const Perk*>& bought, PerkType type,
                            int prefabID) {
    // The insertion doubles as the lookup: `isNew` is true only for the first request, and an id
    // without matching perks keeps its empty sum. A `std::map` doesn't move its elements when
    // others are added, so the returned reference stays valid until `Grant` clears the map.
    const auto [sum, isNew] = known.try_emplace(prefabID);
    if (isNew)
        for (const Perk* perk : bought)
            if (perk->type == type && perk->CheckID(prefabID)) sum->second.Include(*perk);
    return sum->second;
}

static const PerkSum& NoPerks() {
    // Callers receive references, so the empty sum has to outlive the call.
    static const PerkSum none;
    return none;
}

const PerkSum& PerkManager::OfTower(int prefabID, bool isPlayer) {
    if (!Available()) return NoPerks();
    Side& side = Instance()->Of(isPlayer);
    return SumOf(side.towers, side.bought, PerkType::ModifyTower, prefabID);
}

const PerkSum& PerkManager::OfAbility(int prefabID, bool isPlayer) {
    if (!Available()) return NoPerks();
    Side& side = Instance()->Of(isPlayer);
    return SumOf(side.abilities, side.bought, PerkType::ModifyAbility, prefabID);
}

// Returns nullptr if no perk overrides the effects. Otherwise the pointer leads into the cached
// sum, so it must not be kept beyond the side's next `Grant`.
const std::vector<int>* PerkManager::GetUnitOverrideOnHitEff(int prefabID, bool isPlayer) {
    const std::vector<int>& ids = OfTower(prefabID, isPlayer).overrideOnHit;
    return ids.empty() ? nullptr : &ids;
}

const std::vector<int>* PerkManager::GetUnitAppendOnHitEff(int prefabID, bool isPlayer) {
    const std::vector<int>& ids = OfTower(prefabID, isPlayer).appendOnHit;
    return ids.empty() ? nullptr : &ids;
}

void PerkManager::ModifyEffect(Effect& effect, bool isPlayer) {
    if (!Available()) return;
    const auto covers = [&](const Perk* perk) {
        return perk->type == PerkType::ModifyEffect && perk->CheckID(effect.prefabID);
    };
    const std::vector<const Perk*>& bought = Instance()->Of(isPlayer).bought;
    // An effect that no perk covers is left untouched.
    if (std::ranges::none_of(bought, covers)) return;

    // Additions and factors are collected apart, so the order of purchase doesn't matter. A value
    // of 2 with a change of +1 and a factor of 1.5 becomes 4.5, even if the factor was bought
    // first.
    Effect modifier, multiplier;
    modifier.SetAsModifier(true);
    multiplier.SetAsMultiplier(true);
    for (const Perk* perk : bought) {
        if (!covers(perk)) continue;
        if (perk->IsMultiplier()) multiplier.ApplyMultiplier(perk->effect);
        else modifier.ApplyModifier(perk->effect);
        // Stunning is a flag, so a single perk that sets it is enough.
        effect.stun |= perk->effect.stun;
    }
    effect.ApplyModifier(modifier);
    effect.ApplyMultiplier(multiplier);
}

std::vector<int> PerkManager::GetTowerUpgradeUnlockedList(int prefabID, int count) {
    std::vector<int> unlocked;
    if (!Available()) return unlocked;
    for (const Perk* perk : Instance()->Of(true).bought) {
        if (perk->type != PerkType::UnlockTowerUpgrade || !perk->CheckID(prefabID)) continue;
        for (const int id : perk->towerUpgradeList) {
            // Several perks may unlock the same upgrade, which is listed once, at the position of
            // the perk that was bought first.
            if (std::ranges::count(unlocked, id) != 0) continue;
            unlocked.push_back(id);
            if (std::ssize(unlocked) == count) break;
        }
    }
    return unlocked;
}

// ---------------------------------------------------------------- gains

void PerkManager::GainChange::Include(const Perk& perk) {
    // A list of another length is ignored, and `gain` then applies alone to every resource. With a
    // `gain` of 1.5 and a list of 1 and 2, the factors are 1.5 and 3. Added amounts lose their
    // fractions one by one: a `gain` of 2.7 and an entry of 0.5 add 2.
    const bool hasList = perk.gainList.size() == add.size();
    for (std::size_t kind = 0; kind < add.size(); ++kind) {
        if (perk.IsMultiplier()) mul[kind] *= perk.gain * (hasList ? perk.gainList[kind] : 1);
        else add[kind] += std::trunc(perk.gain) + (hasList ? std::trunc(perk.gainList[kind]) : 0);
    }
}

float PerkManager::ApplyRscGain(GainType type, std::size_t kind, float amount) {
    if (!Available()) return amount;
    const GainChange &all = Instance()->Of(GainType::Generic), &own = Instance()->Of(type);
    // For generic gains, `all` and `own` are the same object, so the formula below would count its
    // changes twice.
    if (type == GainType::Generic) return (amount + all.add.at(kind)) * all.mul.at(kind);
    // Additions come before factors. A gain of 10 with additions of 2 and 3 and factors of 1.5 and
    // 2 becomes 15 * 3 = 45.
    return (amount + all.add.at(kind) + own.add.at(kind)) * (own.mul.at(kind) * all.mul.at(kind));
}

void PerkManager::WaveGainChange::Include(const Perk& perk) {
    if (perk.IsMultiplier()) mul *= perk.gain;
    else add += Rounding::HalfToEvenInt(perk.gain);
}

int PerkManager::WaveGainChange::Apply(int gain) const {
    // Unlike in `ApplyRscGain`, the addition isn't multiplied: a gain of 10 with a factor of 1.5
    // and an addition of 3 gives 18. Only the product is rounded, with halves going to the even
    // number, so 2.5 becomes 2.
    return add + Rounding::HalfToEvenInt(mul * static_cast<float>(gain));
}

void PerkManager::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("useRscManagerForCost", useRscManagerForCost)("rsc", rsc)("unavailablePrefabIDList", unavailablePrefabIDList);
    f("carryOver", carryOver);
}

} // namespace TDCore
