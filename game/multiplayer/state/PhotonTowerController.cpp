#include "game/multiplayer/state/PhotonTowerController.h"

#include "game/battle/board/BoardRequests.h"
#include "game/battle/board/UnitTower.h"

using namespace TDCore;

static constexpr int highestCount = 1'000'000'000;

bool PhotonTowerController::IsLive() const {
    const UnitTower& tower = *GetComponent<UnitTower>();
    return !tower.IsDestroyed() && (tower.isInitialized || !state.IsWriting());
}

void PhotonTowerController::Observe() {
    UnitTower& tower = *GetComponent<UnitTower>();
    if (!state.IsWriting()) tower.Init(); // or its first step would undo this

    state.Timer(tower.cooldown);
    state(tower.attackCount, 0, highestCount);
    int ammo = tower.remainingAmmo;
    state(ammo, std::min(ammo, 0), std::max(tower.Level().maxAmmo, 0));
    if (!state.IsWriting() && ammo != tower.remainingAmmo) tower.UpdateRemainingAmmo(ammo);
    state(tower.valueTracker, -highestCount, highestCount);

    std::string ofScripts;
    if (state.IsSlowRound()) {
        TowerArgs args;
        tower.scripts.Save(args);
        ofScripts = args.ToJson();
    }
    if (state.IsWriting() && !state.IsSlowRound()) state.Skip();
    else if (state(ofScripts) && !ofScripts.empty()) tower.scripts.Restore(TowerArgs::FromJson(ofScripts));
    state(tower.isAltVersion);
}

void PhotonTowerController::TakeOver() {
    UnitTower& tower = *GetComponent<UnitTower>();
    if (tower.IsDestroyed()) engine::Destroy(object);
    else BoardRequests::Release(tower);
}
