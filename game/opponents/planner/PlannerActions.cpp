/*
 * Defines the moves from which the planning bot's agent can choose: merging, building, upgrading,
 * saving hammers and looking around. Each one names the facts it needs, those that forbid it and
 * the one it brings about, and gives a cost that makes it comparable with the others. Saving
 * brings about a fact that a purchase needs, which lets the two form a plan. The actions share the
 * bot's view and chosen merge and upgrades, and most refresh the analysis after acting.
 */
#include "game/opponents/planner/PlannerActions.h"

#include "game/battle/board/BoardQueries.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/fight/FightClock.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/opponents/planner/GoapManager.h"

namespace TDCore {
namespace {

using enum GoapManager::Fact;
using enum BasicAction::Status;

class BotAction : public BasicAction {
protected:
    BotAction(GoapManager& bot, Facts needs, Facts forbids, Facts gives)
        : BasicAction(needs, forbids, gives), bot(bot), view(bot.view) {}
    /// Returns a random pause in seconds, so that the bot hesitates like a person.
    float Between(float shortest, float longest) { return bot.Chance().Range(shortest, longest); }
    /// Updates the analysis immediately, because the bot may have changed the board itself.
    Status Done(bool success) {
        // This may replace or clear the chosen upgrades, so an action must be finished with its
        // choice before it calls `Done`. The facts about money aren't renewed here, but before the
        // next thought.
        bot.GoapAnalysis();
        return success ? Success : Failed;
    }

    GoapManager& bot;
    BotView& view;
};

class BuildAction : public BotAction {
public:
    // Half of the bots, decided once when the action is made, buy their first four towers in quick
    // succession.
    explicit BuildAction(GoapManager& bot)
        : BotAction(bot, CanPayTower, BoardFull | IdealLayoutAchieved | UpgradeIsDue | SavingMoneyDoNotBuy, Invested),
          spamBuyTowersAtStart(bot.Chance().NextDouble() > 0.5) {}

    // Asks for the board's state directly, because the `BoardFull` fact is only as recent as the
    // last analysis.
    bool IsUsable() override { return bot.WantsAnyTower() && !TowerManager::IsBoardFull(view.isPlayer); }
    float Cost() override {
        float sum = 0;
        for (const UnitTower* tower : view.Deck()) sum += tower->Level().cooldown * 100;
        // Divides the price by the deck's average cooldown times 100. With a price of 60 and an
        // average of 0.5, the cost is 60 / 50 = 1.2.
        return view.TowerPrice() > 0 ? view.TowerPrice() / (sum / view.Deck().size()) : 1;
    }
    Status Perform() override { return Done(TowerManager::BuyTower(view.isPlayer) == TowerManager::Purchase::Bought); }
    float CoolDownTime() override {
        return spamBuyTowersAtStart && view.Towers().size() < 4 ? Between(0.2f, 0.4f) : Between(0.3f, 2);
    }

private:
    const bool spamBuyTowersAtStart;
};

using Choice = std::optional<AiActionUpgrade>;

class UpgradeAction : public BotAction {
public:
    UpgradeAction(GoapManager& bot, const Choice& choice, Facts canPay, float costBalancingMultiplier)
        : BotAction(bot, canPay, SavingMoneyDoNotBuy, Invested), choice(choice),
          costBalancingMultiplier(costBalancingMultiplier) {}

