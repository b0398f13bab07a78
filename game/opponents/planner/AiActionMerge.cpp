/*
 * Rates how much a bot gains by moving one of its towers onto another. The constructor of
 * AiActionMerge sets a cost that depends on the deck's size, and Valuation picks a formula by the
 * strategy of the moved tower. Many formulas scale the common result of Base by a factor whose
 * size works as a priority, so changing one factor shifts that merge against the others. A value
 * of 0 makes AiAction::GetScore return -1, which marks the merge as not worth doing.
 */
#include "game/opponents/planner/AiActionMerge.h"

#include "game/battle/board/TowerIDs.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/scripts/Neighbours.h"
#include "game/battle/fight/FightClock.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/unit/UnitList.h"
#include "game/battle/waves/SpawnManager.h"

namespace TDCore {
namespace {

using TowerIDs::TowerID;

constexpr float evenOddMergeValueOnBoost = 0.01f, evenOddMergeValueOffBoost = 0.2f;
constexpr float modifierTargetNearSupport = 1.05f, modifierMergeNearSupport = 0.8f;
constexpr float nextBossMergeModifier = 0.8f;
// Wildcards avoid towers with this strategy or a later one.
constexpr float firstDislikedStrategy = static_cast<int>(MergeStrategy::LastResort);

// How good each node is for an atomic tower and for a support tower, on the board at the far end. The road runs along
// the first five nodes and both sides.
constexpr std::array<int, BotView::fullBoard> atomicPositionScore{1000, 1100, 1300, 1400, 1800, 800, 100, 100,
                                                                  100,  1600, 700,  100,  100,  100, 1600};
// These are the numbers of direct neighbours on three rows of five nodes: 2 in a corner, 3 at an
// edge and 4 inside. AsSupport reads them as such.
constexpr std::array<int, BotView::fullBoard> supportPositionScore{2, 3, 3, 3, 2, 3, 4, 4, 4, 3, 2, 3, 3, 3, 2};

template <class Test> int CountOf(std::span<UnitTower* const> towers, Test test) {
    return static_cast<int>(std::ranges::count_if(towers, [&](const UnitTower* tower) { return test(*tower); }));
}

bool IsAny(auto value, auto... these) { return ((value == these) || ...); }

int AdjacentSupportStars(const UnitTower& tower) {
    return Neighbours::NumAdjacentTowerTypes(tower, std::array{TowerType::Support}, true);
}

int ChainLength(UnitTower& tower) { return static_cast<int>(Neighbours::GetChainedTowers(tower).size()); }

// Measures the chain as if the two towers had changed places. `consideredPos` is set on the real
// towers, so both must be reset before returning, or later calculations would go on using the
// imagined places.
int ChainLengthAfterSwap(UnitTower& tower, UnitTower& other) {
    tower.consideredPos = other.GetPos();
    other.consideredPos = tower.GetPos();
    const int length = ChainLength(tower);
    tower.consideredPos = other.consideredPos = std::nullopt;
    return length;
}

/// Calculates the value of a merge, by the strategy of the tower that is moved.
class Valuation {
public:
    Valuation(const BotView& bot, UnitTower& tower, UnitTower& target)
        : bot(bot), tower(tower), target(target), targetStrategy(BotView::GetMergeStrategy(&target)),
          same(bot.Count(tower)) {}

