/*
 * Runs the two timers behind a rage: `rageLeft` counts down first, then `calmingLeft`, and the
 * tower is ready when both have run out. A derived class decides when to call Enrage, and must
 * call Advance in each step for the timers to move. With a rage of 5 seconds and 10 to calm down,
 * the tower is ready again after about 15.
 */
#include "game/battle/board/scripts/cards/RageScript.h"
#include "game/battle/board/TowerArgs.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/waves/SpawnManager.h"

namespace TDCore {

void RageScript::OnBoardChanged() {
    const std::vector<float> phases = Phases();
    calmingSeconds = phases.at(0);
    rageSeconds = phases.at(1);
    for (std::size_t i = 0; i < effects.size(); ++i) effects[i] = PerkedEffect(effectIDs[i]);
    // Applies the effects just looked up if a rage is under way, without restarting its timers.
    SetRaging(IsRaging());
}

int RageScript::CountCreeps() const { return SpawnManager::CountActiveCreeps(tower->IsPlayer); }

void RageScript::Enrage() {
    rageLeft = rageSeconds;
    calmingLeft = calmingSeconds;
    SetRaging(true);
    RecordTimeTrigger();
}

void RageScript::CalmDown() {
    rageLeft = 0;
    calmingLeft = calmingSeconds;
    SetRaging(false);
}

void RageScript::SetRaging(bool raging) {
    for (const EffectPtr& effect : effects) {
        if (effect && raging) Buff(*tower, effect);
        else if (effect) tower->effects.RemoveEffect(effect->prefabID);
    }
    tower->showUniqueShootObject = tower->elementActive = raging;
    Sign().state = raging ? TowerSign::State::Blazing : TowerSign::State::Plain;
}

void RageScript::Advance(int threshold) {
    if (IsRaging()) {
        rageLeft -= engine::Time::Delta();
        Sign().SetProgress(rageLeft, rageSeconds);
        // The step that uses up the rage also ends it, and calming down then starts from its full
        // length.
        if (!IsRaging()) CalmDown();
    } else if (calmingLeft > 0) {
        calmingLeft -= engine::Time::Delta();
        Sign().SetProgress(calmingSeconds - calmingLeft, calmingSeconds);
    } else {
        Sign().SetProgress(static_cast<float>(CountCreeps()), static_cast<float>(threshold));
    }
}

void RageScript::OnSaveMigratedArgs(TowerArgs& args) const {
    args.Set("superSaiyanCooldown", rageLeft);
    args.Set("superSaiyanPhase2Cooldown", calmingLeft);
}

void RageScript::OnRestoreMigratedArgs(const TowerArgs& args) {
    args.Get("superSaiyanCooldown", rageLeft);
    args.Get("superSaiyanPhase2Cooldown", calmingLeft);
    // The timers must be read first, since this call decides from `rageLeft` whether the tower
    // gets its effects.
    OnBoardChanged();
}

} // namespace TDCore
