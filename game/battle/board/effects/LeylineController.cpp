/*
 * Runs the marked nodes and geysers of both boards. On the master, each step checks a side again
 * if its leyline towers changed, then counts down its timers. The outcome goes out through the
 * remote calls below, whose handlers place markers, spawn geysers and raise tower states. The
 * other device decides nothing: it lets its attack timers run on and takes marks and timers from
 * Observe. All state is held per side in `sides`, indexed by whether the side is the player's.
 */
#include "game/battle/board/effects/LeylineController.h"

#include "game/battle/board/ItemConstants.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/traps/TrapObject.h"
#include "game/battle/units/unit/TargetScan.h"
#include "game/battle/units/unit/UnitList.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/multiplayer/state/SharedState.h"
#include "game/opponents/recordings/CassettePlayer.h"
#include "game/opponents/recordings/CassetteRecorder.h"

#include <algorithm>

namespace TDCore {

static const engine::Registered<LeylineController> registeredLeylineController;

static const RemoteCall<&LeylineController::SetMarkerState> setMarkerState{"SetMarkerState", From::Master};
static const RemoteCall<&LeylineController::SpawnLeylineAttack> spawnAttack{"SpawnLeylineAttack", From::Master};
static const RemoteCall<&LeylineController::SetLeylineState> setTowerState{"SetTowerState", From::Master};

static bool IsLeyline(const UnitTower* tower) {
    return tower != nullptr && tower->PlayerInfoStaticId == ItemConstants::LEYLINE_STATIC_ID;
}

void LeylineController::OnCreate() {
    SceneSingleton::OnCreate();
    // Combined with |=, so that a later tower of another kind doesn't clear a change that still
    // waits to be handled.
    onNewTowerE.Subscribe(this, [this](UnitTower& tower) { sides[tower.IsPlayer].hasChanged |= IsLeyline(&tower); });
    // Only the master runs TrackLeylines, so a device that takes over may have no `leyline` yet,
    // and without one its timers would stand still.
    OnMasterClientSwitchedE.Subscribe(this, [this] { sides[0].hasChanged = sides[1].hasChanged = true; });
}

void LeylineController::OnStep() {
    if (!GameControl::IsGamePlaying()) return;
    if (!RemoteCalls::IsMaster()) {
        for (Side& side : sides) side.effectTriggerTimer -= engine::Time::Delta();
        return;
    }
    // Update once per step, not at each event: during a merge, the board passes through states that must not count.
    for (const bool isPlayer : {true, false}) {
        // `hasChanged` stays set during a replay, so a change from that time is still handled once
        // the replay ends.
        if (CassettePlayer::IsReplaying(isPlayer)) continue;
        if (std::exchange(sides[isPlayer].hasChanged, false)) TrackLeylines(isPlayer);
        if (sides[isPlayer].leyline) UpdateTimers(isPlayer);
    }
}

void LeylineController::TrackLeylines(bool isPlayer) {
    Side& side = sides[isPlayer];
    const auto towers = TowerManager::GetActiveTowerList(isPlayer);
    const auto first = std::ranges::find_if(towers, IsLeyline);
    // The first leyline tower in the list sets the pace for the whole side. The others only add
    // stars.
    side.leyline = first != towers.end() ? *first : nullptr;
    if (!side.leyline) return DisableMarkers(isPlayer);

    // Marks are also empty during the pause after an eruption. The timer check keeps a tower built
    // in that pause from bringing new marks early.
    const bool picks = side.locations.empty() && side.newLocationTimer <= 0;
    if (picks) {
        side.effectTriggerTimer = side.leyline->GetTimeInterval();
        side.locations = TowerManager::GetPlatform(isPlayer)->GetRandomNodes(markerCount);
    }
    // all_of is true for an empty list, so without the first check a side with no marks would
    // count as filled.
    const bool filled = !side.locations.empty() && std::ranges::all_of(side.locations, [&](int node) {
        return IsLeyline(TowerManager::GetTowerOnNode(isPlayer, node));
    });
    // The exchange comes first because || would skip it after a true `picks`, and the new value
    // would not be stored.
    if (std::exchange(side.locationsFilled, filled) != filled || picks) ShowMarkers(isPlayer);

    // Every leyline tower is told, not just the new one, since a single tower can fill the last
    // mark and so change the state of the others.
    for (UnitTower* tower : towers)
        if (IsLeyline(tower)) setTowerState.ToAll(*this, *tower, StateOf(*tower));
}

// With marks on nodes 2, 5 and 9, a leyline tower on 2 is Normal and one on 7 is Weakened. Once 5
// and 9 have one too, the three are Powered, but 7 stays Weakened. Without marks, all are
// Weakened.
LeylineController::State LeylineController::StateOf(const UnitTower& leyline) const {
    const Side& side = sides[leyline.IsPlayer];
    if (std::ranges::count(side.locations, leyline.nodeID) == 0) return State::Weakened;
    return side.locationsFilled ? State::Powered : State::Normal;
}

void LeylineController::Observe(SharedState& state, bool isPlayer) {
    Side& side = sides[isPlayer];
    state.Timer(side.effectTriggerTimer);
    bool isNews = state(side.locationsFilled);
    // Uses |= because || would skip the list whenever the flag was news, and reading must go
    // through the same values as writing.
    isNews |= state(side.locations);
    if (state.IsWriting()) return;

    const auto isNoNode = [&](int node) { return TowerManager::GetPlatform(isPlayer)->GetNode(node) == nullptr; };
    // The nodes are used for positions below, so a list of the wrong length or with an unknown
    // node counts as no marks.
    if (side.locations.size() != markerCount || std::ranges::any_of(side.locations, isNoNode)) side.locations.clear();
    const bool isMarked = !side.locations.empty();
    // Goes through all marker slots rather than the list, so that markers are hidden when the list
    // has become empty.
    for (int i = 0; i < markerCount && isNews; ++i) {
        PlaceMarker(isPlayer, i, isMarked, false, isMarked ? side.locations[i] : -1);
        PlaceMarker(isPlayer, i, isMarked && side.locationsFilled, true, isMarked ? side.locations[i] : -1);
    }
    // Tower states aren't part of the shared state. For new leyline towers, they are worked out
    // here from the marks just read.
    if (!std::exchange(side.hasChanged, false)) return;
    for (UnitTower* tower : TowerManager::GetActiveTowerList(isPlayer))
        if (IsLeyline(tower)) onLeylineStateE(*tower, StateOf(*tower));
}

void LeylineController::UpdateTimers(bool isPlayer) {
    Side& side = sides[isPlayer];
    const float seconds = engine::Time::Delta();
    if ((side.effectTriggerTimer -= seconds) <= 0) {
        int stars = 0;
        // Levels start at 0, so a tower has level + 1 stars. Marked towers of levels 0 and 2 give
        // 1 + 3 = 4 geysers. If a third of level 1 fills the last mark, the sum is 6, and 12
        // stronger geysers are requested.
        for (const int node : side.locations)
            if (const UnitTower* tower = TowerManager::GetTowerOnNode(isPlayer, node); IsLeyline(tower))
                stars += tower->level + 1;
        // Copied because DisableMarkers resets `locationsFilled` before the attack needs it.
        const bool erupts = side.locationsFilled;
        if (erupts) {
            side.newLocationTimer = NEW_LOC_TIME;
            DisableMarkers(isPlayer);
        }
        side.effectTriggerTimer = side.leyline->GetTimeInterval();
        Attack(*side.leyline, erupts ? 2 * stars : stars, erupts);
    }
    // The marks are empty by then and the timer has run out, so TrackLeylines picks new ones and
    // restarts the attack timer.
    if (side.newLocationTimer > 0 && (side.newLocationTimer -= seconds) <= 0) TrackLeylines(isPlayer);
}

// ---------------------------------------------------------------- geysers

void LeylineController::Attack(UnitTower& leyline, int targetCount, bool powerAttack) {
    // Records the request and not the creeps, so a replay chooses its targets anew.
    if (leyline.IsPlayer)
        CassetteRecorder::RecordAction(fmt::format("SpawnLeylineAttack:{},{},{}", leyline.nodeID, targetCount,
                                                   CassetteRecorder::Text(powerAttack)));
    UnitList creeps;
    ActiveUnits::GetUnitsWithinRange(*creeps, leyline);
    for (int i = 0; i < targetCount; ++i) {
        const int foremost = UnitHelper::SearchTargetNearestToDestination(*creeps);
        if (foremost < 0) return;
        spawnAttack.ToAll(*this, leyline, powerAttack, creeps[foremost]->GetPos());
        // Each creep is the target of one geyser at most. With 5 requested and 3 creeps in range,
        // 3 break out and the search then ends the loop.
        creeps->erase(creeps->begin() + foremost);
    }
}

void LeylineController::SpawnLeylineAttack(UnitTower& leyline, bool powerAttack, const glm::vec3& position) {
    const TrapObject& geyser = *TrapObject::FindTemplate(powerAttack ? "Leyline Power" : "Leyline Normal");
    const auto& abilities = powerAttack ? ItemConstants::LEYLINE_POWER_ATTACK : ItemConstants::LEYLINE_NORMAL_ATTACK;
    ObjectPoolManager::Spawn(*geyser.object, position)
        ->GetComponent<TrapObject>()
        ->InitTrap(leyline, abilities, true, nullptr);
}

void LeylineController::SetLeylineState(UnitTower& tower, State state) {
    if (!IsLeyline(&tower) || state < State::Weakened || state > State::Powered) return;
    if (tower.IsPlayer)
        CassetteRecorder::RecordAction(fmt::format("SetLeylineState:{},{}", tower.nodeID, static_cast<int>(state)));
    onLeylineStateE(tower, state);
}

// ---------------------------------------------------------------- markers

void LeylineController::ShowMarkers(bool isPlayer) {
    const Side& side = sides[isPlayer];
    for (int i = 0; i < std::ssize(side.locations); ++i) {
        setMarkerState.ToAll(*this, isPlayer, i, true, false, side.locations[i]);
        // Sent even when not filled, because this hides the filled markers after a leyline tower
        // has left a mark.
        setMarkerState.ToAll(*this, isPlayer, i, side.locationsFilled, true, side.locations[i]);
    }
}

void LeylineController::DisableMarkers(bool isPlayer) {
    Side& side = sides[isPlayer];
    // Must run before the list is cleared, since its size decides how many markers are hidden.
    for (const bool isFilled : {false, true})
        for (int i = 0; i < std::ssize(side.locations); ++i)
            setMarkerState.ToAll(*this, isPlayer, i, false, isFilled, -1);
    side.locations.clear();
    side.locationsFilled = false;
}

void LeylineController::SetMarkerState(const Sender& sender, bool sendersSide, int index, bool isActive, bool isFilled,
                                       int node) {
    const bool isPlayer = sender.Side(sendersSide);
    if (index < 0 || index >= markerCount) return;
    if (isPlayer)
        CassetteRecorder::RecordAction(fmt::format("{}SetLeylineMarkerState:True,{},{},{},{}", node < 0 ? "Un" : "",
                                                   index, CassetteRecorder::Text(isActive),
                                                   CassetteRecorder::Text(isFilled), node));
    PlaceMarker(isPlayer, index, isActive, isFilled, node);
}

// Marker objects are created when first shown and then reused. Hiding one that was never shown
// does nothing.
void LeylineController::PlaceMarker(bool isPlayer, int index, bool isActive, bool isFilled, int node) {
    auto& shown = (isFilled ? sides[isPlayer].activeMarkers : sides[isPlayer].markers)[index];
    if (!shown && !isActive) return;
    // Created inactive, so that it doesn't appear before it has its position.
    if (!shown) shown = engine::InstantiateInactive(*(isFilled ? filledMarker : marker), object);
    shown->transform.SetPosition(TowerManager::GetNodePosition(isPlayer, node));
    shown->SetActive(isActive);
}

void LeylineController::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("marker", marker)("filledMarker", filledMarker);
}

} // namespace TDCore
