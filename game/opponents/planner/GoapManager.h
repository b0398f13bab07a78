#pragma once

#include "game/battle/match/flow/SideDriver.h"
#include "game/opponents/planner/Agent.h"
#include "game/opponents/planner/AiActionMerge.h"
#include "game/opponents/planner/Bargains.h"

namespace TDCore {

/// The bot that plans. It makes worthwhile merges, and spends its hammers on the tower or upgrade that seems better
/// value. It pays the same prices as a player. Most of its moves are in `PlannerActions`.
class GoapManager : public SideDriver {
public:
    static constexpr double secondsBetweenThoughts = 0.25;
    static constexpr int goalWithoutLoadout = 10;

    enum Fact : Facts {
        // Facts that decide which moves are possible.
        BoardFull = 1 << 0,
        IdealLayoutAchieved = 1 << 1,
        SavingMoneyDoNotBuy = 1 << 2,
        CanPayTower = 1 << 3,
        CanPayUpgrade = 1 << 4, ///< The bot can pay for an upgrade and the next tower.
        CanPayBargain = 1 << 5,
        UpgradeIsDue = 1 << 6,
        // Goals, which the bot reaches again and again.
        Merged = 1 << 7,
        Invested = 1 << 8,
        LookedAround = 1 << 9,
    };

    /// The bot only buys towers if a card of its deck has one of these strategies.
    std::vector<BuildStrategy> allowedTowerTypes = Strategies::AllBuildStrategies();

    BotView view;
    Agent agent;
    std::optional<AiActionMerge> mergeTower;     ///< The merge that was chosen last.
    std::optional<AiActionUpgrade> upgradeTower; ///< The upgrade with the highest `potentialDmg`.
    std::optional<AiActionUpgrade> bargain;      ///< An upgrade that is better value than a tower.
    bool bossrollFinished = false;

    bool WantsAnyTower() const;
    /// Looks at the board and chooses upgrades.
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
