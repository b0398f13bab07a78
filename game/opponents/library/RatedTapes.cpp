/*
 * Lets the hidden rating choose a recording and learn from the result. `Pick` turns each recording
 * into a rated game and hands the pool to `BaseDynamicDifficultyController`, whose static state
 * `CountResult` updates after a match.
 */
#include "game/opponents/library/RatedTapes.h"

#include "game/opponents/rating/BaseDynamicDifficultyController.h"
#include "game/opponents/rating/ELOUtils.h"

using namespace DynamicDifficulty;
using Rating = BaseDynamicDifficultyController;

/// Rates a recording so that a player with the default rating would beat it as often as all players have.
static EloGame Rate(const CassetteMetadata& tape) {
    // The percentage becomes a fraction, so 40 percent is passed on as 0.4.
    const float winRate = static_cast<float>(tape.PlayerWinPercentage()) / 100;
    return {tape.path, winRate, ELOUtils::GetTargetedElo(EloConfig::Config().eloSettings.defaultPlayerElo, winRate),
            tape.game_type};
}

std::optional<CassetteMetadata> RatedTapes::Pick(const std::vector<CassetteMetadata>& tapes) {
    std::vector<EloGame> pool;
    for (const CassetteMetadata& tape : tapes) pool.push_back(Rate(tape));
    const EloGame* picked = Rating::GetEloGame(pool);
    // The result points into `pool`, so its distance from the start is also the index in `tapes`.
    // This needs one entry per recording, in the same order.
    return picked != nullptr ? std::optional(tapes[picked - pool.data()]) : std::nullopt;
}

void RatedTapes::CountResult(bool won) {
    Rating::UpdatePlayerElo(won, 1);
    Rating::UpdateGameResult(won);
    Rating::LastGameWon = won;
    Rating::IsLastGameDailyChallenge = false;
}
