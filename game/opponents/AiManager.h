#pragma once

#include "game/battle/match/MatchResult.h"
#include "game/core/singletons/SceneSingleton.h"
#include "game/opponents/recordings/ShutdownCode.h"

struct MatchSide;

/// Who plays the opponent of a match without a second player: the replay of a recording wherever one was found, else
/// the planner, or the heuristic where testers or an experiment ask for it. When a replay can't go on, the live bot
/// takes its board.
class AiManager : public SceneSingleton<AiManager> {
public:
    static constexpr float heuristicDamageFactor = 1.5f;
    /// A replay that stops after this share of its waves leaves its board idle: the recorded player would have lost.
    static constexpr float takesOverUpTo = 0.8f;

    // ---------------------------------------------------------------- in the menu
    /// Writes into the bot's description what the player's switches and experiments ask for.
    static void ChooseDriver(MatchSide& bot);
    static bool UseHeuristicAi(const MatchSide& bot);
    static bool NewAITakesOverRecording();

    // ---------------------------------------------------------------- in the match
    /// Seats the opponent's driver, once the boards are there and before the first boss is rolled.
    static void Init();
    /// Stops the replay. Nothing happens without one, and in a tutorial.
    static void RemoveCassetteFromPlayer(bool mayStartGoapAI, ShutdownCode code);

    /// Times the damage of the opponent's towers. A second player has no handicap, nor has a replay: it is as
    /// strong as its player was.
    static float DamageSuppressor();
    static float DamageFactorOf(bool isPlayer);

    ShutdownCode shutdownReason = ShutdownCode::NoShutdown;
    bool wasPlayingFromCassette = false;
    int towersAtGoapInit = -1, waveAtGoapInit = -1; ///< When the live bot took over.

    void OnCreate() override;

private:
    bool VerifyCassetteHasRightTowers();
    void CountResult(MatchResult result) const;
};