    float GetMergeValue(MergeStrategy strategy) const {
        using enum MergeStrategy;
        // Without goals for the layout there is nothing to compare the towers with, so no merge is
        // proposed.
        if (bot.layoutGoals.empty()) return 0;
        // Towers with these strategies act on others when they are moved themselves. Dropping a
        // tower with another strategy onto one is worth nothing, while the opposite direction gets
        // its own rating.
        if (strategy != targetStrategy && IsAny(targetStrategy, Swap, CloneMerge, HelperMerge, LastResort, Jolt))
            return 0;

        const float base = Base(true);
        switch (strategy) {
        case MergeImmediately:
        case RscGain: return base * 7000;
        // A chain of four or more is worth keeping, so taking a tower out of it counts a fifth.
        case MaximizeDamageChain: return ChainLength(tower) < 4 ? base : base / 5;
        case OnlyWantOne: return base * 900;
        case Swap:
            // Two equal towers merge if there are more of them than wanted or a recording was
            // being played. Otherwise the move is rated as an exchange of places.
            return tower.prefabID == target.prefabID && (bot.wasPlayingFromCassette || same > bot.Goal(target))
                       ? base * 1000
                       : SwapMergeValue();
        // The smaller weight makes the place of the moved tower count less than that of the
        // target.
        case MergeUnusedSupport: return base * AsSupport(tower, 0.1f) * AsSupport(target, 0.5f) * 800;
        case NeverMerge: return 0;
        case Wildcard: return WildcardValue(base);
        case CloneMerge: return CloneValue(base);
        case HelperMerge: return HelperValue(base);
        case SolarMerge: return HasTooManySuns(same) ? base * 1'000'000 : 0;
        case ComboMerge: return ComboValue();
        case Molotov: return bot.refillsHappening ? 0 : base * (BotView::BossOfRoundIsMage() ? 0.7f : 1) * 1000;
        case Saver:
        case Tide:
        case Conjurer:
        case Moonlight: return base * 1000;
        case Nuke: return NukeValue(base);
        // The factor is 1000 at level 0, 400 at level 2, and negative from level 4 on.
        case Ninja: return base * (1000 - 300 * target.level);
        case LastResort:
            return tower.prefabID == target.prefabID && tower.level == target.level ? base : LastResortValue();
        case Jolt: return tower.prefabID == target.prefabID ? base : JoltValue();
        default: return base;
        }
    }

private:
    /// Returns a higher value for towers with a low level, few upgrades, and more of their kind than the bot wants.
    float Base(bool mindsTarget) const {
        // Without upgrades, level 0 gives about 0.91, level 1 about 0.20 and level 2 about 0.11.
        // Each upgrade halves this, and a negative number of upgrades counts as none.
        const float byLevel =
            std::exp2(-std::max(bot.Upgrades(tower), 0)) * (std::exp2(-3 * (tower.level + 0.1f)) + 0.1f);
        const int surplus = same - bot.Goal(tower);
        const bool endsChain = mindsTarget && targetStrategy == MergeStrategy::MaximizeDamageChain;
        // Three towers too many give 150, and no surplus gives 0.15. If the target belongs to a
        // damage chain, a surplus counts as one, however large it is.
        const float byGoal = surplus > 0 ? 50.0f * (endsChain ? 1 : surplus) : 0.15f;
        // `mergeGoalWeight` blends the two: at 0 only the level matters, at 1 only the goal.
        float value = (1 - bot.mergeGoalWeight) * byLevel + bot.mergeGoalWeight * byGoal;

        const auto all = TowerManager::GetActiveTowerList();
        const auto fights = [](const UnitTower& each) { return Has(each.towerType, TowerTrait::DamageFocus); };
        const float fighters = static_cast<float>(CountOf(all, fights)) / all.size();
        // When fewer than half of the towers are fighters, merging onto one is less attractive. A
        // share of 0.3 gives a factor of 0.8, and the factor approaches 1 towards one half, so
        // there is no jump.
        if (mindsTarget && fighters < 0.5f && fights(target)) value *= fighters + 0.5f;

        value *= AiActionMerge::GetEvenOddsOnFieldModifier(bot);
        // The factors build up per star. Three stars beside the target give about 1.16, but three
        // beside the moved tower give about 0.51, because the merge takes it away from its
        // support.
        for (int stars = AdjacentSupportStars(target); stars > 0; --stars) value *= modifierTargetNearSupport;
        for (int stars = AdjacentSupportStars(tower); stars > 0; --stars) value *= modifierMergeNearSupport;
        // The factor is 1.1 without upgrades, 1 with one and 0.8 with three.
        value *= 1.1f - 0.1f * bot.Upgrades(target);
        if (bot.NextBossIs("golem") || bot.NextBossIs("dragon")) value *= nextBossMergeModifier;
        return IsSpareFlame() ? value * 5 : value;
    }

