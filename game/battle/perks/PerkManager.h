#pragma once

#include "game/battle/perks/PerkSum.h"
#include "game/battle/perks/RscManager.h"
#include "game/core/singletons/SceneSingleton.h"

#include <array>
#include <map>

namespace TDCore {

class Effect;

/// The perks that each side has bought in this match, and what they change. Without a manager nothing is changed.
class PerkManager : public SceneSingleton<PerkManager> {
public:
    bool useRscManagerForCost = false; ///< Single perks cost the match's resources instead of `rsc`.
    int rsc = 0;                       ///< The perks' own resource.
    std::vector<int> unavailablePrefabIDList;
    bool carryOver = false; ///< Only then does `CachedProgress` keep anything.

    /// Changes with every purchase and with every match: what was worked out from the perks is then out of date.
    static unsigned Version() { return version; }

    // ------------------------------------------------ buying
    /// The player buys one perk at its price.
    static bool PurchasePerk(int id);
    /// Several perks for one price in hammers. With `useRsc` the side must be able to pay, and pays each perk's own
    /// price too; without it the side gets them anyway, and pays if it can.
    static bool PurchasePerkList(std::span<const int> ids, int cost, bool isPlayer, bool useRsc);
    /// A side gets a perk for nothing. The record must outlive the match.
    static void Grant(const Perk& perk, bool isPlayer);
    /// The player gets the perks that come with this wave.
    static void WaveCleared(int wave);

    static bool IsPurchased(int id, bool isPlayer);
    static int GetPurchasedPerkCount(bool isPlayer);
    /// A negative amount is spent.
    static void GainRsc(int amount);
    /// Hands the player's perks and their resource to `TDSave`.
    static void CachedProgress();

    // ------------------------------------------------ what they change
    /// Valid until `Version` changes.
    static const PerkSum& OfTower(int prefabID, bool isPlayer);
    static const PerkSum& OfAbility(int prefabID, bool isPlayer);
    static void ModifyEffect(Effect& effect, bool isPlayer);

    // Effect ids that perks put in the place of, or beside, those that a kind of unit has on its hits. None: no perk
    // does.
    static const std::vector<int>* GetUnitOverrideOnHitEff(int prefabID, bool isPlayer);
    static const std::vector<int>* GetUnitAppendOnHitEff(int prefabID, bool isPlayer);
    /// The first few of the other towers that the player may turn one of this kind into.
    static std::vector<int> GetTowerUpgradeUnlockedList(int prefabID, int count);

    // These have no side: what one buys, both gain by.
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
        std::map<int, PerkSum> towers, abilities; // worked out when first asked for
    };
    /// What perks do to a kind of gain, for each resource.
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
