#pragma once

#include "game/battle/match/MatchResult.h"
#include "game/core/singletons/SceneSingleton.h"
#include "game/opponents/recordings/ShutdownCode.h"

struct MatchSide;

/// Decides who plays the opponent in a match without a second player. A recording is replayed if one was found.
/// Otherwise the planner plays, or the heuristic bot if testers or an experiment ask for it. When a replay can't
/// continue, the bot takes over its board.
class AiManager : public SceneSingleton<AiManager> {
public:
    static constexpr float heuristicDamageFactor = 1.5f;
    /// If a replay of a duel stops after this share of its waves, no bot takes over, because it was nearly over.
    static constexpr float takesOverUpTo = 0.8f;

    // ---------------------------------------------------------------- in the menu
    /// Replaces the bot's driver with the heuristic one if testers' switches or an experiment ask for it.
    static void ChooseDriver(MatchSide& bot);
    static bool UseHeuristicAi(const MatchSide& bot);
    static bool NewAITakesOverRecording();

    // ---------------------------------------------------------------- in the match
    /// Adds whoever plays the opponent to the match, after the boards are set up and before the first boss is rolled.
    static void Init();
    /// Stops the replay. Does nothing if the opponent isn't a replay, or in a tutorial.
    static void RemoveCassetteFromPlayer(bool mayStartGoapAI, ShutdownCode code);

    /// Returns the factor for the damage of the opponent's towers. It is 1 for a second player and for a replay, which
    /// is as strong as its player was.
    static float DamageSuppressor();
    static float DamageFactorOf(bool isPlayer);

    ShutdownCode shutdownReason = ShutdownCode::NoShutdown;
    bool wasPlayingFromCassette = false;
    int towersAtGoapInit = -1, waveAtGoapInit = -1; ///< The number of towers and the wave when the bot took over.

    void OnCreate() override;

private:
    bool VerifyCassetteHasRightTowers();
    void CountResult(MatchResult result) const;
};
