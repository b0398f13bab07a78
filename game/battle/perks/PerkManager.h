#pragma once

#include "game/battle/perks/PerkSum.h"
#include "game/battle/perks/RscManager.h"
#include "game/core/singletons/SceneSingleton.h"

#include <array>
#include <map>

namespace TDCore {

class Effect;

/// The perks that each side has in this match, and what they change. If there is no manager, nothing is changed.
class PerkManager : public SceneSingleton<PerkManager> {
public:
    /// If true, a perk's own price is paid with the match's resources instead of `rsc`.
    bool useRscManagerForCost = false;
    int rsc = 0; ///< The perks' own resource.
    std::vector<int> unavailablePrefabIDList;
    bool carryOver = false; ///< If false, `CachedProgress` saves nothing.

    /// Returns a number that changes with every purchase and every match. Everything that was calculated from the perks
    /// before is then out of date.
    static unsigned Version() { return version; }

    // ------------------------------------------------ buying
    /// Buys a perk for the player at its own price.
    static bool PurchasePerk(int id);
    /// Buys several perks for one price in hammers. With `useRsc`, the side must be able to pay, and also pays each
    /// perk's own price. Without it, the side gets the perks even if it can't pay.
    static bool PurchasePerkList(std::span<const int> ids, int cost, bool isPlayer, bool useRsc);
    /// Gives a perk to a side for free. `perk` must outlive the match.
    static void Grant(const Perk& perk, bool isPlayer);
    /// Gives the player the perks that come with this wave or an earlier one.
    static void WaveCleared(int wave);

    static bool IsPurchased(int id, bool isPlayer);
    static int GetPurchasedPerkCount(bool isPlayer);
    /// Adds to the perks' own resource. A negative amount is spent.
    static void GainRsc(int amount);
    /// Saves the player's perks and the perks' resource in `TDSave`.
    static void CachedProgress();

    // ------------------------------------------------ effects of the perks
    /// These references are valid until `Version` changes.
    static const PerkSum& OfTower(int prefabID, bool isPlayer);
    static const PerkSum& OfAbility(int prefabID, bool isPlayer);
    static void ModifyEffect(Effect& effect, bool isPlayer);

    // These return the ids of effects that perks use instead of a unit's own on-hit effects, or in addition to them. If
    // there are none, they return nullptr.
    static const std::vector<int>* GetUnitOverrideOnHitEff(int prefabID, bool isPlayer);
    static const std::vector<int>* GetUnitAppendOnHitEff(int prefabID, bool isPlayer);
    /// Returns the options that perks have unlocked for upgrading the player's towers of this kind: up to `count`, or
    /// more if several perks have unlocked some.
    static std::vector<int> GetTowerUpgradeUnlockedList(int prefabID, int count);

    // These include the perks of both sides.
    static float ApplyRscGain(RscManager::GainType type, std::size_t kind, float amount);
    static int GetLifeGainOnWaveCleared(int gain) { return Available() ? Instance()->lifeOfWave.Apply(gain) : gain; }
    static int GetAbRscGainOnWaveCleared(int gain) {
        return Available() ? Instance()->abilityRscOfWave.Apply(gain) : gain;
    }

    void OnCreate() override;
    void OnDestroy() override;
    void Describe(engine::Fields& f) override;

private:
    struct Side {
        std::vector<const Perk*> bought;
        std::map<int, PerkSum> towers, abilities; // calculated when first needed
    };
    /// How perks change one kind of gain, for each resource.
    struct GainChange {
        std::vector<float> add, mul;
        void Include(const Perk& perk);
    };
    struct WaveGainChange {
        int add = 0;
        float mul = 1;
        void Include(const Perk& perk);
        int Apply(int gain) const;
    };

    Side& Of(bool isPlayer) { return sides[isPlayer ? 0 : 1]; }
    GainChange& Of(RscManager::GainType type) { return gains.at(static_cast<std::size_t>(type)); }
    bool Purchase(int id, bool isPlayer, bool useRsc);
    bool Pay(const Perk& perk, bool isPlayer);
    void CarryOut(const Perk& perk);

    inline static unsigned version = 0;
    std::array<Side, 2> sides;
    std::array<GainChange, 4> gains;
    WaveGainChange lifeOfWave, abilityRscOfWave;
};

} // namespace TDCore
