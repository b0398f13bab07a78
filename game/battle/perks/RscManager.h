#pragma once

#include "game/battle/fight/Stepped.h"
#include "game/core/singletons/SceneSingleton.h"

#include <span>
#include <vector>

namespace TDCore {

/// The resources that both sides gain and spend in a match. Each list has one amount for each kind of resource, hammers
/// first. If there is no manager, both sides have nothing and gain nothing.
class RscManager : public SceneSingleton<RscManager, Stepped> {
public:
    /// Where a gain comes from. Some perks only change gains of one type.
    enum class GainType { Generic, CreepKilled, WaveCleared, RscTower };
    using Amounts = std::vector<float>;

    float sellValueMultiplier = 1;
    /// If true, the player starts with the resources that `CachedRsc` has kept from the previous level.
    bool carryOver = false;
    bool regenerateRsc = false;         ///< If true, both sides constantly gain the same amounts.
    Amounts regenModList, regenMulList; ///< The product of these is the gain per second.

    static std::span<const int> GetResourceList(bool isPlayer = true);
    /// Returns the side's hammers.
    static int GetRscAmount(bool isPlayer);
    /// Returns the number of hammers that the side has gained so far, including those at the start.
    static int GetTotalRscGained(bool isPlayer);
    static float GetSellMultiplier() { return Available() ? Instance()->sellValueMultiplier : 1; }

    static void GainRsc(const Amounts& gain, GainType type, bool isPlayer);
    static void GainRsc(std::span<const int, 2> gain, GainType type, bool isPlayer);
    static void GainRsc(int hammers, bool isPlayer, GainType type = GainType::Generic);
    /// Adds a gain that only the master knows of, and tells the guest about it.
    static void GainBonusRsc(const Amounts& gain, GainType type, bool isPlayer);
    static void ConfirmBonusRscGain(const Amounts& gain, GainType type, bool isPlayer);

    /// An empty cost can always be paid.
    static bool HasSufficientRsc(const Amounts& cost, bool isPlayer);
    static bool HasSufficientRsc(int hammers, bool isPlayer) { return hammers <= GetRscAmount(isPlayer); }
    /// Returns false and spends nothing if the side can't pay.
    static bool SpendRsc(const Amounts& cost, bool isPlayer);
    static bool SpendRsc(int hammers, bool isPlayer);

    /// Sets a side's resources. If `amounts` is too short, the remaining ones don't change.
    static void SetRsc(const std::vector<int>& amounts, bool isPlayer, bool playEffect);

    static void CachedRsc();

    // These add `change` to `regenModList` and `regenMulList`.
    static void ModifyRegenModRate(const Amounts& change);
    static void ModifyRegenMulRate(const Amounts& change);

    /// Resizes a list to one entry for each kind of resource. New entries get `fillValue`.
    static void MatchRscList(Amounts& list, float fillValue);
    // These change `list` entry by entry. They do nothing if the lists differ in length.
    static void ApplyModifier(Amounts& list, const Amounts& added);
    static void ApplyMultiplier(Amounts& list, const Amounts& factors);

    RscManager() : SceneSingleton(StepOrder::Resources) {}
    void OnCreate() override;
    void OnStart() override;
    void OnStep() override;
    void Describe(engine::Fields& f) override;

private:
    struct Account {
        std::vector<int> held, gained;
        void Add(std::size_t kind, int amount);
    };
    Account& Of(bool isPlayer) { return isPlayer ? player : opponent; }
    bool Fits(const Amounts& list) const;
    const Amounts& OnlyHammers(int hammers);
    void RscChanged(bool isPlayer, bool playEffect = true);

    Account player, opponent;
    Amounts regenCachedList;
    Amounts onlyHammers; // reused, so that a gain doesn't allocate
};

} // namespace TDCore
