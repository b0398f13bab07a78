#pragma once

#include "game/battle/fight/Stepped.h"
#include "game/core/singletons/SceneSingleton.h"

namespace TDCore {

/// The way into a match, in fixed steps, for the pictures to follow: the two sides face each other, the first boss is
/// rolled, and the end of that roll starts the first wave.
class MatchIntro : public SceneSingleton<MatchIntro, Stepped> {
public:
    enum class Phase {
        Waiting, ///< For the opponent.
        Versus,
        BossRoll,
        Go, ///< For the rest of the match.
    };
    /// The first roll waits this long.
    static constexpr float versusSeconds = 2;

    static Phase GetPhase() { return Available() ? Instance()->phase : Phase::Waiting; }
    static float SecondsInPhase() { return Available() ? Instance()->secondsInPhase : 0; }

    MatchIntro() : SceneSingleton(StepOrder::Drivers) {}
    void OnCreate() override;
    void OnStep() override;

private:
    void Enter(Phase next);

    Phase phase = Phase::Waiting;
    float secondsInPhase = 0;
};

} // namespace TDCore
