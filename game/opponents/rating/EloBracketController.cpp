/*
 * Turns each new rating into a division and a queue of changes that can be played back later. An
 * update finds the division, queues the change, and then fires the events for a new division and
 * for progress. `lastRanking` and `oldElo` carry the state from one update to the next, and
 * updates are dropped until the asset bundles are ready.
 */
#include "game/opponents/rating/EloBracketController.h"

#include "game/battle/units/stats/Rounding.h"
#include "game/core/bundles/AssetManager.h"
#include "game/opponents/rating/BaseDynamicDifficultyController.h"

namespace DynamicDifficulty {

using EloDivision = EloRankings::EloDivision;

static const engine::Registered<EloBracketController> registeredEloBracketController;

void EloBracketController::OnCreate() {
    StrictSingleton::OnCreate();
    BaseDynamicDifficultyController::OnPlayerEloUpdate.Subscribe(this, &EloBracketController::OnEloUpdate);
    // Handles the stored rating right away instead of waiting for a change. If the bundles aren't
    // ready, the state saved below has a null division.
    OnEloUpdate(BaseDynamicDifficultyController::PlayerElo());
    LastVisualState = {lastRanking, Rounding::ToInt(oldElo)};
}

void EloBracketController::OnEloUpdate(float newElo) {
    if (!AssetManager::AssetBundlesReady())
        return engine::Log::Info(
            "[EloBracketController] OnEloUpdate called but AssetBundles not ready yet - deferring");
    // A negative value means that there was no update yet; the first change then starts and ends
    // at the same rating.
    if (oldElo < 0) oldElo = newElo;
    const std::vector<EloDivision>& all = EloRankings::Instance().EloDivisions;
    if (all.empty()) return;

    const int elo = Rounding::ToInt(newElo);
    // The upper bound is exclusive, so where one division ends at 1200 and the next starts there,
    // 1200 belongs to the next.
    const auto holding =
        std::ranges::find_if(all, [&](const EloDivision& each) { return each.eloMin <= elo && elo < each.eloMax; });
    const Division current = holding != all.end() ? &*holding : lastRanking;
    if (lastRanking == nullptr) lastRanking = current;
    UnprocessedEloChanges.push_back({lastRanking, oldElo, newElo});

    const Division lowest = &*std::ranges::min_element(all, {}, &EloDivision::eloMin);
    const Division highest = &*std::ranges::max_element(all, {}, &EloDivision::eloMax);
    const Division target = elo < lowest->eloMin ? lowest : elo > highest->eloMax ? highest : current;
    if (target != lastRanking) {
        lastRanking = target;
        // A rise is queued in two parts. From 1180 to 1230 across a border at 1200, the old
        // division gets 1180 to 1230 and the new one 1200 to 1230. A drop queues just the first
        // part.
        if (newElo > oldElo) UnprocessedEloChanges.push_back({target, static_cast<float>(target->eloMin), newElo});
        OnBracketChange(target);
    }
    oldElo = newElo;
    OnBracketProgressChange(lastRanking, elo, elo);
}

EloBracketController::Division EloBracketController::GetNextElo(Division division) const {
    return Touching(division, &EloDivision::eloMax, &EloDivision::eloMin);
}

EloBracketController::Division EloBracketController::GetPreviousElo(Division division) const {
    return Touching(division, &EloDivision::eloMin, &EloDivision::eloMax);
}

EloBracketController::Division EloBracketController::Touching(Division division, Edge itsEdge,
                                                              Edge neighboursEdge) const {
    if (division == nullptr) division = lastRanking;
    if (division == nullptr) return nullptr;
    const std::vector<EloDivision>& all = EloRankings::Instance().EloDivisions;
    // Neighbours are found by equal borders, so a gap between two divisions counts as having no
    // neighbour.
    const auto found = std::ranges::find(all, division->*itsEdge, neighboursEdge);
    return found != all.end() ? &*found : lastRanking;
}

int EloBracketController::PredictEloLoss() const {
    // Both ratings are rounded before subtracting, so that the loss matches the difference between
    // the rounded ratings.
    return Rounding::ToInt(oldElo) - Rounding::ToInt(BaseDynamicDifficultyController::GetModifiedElo(false, 1));
}

} // namespace DynamicDifficulty
