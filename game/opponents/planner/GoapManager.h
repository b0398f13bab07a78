#pragma once

#include "game/battle/match/flow/SideDriver.h"
#include "game/opponents/planner/Agent.h"
#include "game/opponents/planner/AiActionMerge.h"
#include "game/opponents/planner/Bargains.h"

namespace TDCore {

/// The bot that plans: it merges what is worth merging, and spends its hammers on the tower or upgrade that seems
/// cheaper for what it brings. It pays what a player pays. `PlannerActions` has its moves.
class GoapManager : public SideDriver {
public:
    static constexpr double secondsBetweenThoughts = 0.25;
    static constexpr int goalWithoutLoadout = 10;

    enum Fact : Facts {
        // What is so.
        BoardFull = 1 << 0,
        IdealLayoutAchieved = 1 << 1,
        SavingMoneyDoNotBuy = 1 << 2,
        CanPayTower = 1 << 3,
        CanPayUpgrade = 1 << 4, ///< And the next tower too.
        CanPayBargain = 1 << 5,
        UpgradeIsDue = 1 << 6,
        // What it wants, again and again.
        Merged = 1 << 7,
        Invested = 1 << 8,
        LookedAround = 1 << 9,
    };

    /// It buys only while a card of its deck is built for one of these ends.
    std::vector<BuildStrategy> allowedTowerTypes = Strategies::AllBuildStrategies();

    BotView view;
    Agent agent;
    std::optional<AiActionMerge> mergeTower;     ///< The latest choices.
    std::optional<AiActionUpgrade> upgradeTower; ///< The one that brings most,
    std::optional<AiActionUpgrade> bargain;      ///< and one that brings more for its price than a tower.
    bool bossrollFinished = false;

    bool WantsAnyTower() const;
    /// Looks at its board, and chooses its upgrades.
    void GoapAnalysis();
    void Set(Fact fact, bool holds) { agent.world = holds ? agent.world | fact : agent.world & ~fact; }
    engine::Random& Chance() { return chance; }

    void OnCreate() override;

private:
    void Play() override;
    void Init();
    void FetchGoalCounts();
    void GetBestTowerToUpgradeCost();
    engine::Routine HandleRefills();
    void OnBossRolled(const std::string& title);

    Bargains bargains;
    bool initialized = false, isRefilling = false;
    double nextAnalysis = 0, nextThought = 0;
};

} // namespace TDCore