    // During refills, a flame is spare if the bot has at least four flames of its level, or no
    // Molotov50 of that level that it would have to be kept for.
    bool IsSpareFlame() const {
        const auto atItsLevel = [&](TowerID card) {
            return CountOf(bot.Towers(), [&](const UnitTower& each) {
                return each.PlayerInfoStaticId == static_cast<int>(card) && each.level == tower.level;
            });
        };
        return bot.refillsHappening && tower.PlayerInfoStaticId == static_cast<int>(TowerID::Flame0) &&
               (atItsLevel(TowerID::Flame0) > 3 || atItsLevel(TowerID::Molotov50) == 0);
    }

    int NodeOf(const UnitTower& each) const {
        if (each.nodeID >= BotView::fullBoard) return 0; // a tower beside the board counts as being in a corner
        // The player's side counts the nodes from the other end, so node 0 becomes 14 and node 4
        // becomes 10. The tables then fit both sides.
        return bot.isPlayer ? BotView::fullBoard - 1 - each.nodeID : each.nodeID;
    }
    float AsAtom(const UnitTower& each) const { return static_cast<float>(atomicPositionScore.at(NodeOf(each))); }

    /// Returns a higher value for a support tower in a corner or among weak towers, which should be merged soon.
    float AsSupport(const UnitTower& each, float weight) const {
        const int neighbours = supportPositionScore.at(NodeOf(each));
        const float byPlace = neighbours == 2 ? 1.2f : neighbours == 4 ? 0.99f : 1;
        // The curve falls from about 1.7 for worthless neighbours towards 0.2 for strong ones, and
        // passes 1 where `weight` times their value is 3. That is at 6 for a weight of 0.5 and at
        // 30 for 0.1.
        return byPlace * (1.6f / (std::pow(2.7f, weight * bot.EvaluateAdjacentTowers(each) - 3) + 1) + 0.2f);
    }

    // The target is the tower to be improved: it would take the place of the moved one. A Hybrid
    // tower needs a longer chain there, and one more link gives 3000.
    float SwapMergeValue() const {
        if (target.towerType == TowerType::Hybrid) {
            const int gain = ChainLengthAfterSwap(target, tower) - ChainLength(target);
            return gain > 0 ? gain * 1000.0f + 2000 : 0;
        }
        // A support tower should go where the neighbours are stronger. If they aren't, the checks
        // below still apply.
        if (Has(target.towerType, TowerTrait::Support) &&
            bot.EvaluateAdjacentTowers(tower) > bot.EvaluateAdjacentTowers(target))
            return 1100;
        if (target.towerType == TowerType::Gravity)
            return IsAny(NodeOf(target), 10, 5, 0, 1, 2, 3, 4, 9, 14) && IsAny(NodeOf(tower), 11, 12, 13, 14, 6, 7, 8)
                       ? 1200
                       : 0;
        // The difference of the two places: from node 6 to node 4 it is 1800 - 100 = 1700. It is
        // negative if the new place is worse.
        return target.towerType == TowerType::Atomic ? AsAtom(tower) - AsAtom(target) : 0;
    }

    float WildcardValue(float base) const {
        const bool deckHasHasty = std::ranges::any_of(bot.Deck(), [](const UnitTower* card) {
            return BotView::GetMergeStrategy(card) == MergeStrategy::MergeImmediately;
        });
        // If the deck has a card that merges immediately, wildcards are kept for towers of that
        // kind.
        if (deckHasHasty && targetStrategy != MergeStrategy::MergeImmediately) return 0;
        if (targetStrategy == MergeStrategy::NeverMerge) return 0;
        if (targetStrategy == MergeStrategy::Nuke) {
            // A nuke without creeps in range would be wasted. If neither the exit nor a boss is
            // pressing, the general rating below decides.
            const Crowd crowd = CrowdNear(target);
            if (crowd.count == 0) return 0;
            if (crowd.leastWay < 10 || BotView::IsBossWave()) return 10000;
        }
        // This relies on the order of MergeStrategy: the later a strategy is declared, the less it
        // is liked, down to 0 from LastResort on. Moving an entry changes what wildcards choose.
        const float liking = 1 - std::min(static_cast<float>(targetStrategy) / firstDislikedStrategy, 1.0f);
        if (bot.wasPlayingFromCassette || bot.Goal(target) < 6) return base * liking * 1000;
        // For a target with a goal of 6 or more, wildcards are saved until there are as many of
        // them as that goal.
        return same < bot.Goal(target) ? 0 : base * liking * 10;
    }

