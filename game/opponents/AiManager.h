#pragma once

#include "game/battle/match/MatchResult.h"
#include "game/core/singletons/SceneSingleton.h"
#include "game/opponents/recordings/ShutdownCode.h"

struct MatchSide;

/// Decides who plays the other side in a match without a second player: usually a recording if one was found, and
/// otherwise the planner. Testers' switches or an experiment can choose the heuristic bot instead. When a replay can't
/// continue, the bot usually takes over its board.
class AiManager : public SceneSingleton<AiManager> {
public:
    static constexpr float heuristicDamageFactor = 1.5f;
    /// Except in co-op, no bot takes over if a replay stops after this share of its waves, because it was nearly over.
    static constexpr float takesOverUpTo = 0.8f;

    // ---------------------------------------------------------------- before the match
    /// Replaces the bot's driver with the heuristic one if testers' switches or an experiment ask for it.
    static void ChooseDriver(MatchSide& bot);
    static bool UseHeuristicAi(const MatchSide& bot);
    static bool NewAITakesOverRecording();

    // ---------------------------------------------------------------- in the match
    /// Adds the replay or bot for the other side. Called after the boards are set up, before the first boss roll.
    static void Init();
    /// Stops the replay. Does nothing if there is none, or in a tutorial.
    static void RemoveCassetteFromPlayer(bool mayStartGoapAI, ShutdownCode code);

    /// Returns the factor for the damage of the other side's towers. It is 1 for a second player and for a replay,
    /// which is as strong as its player was.
    static float DamageSuppressor();
    static float DamageFactorOf(bool isPlayer);

    ShutdownCode shutdownReason = ShutdownCode::NoShutdown;
    bool wasPlayingFromCassette = false;
    int towersAtGoapInit = -1, waveAtGoapInit = -1; ///< Towers bought and current wave when the bot took over.

    void OnCreate() override;

private:
    bool VerifyCassetteHasRightTowers();
    void CountResult(MatchResult result) const;
};
