#pragma once

#include "game/battle/fight/Stepped.h"
#include "game/core/singletons/SceneSingleton.h"

#include <span>
#include <vector>

namespace TDCore {

/// The resources that both sides gain and spend in a match. A list holds one amount for each kind, hammers first.
/// Without a manager both sides have nothing and gain nothing.
class RscManager : public SceneSingleton<RscManager, Stepped> {
public:
    /// Perks change each kind of gain by itself.
    enum class GainType { Generic, CreepKilled, WaveCleared, RscTower };
    using Amounts = std::vector<float>;

    float sellValueMultiplier = 1;
    bool carryOver = false;             ///< The player begins with what `CachedRsc` has kept of the level before.
    bool regenerateRsc = false;         ///< Both sides gain the same, all the time:
    Amounts regenModList, regenMulList; ///< the product of these in a second.

    static std::span<const int> GetResourceList(bool isPlayer = true);
    /// Hammers.
    static int GetRscAmount(bool isPlayer);
    /// Hammers, those of the start included.
    static int GetTotalRscGained(bool isPlayer);
    static float GetSellMultiplier() { return Available() ? Instance()->sellValueMultiplier : 1; }

    static void GainRsc(const Amounts& gain, GainType type, bool isPlayer);
    static void GainRsc(std::span<const int, 2> gain, GainType type, bool isPlayer);
    static void GainRsc(int hammers, bool isPlayer, GainType type = GainType::Generic);
    /// A gain that only the master knows of. He tells the guest, so that it shows there too.
    static void GainBonusRsc(const Amounts& gain, GainType type, bool isPlayer);
    static void ConfirmBonusRscGain(const Amounts& gain, GainType type, bool isPlayer);

    /// An empty cost can always be paid.
    static bool HasSufficientRsc(const Amounts& cost, bool isPlayer);
    static bool HasSufficientRsc(int hammers, bool isPlayer) { return hammers <= GetRscAmount(isPlayer); }
    /// False, and nothing changes, when the side can't pay.
    static bool SpendRsc(const Amounts& cost, bool isPlayer);
    static bool SpendRsc(int hammers, bool isPlayer);

    /// What the master says that a side holds.
    static void SetRsc(const std::vector<int>& amounts, bool isPlayer, bool playEffect);

    static void CachedRsc();

    // Both add.
    static void ModifyRegenModRate(const Amounts& change);
    static void ModifyRegenMulRate(const Amounts& change);

    /// Brings a list to one entry for each kind of resource, filling up or dropping from the end.
    static void MatchRscList(Amounts& list, float fillValue);
    // Entry by entry. A list of another length changes nothing.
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
    Amounts onlyHammers; // kept, so that a gain allocates nothing
};

} // namespace TDCore
