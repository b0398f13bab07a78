/*
 * Runs the same list of a tower's values on both devices: on the master it records what changed,
 * on the guest it overwrites the tower with what the master sent. Values are matched only by the
 * order of the calls, so a value that is left out in some round must still use up its slot, unless
 * it is the last one.
 */
#include "game/multiplayer/state/PhotonTowerController.h"

#include "game/battle/board/BoardRequests.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/scripts/cards/PeerPressureTowerScript.h"
#include "game/multiplayer/state/SharedEffects.h"

using namespace TDCore;

static constexpr int highestTowerCount = 1'000'000'000;

// The guest also accepts a tower that isn't initialized yet, because `Observe` initializes it
// there.
bool PhotonTowerController::IsLive() const {
    const UnitTower& tower = *GetComponent<UnitTower>();
    return !tower.IsDestroyed() && (tower.isInitialized || !state.IsWriting());
}

void PhotonTowerController::Observe() {
    UnitTower& tower = *GetComponent<UnitTower>();
    if (!state.IsWriting()) tower.Init(); // otherwise, the tower's first step would undo the changes below

    state.Timer(tower.cooldown);
    state(tower.attackCount, 0, highestTowerCount);
    int ammo = tower.remainingAmmo;
    // A tower without a magazine may count something else in `remainingAmmo`.
    state(ammo, std::min(ammo, 0), tower.Level().useAmmo ? std::max(tower.Level().maxAmmo, 0) : highestTowerCount);
    // The value was read into a copy so that a difference goes through `UpdateRemainingAmmo`
    // instead of being overwritten directly.
    if (!state.IsWriting() && ammo != tower.remainingAmmo) tower.UpdateRemainingAmmo(ammo);
    state(tower.valueTracker, -highestTowerCount, highestTowerCount);

    std::string ofScripts;
    if (state.IsSlowRound()) {
        TowerArgs args;
        tower.scripts.Save(args);
        ofScripts = args.ToJson();
    }
    // Writing the empty string would count as a change, and leaving the call out would shift all
    // later values by one slot.
    if (state.IsWriting() && !state.IsSlowRound()) state.Skip();
    else if (state(ofScripts) && !ofScripts.empty()) tower.scripts.Restore(TowerArgs::FromJson(ofScripts));
    state(tower.isAltVersion);
    SharedEffects::ObserveLasting(state, tower);
    SharedEffects::ObserveFleeting(state, tower);
    ObservePeerPressure();
}

/// Shares Peer Pressure, the only script that a tower can get from another card.
void PhotonTowerController::ObservePeerPressure() {
    auto* script = GetComponent<PeerPressureTowerScript>();
    bool follows = script != nullptr;
    if (state(follows) && follows && script == nullptr) {
        script = object->AddComponent<PeerPressureTowerScript>();
        script->OnBuffsGiven(); // shows its badge
    }
    // This is the last slot, so nothing shifts when there is no script.
    if (script != nullptr) state.Timer(script->secondsLeft);
}

void PhotonTowerController::TakeOver() {
    UnitTower& tower = *GetComponent<UnitTower>();
    if (tower.IsDestroyed()) return engine::Destroy(object);
    BoardRequests::Release(tower);
    // The guest holds such effects with infinite time, because `SharedEffects` sends them so.
    // Without this cut they would never run out: min(infinity, 3) gives an effect of 3 seconds its
    // 3 seconds back.
    for (StatusEffects::Active& active : tower.effects.allEffectList)
        if (active.effect->FromCreep())
            active.durationRemain = std::min(active.durationRemain, active.effect->duration);
}
