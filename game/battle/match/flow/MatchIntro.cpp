/*
 * Tracks the start of a match from the hub's events, except for the change from `Versus` to
 * `BossRoll`, which `OnStep` makes by time.
 */
#include "game/battle/match/flow/MatchIntro.h"

#include "game/battle/match/TDCore.h"

namespace TDCore {

static const engine::Registered<MatchIntro> registeredMatchIntro;

void MatchIntro::OnCreate() {
    SceneSingleton::OnCreate();
    onNextBossE.Subscribe(this, [this](const std::vector<Boss>&) { Enter(Phase::Versus); });
    onCloseNextBossWindowE.Subscribe(this, [this](int, const Boss&) { Enter(Phase::Go); });
    onNewWaveE.Subscribe(this, [this](int) { Enter(Phase::Go); }); // not every match has a boss roll
}

void MatchIntro::OnStep() {
    secondsInPhase += engine::Time::Delta();
    if (phase == Phase::Versus && secondsInPhase >= versusSeconds) Enter(Phase::BossRoll);
}

void MatchIntro::Enter(Phase next) {
    // Phases only move forward. Otherwise, another `onNextBossE` during `Go` would bring back
    // `Versus`.
    if (next <= phase) return;
    phase = next;
    secondsInPhase = 0;
}

} // namespace TDCore
