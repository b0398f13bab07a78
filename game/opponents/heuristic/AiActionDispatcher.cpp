#include "game/opponents/heuristic/AiActionDispatcher.h"

#include "game/opponents/heuristic/ObservationState.h"
#include "game/opponents/heuristic/TowerHelpers.h"

namespace TDCore {
namespace {

using namespace TowerIDs;
using Seen = ObservationState;
/// The value of a merge. Unset if the handler isn't responsible for the pair.
using Claim = std::optional<float>;

constexpr float never = Seen::MIN_THRESH, atOnce = Seen::MAX_THRESH;
constexpr int nearlyFull = Seen::fullBoard - 1;

/// Returns `atOnce`, or slightly less for two towers of this kind, so that the bot rather merges one with a wildcard.
float AtOnce(const TowerPair& pair, TowerID kind) { return pair.BothTower(kind) ? atOnce - 1 : atOnce; }

float Now(const Seen& seen, const TowerPair& pair) {
    return EstimateSingleTowerDps(seen, pair.t1) + EstimateSingleTowerDps(seen, pair.t2);
}

/// Returns the expected damage of a card one level above the pair. This depends on how many of its kind are then on the
/// board: usually `usualCount`, and otherwise `rareCount`.
float Expected(const Seen& seen, const UnitTower& card, const TowerPair& pair, int rareCount, int usualCount) {
    const float share = 1.0f / seen.AiDecks.size();
    const int level = pair.t1.level + 1;
    return share * EstimateSingleTowerDps(seen, card, {level, rareCount}) +
           (1 - share) * EstimateSingleTowerDps(seen, card, {level, usualCount});
}

Claim OnNukeMerge(const Seen& seen, const TowerPair& pair) {
    if (!pair.MergeFireNuke()) return {};
    const auto creeps = std::ssize(seen.AiCreeps);
    const bool isWorried =
        seen.PanicScore > Seen::SlightlyPanicThresh && (creeps > Seen::CreepCountCap + 5 || seen.IsBossPhase);
    const bool needsRoom = seen.TowerCount() >= nearlyFull && creeps > 5;
    return isWorried || needsRoom || seen.PanicScore > Seen::SuperPanicThresh ? AtOnce(pair, Nuke54) : never;
}

Claim OnCloneMerge(const Seen& seen, const TowerPair& pair) {
    if (!pair.ShouldClone()) return {};
    if (pair.AnyTower(Present34)) return atOnce;
    if (pair.AnyTower(Sprout17)) return atOnce - 1;
    if (pair.AnyTower(Bonus11)) return atOnce - 3;
    if (seen.GetBoardVariety() <= 3 && seen.TowerCount() < nearlyFull) return never;
    if (pair.AnyTower(RandomSprout62)) return atOnce - 2;
    return EstimateSingleTowerDps(seen, pair.t1, {.towerCount = seen.Count(pair.t1) + 1}) -
           EstimateSingleTowerDps(seen, pair.t2);
}

Claim OnHelperMerge(const Seen& seen, const TowerPair& pair) {
    if (!pair.AnyTower(Helper18)) return {};
    if (pair.AnyTower(Stacker37) || (pair.AnyTower(Sprout17) && seen.PanicScore < Seen::SuperPanicThresh))
        return atOnce;
    if (seen.GetBoardVariety() <= 4 && seen.TowerCount() < nearlyFull) return never;
    const UnitTower& helped = KindOf(pair.t1) == Helper18 ? pair.t2 : pair.t1;
    return EstimateSingleTowerDps(seen, helped, {.level = helped.level + 1});
}

/// Handles cards whose merge is good or bad whatever the board looks like.
Claim OnReflectiveTowerMerged(const Seen&, const TowerPair& pair) {
    const auto fires = [&](TowerID kind) {
        return pair.BothTower(kind) || (pair.AnyTower(kind) && pair.AnyTower(Wildcard33));
    };
    if (pair.AnyTower(Wolf55) && !pair.AnyTower(Clone15)) return atOnce;
    if (fires(Present34)) return AtOnce(pair, Present34);
    if (fires(Bonus11)) return AtOnce(pair, Bonus11);
    if (pair.AnyTower(Swap13)) return pair.BothTower(Swap13) ? atOnce - 1 : never;
    return {};
}

/// Keeps a Flame on the board if there are several Molotovs, which need it for refills.
Claim OnMolotovCheckFlame(const Seen& seen, const TowerPair& pair) {
    if (!pair.AnyTower(Flame0) || seen.Count(Molotov50, seen.isPlayer) < 2) return {};
    if (seen.Count(Flame0, seen.isPlayer) <= 1 || pair.BothTower(Flame0)) return never;
    return pair.Count(MergeEffect::Wildcard) == 1 ? Claim(atOnce) : Claim();
}

Claim OnWildCardMerge(const Seen& seen, const TowerPair& pair) {
    if (KindOf(pair.t2) != Wildcard33) return {};
    if (pair.BothTower(Wildcard33) || (seen.GetBoardVariety() <= 2 && seen.TowerCount() < nearlyFull)) return never;
    float sum = 0;
    for (const Seen::Card& card : seen.AiDecks) {
        const int count = seen.Count(*card.tower);
        if (card.DealsDamage()) sum += Expected(seen, *card.tower, pair, std::max(count, 1), count > 0 ? count - 1 : 1);
    }
    return sum - Now(seen, pair);
}

float RegularMerge(const Seen& seen, const TowerPair& pair) {
    float sum = 0, cards = 0;
    for (const Seen::Card& card : seen.AiDecks) {
        if (!card.DealsDamage()) continue;
        const int count = seen.Count(*card.tower);
        sum += KindOf(*card.tower) == KindOf(pair.t1) ? Expected(seen, *card.tower, pair, count - 1, count - 2)
                                                      : Expected(seen, *card.tower, pair, 1, count);
        ++cards;
    }
    return cards > 0 ? sum / cards - Now(seen, pair) : -std::numeric_limits<float>::infinity();
}

} // namespace

float AiActionDispatcher::HeuristicMerge(const ObservationState& seen, const TowerPair& pair) {
    for (const auto handler :
         {OnNukeMerge, OnCloneMerge, OnHelperMerge, OnReflectiveTowerMerged, OnMolotovCheckFlame, OnWildCardMerge})
        if (const Claim value = handler(seen, pair)) return *value;
    return RegularMerge(seen, pair);
}

} // namespace TDCore