    bool IsUsable() override {
        return choice && view.TowerPrice() >= Bargains::minTowerPrice &&
               choice->strategy != UpgradeStrategy::NeverUpgrade &&
               TowerUpgrades::PriceOf(view.isPlayer, choice->towerIndex);
    }
    /// Returns a cost that decreases as towers get more expensive.
    float Cost() override {
        // Relies on `IsUsable` having found a choice, since an empty one can't be dereferenced.
        const AiActionUpgrade& upgrade = *choice;
        // Avoids a division by zero and makes an upgrade without benefit a last resort.
        if (upgrade.potentialDmg == 0) return 100'000;
        // Falls from 8 at a price of 0 to 1 at 150 and above; a tower price of 75 gives 4.5. An
        // upgrade for 100 with multiplier 1.5, `potentialDmg` 600 and balancing 2 then costs 1.5 *
        // 100 * 4.5 / 600 * 2 = 2.25.
        const float againstTowers = 8 - 7 * std::clamp(view.TowerPrice() / 150.0f, 0.0f, 1.0f);
        return upgrade.GetCostMultiplier() * upgrade.cost * againstTowers / upgrade.potentialDmg *
               costBalancingMultiplier;
    }
    Status Perform() override { return Done(TowerUpgrades::Buy(view.isPlayer, choice->towerIndex)); }
    float CoolDownTime() override { return Between(0.4f, 3); }

private:
    // A reference to the bot's own member, so the action sees each new analysis. The bot has to
    // outlive it.
    const Choice& choice;
    const float costBalancingMultiplier; ///< Higher values make the bot prefer towers.
};

/// Waits until the bot can pay for a tower or an upgrade. The closer it is to the price, the lower this action's cost.
class SaveMoneyAction : public BotAction {
public:
    static constexpr float Min = 0.1f, Max = 5;

    /// If `upgrade` is null, saves for a tower.
    SaveMoneyAction(GoapManager& bot, Facts target, const Choice* upgrade = nullptr)
        : BotAction(bot, 0, 0, target), upgrade(upgrade) {}

    float Cost() override {
        // `Perform` compares the hammers with this stored price, so `Cost` has to run before it.
        actionCost = upgrade != nullptr ? upgrade->value().cost : view.TowerPrice();
        // Costs 5 without hammers, 2.55 with half the price and 0.1 with all of it. The lower
        // bound of 1 prevents a division by zero.
        return Max + (Min - Max) * std::clamp(view.Hammers() / std::max(actionCost, 1.0f), 0.0f, 1.0f);
    }
    // While this fact holds, building and upgrading are forbidden, so the savings aren't spent on
    // something else. `PostPerform` has to clear it, or both would stay blocked.
    void PrePerform() override { bot.Set(SavingMoneyDoNotBuy, true); }
    Status Perform() override { return actionCost <= view.Hammers() ? Success : Running; }
    void PostPerform() override { bot.Set(SavingMoneyDoNotBuy, false); }
    float CoolDownTime() override { return 2; }

private:
    const Choice* const upgrade;
    float actionCost = 0;
};

class MergeAction : public BotAction {
public:
    /// Merges below `urgentScore` usually wait for ten towers, and those below `fairScore` for a full board.
    static constexpr float urgentScore = 2000, fairScore = 100;
    static constexpr float dangerousWay = 5; ///< If a creep is this near the end, the bot merges faster.

    explicit MergeAction(GoapManager& bot) : BotAction(bot, 0, 0, Merged) {}

    /// Returns whether the bot should merge now, and chooses the merge.
    bool IsUsable() override {
        // Outside co-op, the bot doesn't merge until it knows the next boss.
        if (!bot.bossrollFinished && !GameControl::IsCoopMode()) return false;
        const std::vector<AiActionMerge> best = BestMerges();
        if (best.empty()) return false;
        const float score = best.front().GetScore();
        const auto towers = std::ssize(view.Towers());
        // A score of 500 with 8 towers passes in about one of ten tries, and with 10 towers it
        // passes each time.
        if (score < urgentScore && towers <= 9 && bot.Chance().NextDouble() > 0.1) return false;
        if (score < fairScore && (towers < BotView::fullBoard || !NeedsRoom())) return false;

        // The choice is stored for `Cost` and `Perform`, so both depend on this call. Equal scores
        // are decided at random.
        bot.mergeTower = best[bot.Chance().Range(0, static_cast<int>(best.size()))];
        const MergeStrategy strategy = bot.mergeTower->mergeStrategy;
        // During a boss wave only nukes go ahead, or hasty merges if the boss is a mage.
        return !BotView::IsBossWave() || strategy == MergeStrategy::Nuke ||
               (BotView::BossOfRoundIsMage() && IsHasty(strategy));
    }
    // `BestMerges` only returns scores above 0, so this can't divide by zero. A score of 100 costs
    // 0.01, less than saving ever does.
    float Cost() override { return 1 / bot.mergeTower->GetScore(); }

