#pragma once

#include "game/battle/fight/Stepped.h"
#include "game/core/singletons/SceneSingleton.h"

namespace TDCore {

/// The phases before the first wave. In a duel, the two sides are introduced, then the first boss is rolled, and the
/// end of that roll starts the first wave. The phases are timed in fixed steps, and the screens follow them.
class MatchIntro : public SceneSingleton<MatchIntro, Stepped> {
public:
    enum class Phase {
        Waiting, ///< For the other side or, without a boss roll, for the first wave.
        Versus,
        BossRoll,
        Go, ///< Lasts for the rest of the match.
    };
    /// Length of the phase `Versus`, after which the first boss is rolled.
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