    // With a goal of 4, five or six suns are too many, but 7 is left alone as one of the counts to
    // keep.
    bool HasTooManySuns(int count) const { return count > bot.Goal(tower) && !IsAny(count, 1, 4, 7); }

    static int CountAt(int level, auto test) {
        return CountOf(TowerManager::GetActiveTowerList(),
                       [&](const UnitTower& each) { return each.level == level && test(each); });
    }
    static bool IsBuilder(const UnitTower& each) { return each.towerType == TowerType::Builder; }

    float CloneValue(float base) const {
        // Suns get a flat value without `base`, and only while they are below the goal and not at
        // one of the counts to keep.
        if (targetStrategy == MergeStrategy::SolarMerge) {
            const int suns = bot.Count(target);
            return suns < bot.Goal(tower) && !IsAny(suns, 1, 4, 7) ? 1'000'000 : 0;
        }
        if (IsAny(targetStrategy, MergeStrategy::CloneMerge, MergeStrategy::HelperMerge)) return 0;
        // With an even number of builders on this level, a builder is rated like other targets
        // further down.
        if (IsBuilder(target) && CountAt(tower.level, IsBuilder) % 2 == 1) return base * 3200;
        switch (target.towerType) {
        case TowerType::Atomic: return base * AsAtom(tower);
        case TowerType::Combo: return base * 3500;
        case TowerType::Nuke:
            return base * (BotView::IsBossWave() ? 4000 : SpawnManager::GetTimeToNextBoss() < 10 ? 2000 : 100);
        case TowerType::Growth: return base * 6500;
        case TowerType::Wolf: return base * (TowerManager::GetActiveTowerList(!bot.isPlayer).size() > 5 ? 2000 : 3000);
        default: break;
        }
        const int goal = bot.Goal(target);
        // At exactly the goal this gives 0. With a goal of 2 and four towers, the factor is 400.
        if (goal != 0 && same >= goal) return base * 200 * (same - goal);
        const UnitTower* mostWanted = nullptr;
        // On a tie the later card of the deck wins, because of `>=`.
        for (const UnitTower* card : bot.Deck())
            if (mostWanted == nullptr || bot.Goal(*card) >= bot.Goal(*mostWanted)) mostWanted = card;
        return base * (mostWanted != nullptr && mostWanted->prefabID == target.prefabID ? 10000 : 6000);
    }

    float HelperValue(float base) const {
        const auto isTurret = [](const UnitTower& each) { return each.IsTurret(); };
        // The first case that fits decides, so the order of these checks is part of the rating.
        if (target.towerType == TowerType::Growth) return 3000;
        if (target.mergeEffect == MergeEffect::Supplement) return 0;
        // A builder is worth raising only if another one already stands one level above the moved
        // tower.
        if (IsBuilder(target)) return CountAt(tower.level + 1, IsBuilder) > 0 ? base * 1000 : 0;
        if (target.towerType == TowerType::Atomic) return base * AsAtom(target);
        if (isTurret(target)) return base * 1200;
        return Has(target.towerType, TowerTrait::Support) ? base * 300 * bot.EvaluateAdjacentTowers(target)
                                                          : base * 600;
    }

    float ComboValue() const {
        const int merges = TowerManager::GetComboTowerMergeCount(bot.isPlayer);
        // Early merges are worth the most: 800 for the first, 400 after four and 200 after eight.
        // The state of the board plays no part in this.
        if (merges < 10 || bot.wasPlayingFromCassette) return 800 * std::exp2(-merges / 4.0f);
        // From ten merges on, a merge has to wait until there are at least as many of these towers
        // as there are layout goals.
        return same < std::ssize(bot.layoutGoals) ? 0 : Base(false);
    }