    Status Perform() override {
        const AiActionMerge& merge = *bot.mergeTower;
        // Read before the merge, which may use up the target tower. `CoolDownTime` needs it
        // afterwards.
        targetStrategy = BotView::GetMergeStrategy(merge.targetTower.Get());
        if (merge.mergeStrategy == MergeStrategy::Nuke) view.lastNukeTime = FightClock::Now();
        return Done(TowerManager::MergeTower(*merge.mergeTower, *merge.targetTower));
    }
    float CoolDownTime() override {
        float way = view.DistanceLeft();
        if (GameControl::IsCoopMode()) way = std::max(way, BotView::DistanceLeft(!view.isPlayer));
        if (way < dangerousWay) return 0.5f;
        const bool isNuke = targetStrategy == MergeStrategy::Nuke;
        if (IsHasty(targetStrategy) || (isNuke && BotView::IsBossWave())) return Between(0, 0.3f);
        if (!isNuke) return Between(0.4f, 3);
        // The sum of two pauses lies between 1 and 5 seconds, and lands near 3 more often than a
        // single draw would.
        const float first = Between(0.5f, 2.5f);
        return first + Between(0.5f, 2.5f);
    }

private:
    /// Two towers are stronger than the one that they merge into, so a less valuable merge waits until the bot can buy
    /// the next tower.
    bool NeedsRoom() const { return !bot.bargain && view.Hammers() >= view.TowerPrice(); }
    static bool IsHasty(MergeStrategy strategy) {
        return strategy == MergeStrategy::MergeImmediately || strategy == MergeStrategy::CloneMerge;
    }

    /// Returns the merges with the highest score above 0.
    std::vector<AiActionMerge> BestMerges() const {
        std::vector<AiActionMerge> best;
        for (const auto& [moved, target] : BoardQueries::MergeOptionsAvailable(view.isPlayer)) {
            const AiActionMerge merge(view, *moved, *target);
            // All merges in the list share one score, so the first stands for the rest. Scores of
            // 50, 80, 80 and 60 leave the two with 80.
            const float score = merge.GetScore(), soFar = best.empty() ? 0 : best.front().GetScore();
            if (score > soFar) best.clear();
            if (score > 0 && score >= soFar) best.push_back(merge);
        }
        return best;
    }

    MergeStrategy targetStrategy = MergeStrategy::NeverMerge;
};

class CheckLayoutAction : public BotAction {
public:
    explicit CheckLayoutAction(GoapManager& bot) : BotAction(bot, 0, 0, LookedAround) {}

    // Does nothing but refresh the analysis, so the bot's facts and choices stay current even when
    // it makes no other move.
    Status Perform() override { return Done(true); }
    float CoolDownTime() override { return static_cast<float>(bot.Chance().Range(2, 4)); }
};

} // namespace

std::vector<std::unique_ptr<BasicAction>> MakePlannerActions(GoapManager& bot) {
    std::vector<std::unique_ptr<BasicAction>> actions;
    actions.push_back(std::make_unique<MergeAction>(bot));
    actions.push_back(std::make_unique<BuildAction>(bot));
    // No action brings about `CanPayUpgrade`, so the bot doesn't save for this upgrade and takes
    // it only when the hammers are there. The two upgrades compute `potentialDmg` in different
    // ways, so their multipliers can't be compared directly.
    actions.push_back(std::make_unique<UpgradeAction>(bot, bot.upgradeTower, CanPayUpgrade, 8.2f));
    actions.push_back(std::make_unique<UpgradeAction>(bot, bot.bargain, CanPayBargain, 2.0f));
    actions.push_back(std::make_unique<SaveMoneyAction>(bot, CanPayTower));
    actions.push_back(std::make_unique<SaveMoneyAction>(bot, CanPayBargain, &bot.bargain));
    actions.push_back(std::make_unique<CheckLayoutAction>(bot));
    return actions;
}

} // namespace TDCore
