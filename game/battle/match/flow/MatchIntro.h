#pragma once

#include "game/battle/fight/Stepped.h"

namespace TDCore {

/// The way into a match, in fixed steps, for the pictures to follow: the two sides face each other, the first boss is
/// rolled, and the end of that roll starts the first wave.
class MatchIntro : public Stepped {
public:
    enum class Phase {
        Waiting, ///< For the opponent.
        Versus,
        BossRoll,
        Go, ///< For the rest of the match.
    };
    /// The first roll waits this long.
    static constexpr float versusSeconds = 2;

    static Phase GetPhase() { return instance ? instance->phase : Phase::Waiting; }
    static float SecondsInPhase() { return instance ? instance->secondsInPhase : 0; }

    MatchIntro() : Stepped(StepOrder::Drivers) {}
    void OnCreate() override;
    void OnStep() override;

private:
    void Enter(Phase next);

    static engine::Ref<MatchIntro> instance;
    Phase phase = Phase::Waiting;
    float secondsInPhase = 0;
};

} // namespace TDCore
