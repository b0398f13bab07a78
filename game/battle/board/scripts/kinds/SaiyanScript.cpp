/*
 * Runs a cycle of two or three timed phases, of which phase 0 is the ordinary one. `OnStep` counts
 * down the current phase, and `SetPhase` brings the tower's flags and sign in line with the new
 * one. The effect is applied on entering phase 1, not again for phase 2. The phase and its timers
 * can be carried over to another tower through `TowerArgs`.
 */
#include "game/battle/board/scripts/kinds/SaiyanScript.h"
#include "game/battle/board/TowerArgs.h"
#include "game/battle/board/UnitTower.h"

namespace TDCore {

constexpr std::array timerKeys{"superSaiyanCooldown", "superSaiyanPhase2Cooldown", "superSaiyanPhase3Cooldown"};

void SaiyanScript::OnInit() {
    lengths = Phases();
    if (!lengths.empty()) secondsLeft[0] = lengths[0];
}

void SaiyanScript::OnStep() {
    tower->showUniqueShootObject = tower->effects.IsEffectActive(superEffectID);
    // With fewer than two phases there is nothing to switch to, so the tower stays as it is.
    const int phaseCount = static_cast<int>(std::min(lengths.size(), secondsLeft.size()));
    if (!IsWorking() || phaseCount < 2) return;
    float& left = secondsLeft.at(phase);
    const float length = lengths.at(phase);
    left -= engine::Time::Delta();
    // The bar fills in phase 0 and drains in the others: with 4 of 10 seconds left, it shows 6 and
    // then 4.
    Sign().SetProgress(phase == 0 ? length - left : left, length);
    if (left > 0) return;

    left = length;
    // Two phases run 0, 1, 0, while three run 0, 1, 2, 0.
    SetPhase((phase + 1) % phaseCount);
    if (phase < 2) secondsLeft[phase] = lengths[phase];
    if (phase == 1) GoSuperSaiyan({});
    onSaiyanPhaseChangeE(*this, phase);
}

void SaiyanScript::SetPhase(int newPhase) {
    phase = newPhase;
    tower->isSuperSaiyan = phase >= 1;
    tower->isSuperSaiyan2 = phase == 2;
    Sign().state = std::array{TowerSign::State::Plain, TowerSign::State::Lit, TowerSign::State::Blazing}.at(phase);
}

void SaiyanScript::GoSuperSaiyan(std::optional<float> seconds) {
    const EffectPtr effect = OwnEffect();
    superEffectID = effect->prefabID;
    // An effect that is still active is left alone, so it is neither restarted nor applied twice.
    if (!tower->effects.IsEffectActive(superEffectID)) tower->effects.ApplyEffect(effect, {.duration = seconds});
}

void SaiyanScript::OnSaveMigratedArgs(TowerArgs& args) const {
    args.Set("currentAttackPhase", phase);
    for (std::size_t i = 0; i < timerKeys.size(); ++i) args.Set(timerKeys[i], secondsLeft[i]);
}

void SaiyanScript::OnRestoreMigratedArgs(const TowerArgs& args) {
    int carried = phase;
    args.Get("currentAttackPhase", carried);
    // A phase that this tower doesn't have, such as phase 2 with only two lengths, leaves its own
    // phase and timers untouched.
    if (carried < 0 || carried >= std::ssize(lengths) || carried >= std::ssize(secondsLeft)) return;
    for (int i = 0; i < std::min(std::ssize(lengths), std::ssize(secondsLeft)); ++i)
        args.Get(timerKeys[i], secondsLeft[i]);
    SetPhase(carried);
    if (phase > 0) GoSuperSaiyan(secondsLeft[phase] + (phase == 1 && lengths.size() > 2 ? secondsLeft[2] : 0));
}

static const engine::Registered<SaiyanScript> registeredSaiyanScript;

} // namespace TDCore
