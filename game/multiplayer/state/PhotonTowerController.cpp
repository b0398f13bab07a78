#include "game/multiplayer/state/PhotonTowerController.h"

#include "game/battle/board/BoardRequests.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "game/battle/board/UnitTower.h"

using namespace TDCore;

static constexpr int highestCount = 1'000'000'000;
static constexpr std::size_t mostCurses = 64;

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
    // A tower without a magazine may count something else in it.
    state(ammo, std::min(ammo, 0), tower.Level().useAmmo ? std::max(tower.Level().maxAmmo, 0) : highestCount);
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
    ObserveCurses(tower);
}

/// What bosses have put on the tower decides whether the guest may move it, so it is the master's word alone.
void PhotonTowerController::ObserveCurses(UnitTower& tower) {
    std::vector<int> curses; // of each, its effect and the kind of creep
    for (const StatusEffects::Active& active : tower.effects.allEffectList)
        if (active.effect->FromCreep())
            curses.insert(curses.end(), {active.effect->prefabID, active.effect->srcPrefabID});
    const std::vector<int> shown = curses;
    state(curses);
    if (curses == shown || curses.size() > 2 * mostCurses) return;

    tower.effects.RemoveEffects([](const StatusEffects::Active& active) { return active.effect->FromCreep(); });
    for (std::size_t i = 0; i + 1 < curses.size(); i += 2) {
        const EffectPtr known = Effect_DB::GetPrefab(curses[i]);
        if (known == nullptr) continue;
        const auto curse = std::make_shared<Effect>(*known);
        curse->SetType(0, Effect::SrcType::Creep, curses[i + 1]);
        tower.effects.ApplyEffect(curse, {.duration = std::numeric_limits<float>::infinity(), .ignoresImmunity = true});
    }
}

void PhotonTowerController::TakeOver() {
    UnitTower& tower = *GetComponent<UnitTower>();
    if (tower.IsDestroyed()) return engine::Destroy(object);
    BoardRequests::Release(tower);
    for (StatusEffects::Active& active : tower.effects.allEffectList)
        if (active.effect->FromCreep())
            active.durationRemain = std::min(active.durationRemain, active.effect->duration);
}
