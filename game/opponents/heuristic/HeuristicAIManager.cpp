/*
 * Plays a side by scoring possible moves and running the best one. Play waits for its next cycle,
 * refreshes the observation, lets ListAvailableActions score the moves, refills Molotovs and then
 * carries out the winner. The observation must be updated before the listing, which relies on its
 * panic score and number of affordable builds. Scores are estimates from TowerHelpers, with the
 * thresholds of ObservationState standing for moves to make at once or to avoid.
 */
#include "game/opponents/heuristic/HeuristicAIManager.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/fight/FightClock.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/opponents/heuristic/AiActionDispatcher.h"
#include "game/opponents/heuristic/TowerHelpers.h"

namespace TDCore {
namespace {

using namespace TowerIDs;
using Seen = ObservationState;
using Candidate = HeuristicAIManager::Candidate;

const engine::Registered<HeuristicAIManager> registeredHeuristicAIManager;

/// Returns whether the bot needs more towers, so that a bite by one of the other side's wolves matters less.
bool FearsWolves(const Seen& seen) {
    // With 12 towers on the other side, 9 are too few and 10 are enough. `std::ssize` is signed,
    // so subtracting from a tiny board can't wrap around.
    return seen.Count(Wolf55, !seen.isPlayer) > 0 && seen.TowerCount() < std::ssize(seen.Towers(!seen.isPlayer)) - 2;
}

/// Returns the chance that `hits` of `purchases` towers are one particular card of five.
float BinomialExperiment(int purchases, int hits) {
    // This is the chance of exactly `hits`, not of at least that many. For 2 hits in 3 purchases:
    // 0.8 × 0.4 × 0.3 = 0.096.
    double chance = std::pow(0.8, purchases - hits);
    for (int i = 1; i <= hits; ++i) chance *= 0.2 * (purchases - hits + i) / i;
    return static_cast<float>(chance);
}

/// Returns the extra value of a purchase for Novas, whose strength depends on how many there are.
float NovaBonus(const Seen& seen, const UnitTower& card, int price) {
    const auto allWith = [&](int count) {
        float sum = 0;
        for (const UnitTower* tower : seen.Towers(seen.isPlayer))
            if (KindOf(*tower) == Nova23) sum += EstimateSingleTowerDps(seen, *tower, {.towerCount = count});
        return sum;
    };
    const int novas = seen.Count(card), builds = seen.NofBuildsAvailable;
    // Spreads the gain of the existing Novas over the cards that could come instead. The 1 added
    // to `builds` avoids division by 0 when the bot can't afford a tower.
    const float bonus = (allWith(novas + 1) - allWith(novas)) / seen.AiDecks.size() / (builds + 1);
    // Finds the next count above `novas`, which needs an ascending list. If reaching it would take
    // all the builds or more, only the plain bonus counts.
    const auto next = std::ranges::upper_bound(requiredSolarTowerCount, novas);
    if (novas == 0 || next == requiredSolarTowerCount.end() || *next - novas >= builds) return bonus;

    const int lacking = *next - novas;
    const float then = allWith(*next) + EstimateSingleTowerDps(seen, card, {.towerCount = *next}) * lacking;
    // Sums the rising prices. If a price of 10 rose by 10 each time, 3 builds would cost 3 × (10 +
    // 20 / 2) = 60, which is 10 + 20 + 30.
    const float hammers = builds * (price + TowerManager::pricePerPurchase * (builds - 1) / 2.0f);
    return bonus + BinomialExperiment(builds, lacking) * then / hammers;
}

/// Returns the value of buying a tower.
float HeuristicBuild(const Seen& seen) {
    if (FearsWolves(seen)) return Seen::MAX_THRESH;
    const float share = 1.0f / seen.AiDecks.size();
    const int price = TowerManager::GetTowerPrice(seen.isPlayer);
    float sum = 0;
    // Each card is weighed as if it came with the chance `share`, and then raises the count of its
    // kind by one. Otherwise its count stays as it is.
    for (const Seen::Card& card : seen.AiDecks)
        sum += share * EstimateSingleTowerDps(seen, *card.tower, {0, seen.Count(*card.tower) + 1}) +
               (1 - share) * EstimateSingleTowerDps(seen, *card.tower, {.level = 0});
    const UnitTower* nova = seen.FindCard(Nova23);
    return share * sum / (price + 0.001f) + (nova != nullptr ? NovaBonus(seen, *nova, price) : 0);
}

/// Returns the value of an upgrade, per hammer.
float HeuristicPerkUpgrade(const Seen& seen, int slot) {
    const Seen::Card& card = seen.AiDecks[slot];
    const std::optional<int> price = TowerUpgrades::PriceOf(seen.isPlayer, slot);
    // An upgrade helps only towers that are on the board, so a card without one there is worth
    // nothing yet.
    if (!price || !card.DealsDamage() || seen.Count(*card.tower) == 0 || FearsWolves(seen)) return Seen::MIN_THRESH;
    return 2 * EstimateBoardDps(seen, seen.isPlayer) / *price * card.ranking;
}

/// Returns the value of a merge. On a full board, this includes the room that it makes.
float ActionMergeHeuristic(const Seen& seen, const TowerPair& pair) {
    const float value = AiActionDispatcher::HeuristicMerge(seen, pair);
    if (seen.TowerCount() < Seen::fullBoard) return value;
    // The freed place is valued as a tower of the best card, four levels above the pair.
    // EstimateSingleTowerDps caps that level at the card's highest.
    const UnitTower& best = *std::ranges::max_element(seen.AiDecks, {}, &Seen::Card::ranking)->tower;
    return value + EstimateSingleTowerDps(seen, best, {pair.t1.level + 4, seen.Count(best) + 1});
}

/// Lists merges. Unless the bot panics, skips ruinous ones, and those of Sprouts except cloning.
void ListMerges(const Seen& seen, std::vector<Candidate>& candidates) {
    const bool isCalm = seen.PanicScore < Seen::SuperPanicThresh;
    std::vector<UnitTower*> towers(seen.Towers(seen.isPlayer).begin(), seen.Towers(seen.isPlayer).end());
    // Low levels come first, so that among equal values the merge of the lowest towers is chosen.
    std::ranges::stable_sort(towers, {}, &UnitTower::level);
    for (UnitTower* target : towers)
        for (UnitTower* dragged : towers) {
            // Each pair is tried in both directions, since effects such as cloning depend on which
            // tower is dragged.
            const TowerPair pair{*target, *dragged};
            if (!pair.IsMergeable()) continue;
            const float value = ActionMergeHeuristic(seen, pair);
            // A value of exactly `MIN_THRESH` isn't ruinous: -10000 is above -10001. Such a merge
            // stays listed, as a last resort on a full board.
            const bool isRuinous = std::isfinite(value) && value <= Seen::MIN_THRESH - 1;
            if (isCalm && (isRuinous || (pair.AnyTower(Sprout17) && !pair.ShouldClone()))) continue;
            candidates.push_back({value, [pair] { TowerManager::MergeTower(pair.t2, pair.t1); }, pair.MergeFireNuke()});
        }
}

} // namespace

std::vector<Candidate> HeuristicAIManager::ListAvailableActions(const ObservationState& seen) {
    const bool side = seen.isPlayer;
    std::vector<Candidate> candidates;
    ListMerges(seen, candidates);

    const float build = HeuristicBuild(seen);
    // The value per hammer is multiplied by the number of builds, so saved hammers make buying
    // more attractive. Upgrades are compared with the plain value.
    if (seen.TowerCount() < Seen::fullBoard && RscManager::HasSufficientRsc(TowerManager::GetTowerPrice(side), side))
        candidates.push_back({build * std::max(seen.NofBuildsAvailable, 1), [side] { TowerManager::BuyTower(side); }});

    for (int slot = 0; slot < std::ssize(seen.AiDecks); ++slot)
        if (const float value = HeuristicPerkUpgrade(seen, slot);
            value > build && seen.RankOf(seen.AiDecks[slot]) < TopNRankToUpgrade)
            candidates.push_back({value, [side, slot] { TowerUpgrades::Buy(side, slot); }});
    return candidates;
}

void HeuristicAIManager::Play() {
    const double now = FightClock::Now();
    if (!seen) {
        // The first call only sets up the observation, so the first move comes one
        // `ActionInterval` later.
        seen.emplace(isPlayer);
        nextCycle = now + ActionInterval;
    }
    if (now < nextCycle) return;
    nextCycle = now + ActionInterval;

    seen->UpdateObservation();
    const std::vector<Candidate> candidates = ListAvailableActions(*seen);
    // Comes before the check for candidates, so that Molotovs are refilled even when there is no
    // move to make.
    RefillTowers();
    if (candidates.empty()) return;
    const Candidate& best = *std::ranges::max_element(candidates, {}, &Candidate::value);
    // On a full board even a harmful move is made, because otherwise the bot could be stuck.
    if (best.value > 0 || seen->TowerCount() >= Seen::fullBoard) best.DoAction();
    if (best.firesNuke) nextCycle = now + NukeCD;
}

/// Refills Molotovs. The emptier one is, the sooner the bot notices it.
void HeuristicAIManager::RefillTowers() {
    // The random limit is drawn per tower and per decision. With 10 shots left, a limit of 11 to
    // 39 leads to a refill, and with 40 or more none does.
    if (seen->Count(Flame0, isPlayer) == 0) return;
    for (UnitTower* tower : seen->Towers(isPlayer))
        if (KindOf(*tower) == Molotov50 && tower->remainingAmmo < chance.Range(0, 40))
            TowerManager::RefillTowerAmmo(*tower);
}

} // namespace TDCore