    /// If nothing else is possible on a full board, the weakest tower makes room for one that the bot can pay for.
    float LastResortValue() const {
        // Making room helps only if a new tower can be bought at once, and a target above level 1
        // is too good to give up.
        if (target.level > 1 || bot.Hammers() < bot.TowerPrice()) return 0;
        // For towers with a value of 0 or more the result is at most 0.001, so usual merges come
        // first. The weakest target gets the highest value.
        return 0.001f / (bot.EvaluateTower(target) + 1);
    }

    /// Returns the value of charging `target`. Only towers that will stay on the board should get a charge.
    float JoltValue() const {
        if (!target.IsTurret() || target.level <= tower.level) return 0;
        // The limit of 300 is reached at a tower value of 30.
        return std::min(10 * bot.EvaluateTower(target), 300.0f);
    }

    struct Crowd {
        int count = 0;
        float leastWay = std::numeric_limits<float>::max(); ///< The shortest way that a creep has left to its exit.
    };
    // Without creeps in range, `leastWay` stays at the largest float, so callers look at `count`
    // first.
    static Crowd CrowdNear(const UnitTower& each) {
        UnitList creeps;
        ActiveUnits::GetUnitsWithinRange(*creeps, each);
        Crowd crowd;
        for (const Unit* creep : *creeps) crowd = {crowd.count + 1, std::min(crowd.leastWay, creep->GetDistToEnd())};
        return crowd;
    }

    /// Returns a high value in boss waves and when creeps are near the exit, so that the bot saves its nukes for them.
    float NukeValue(float base) const {
        const Crowd crowd = CrowdNear(tower);
        if (crowd.count == 0) return 0;
        // This comes before the reductions below, so in a boss wave neither the last nuke nor the
        // target's level holds the bot back.
        if (BotView::IsBossWave()) return base * 50'000;
        const bool isCoop = GameControl::IsCoopMode();
        const double since = FightClock::Now() - bot.lastNukeTime;
        if (!isCoop && target.level >= 1) base *= 0.01f;
        // The reductions multiply: right after a nuke both apply and leave 0.0001, and from 1 to
        // 3.5 only the second applies.
        if (since < 1) base *= 0.01f;
        if (since < 3.5) base *= 0.01f;
        // The factor is large enough to outweigh all three reductions: 0.000001 * 50,000,000 still
        // leaves 50 times the base.
        if (crowd.leastWay < (isCoop ? 3 : 2.5f)) return base * 50'000'000;
        if (crowd.leastWay < 4) return base * 50'000;
        return SpawnManager::GetTimeToNextBoss() < 10 && crowd.count > 15 ? base * 1500 : base;
    }

    const BotView& bot;
    UnitTower &tower, &target;
    const MergeStrategy targetStrategy;
    const int same; ///< The number of towers with the same template as the moved one.
};

} // namespace

AiActionMerge::AiActionMerge(const BotView& bot, UnitTower& moved, UnitTower& target)
    : mergeTower(&moved), targetTower(&target), mergeStrategy(BotView::GetMergeStrategy(&moved)) {
    // Five cards give a cost of 3.5. The cost is the same for all merges of a bot, so it matters
    // only against other kinds of moves. It stays above 0 for up to 16 cards.
    cost = 5 - 0.3f * bot.Deck().size();
    value = Valuation(bot, moved, target).GetMergeValue(mergeStrategy);
}

float AiActionMerge::GetEvenOddsOnFieldModifier(const BotView& bot) {
    const int evens = CountOf(bot.Towers(), [](const UnitTower& each) { return each.towerType == TowerType::Even; });
    const int odds = CountOf(bot.Towers(), [](const UnitTower& each) { return each.towerType == TowerType::Odd; });
    if (evens == 0 && odds == 0) return 1;
    // Even towers take precedence, and odd ones count only without them. Two evens or three odds
    // are boosted and give 0.01, which protects the boost. One even or two odds give 0.2.
    const bool isBoosted = evens > 0 ? evens % 2 == 0 : odds % 2 == 1;
    return isBoosted ? evenOddMergeValueOnBoost : evenOddMergeValueOffBoost;
}

} // namespace TDCore
