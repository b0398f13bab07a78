#include "game/multiplayer/state/PUNResourceTracker.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/multiplayer/RemoteCalls.h"

using namespace TDCore;

namespace {

const engine::Registered<PUNResourceTracker> registeredPUNResourceTracker;
const RemoteCall<&PUNResourceTracker::OnRequestNoted> requestNoted{"RequestNoted", From::Anyone};

constexpr int maxHammers = std::numeric_limits<int>::max(), highestCount = 1'000'000;

} // namespace

void PUNResourceTracker::NoteRequest(int hammers, bool isPurchase) {
    if (!Available() || RemoteCalls::IsMaster()) return;
    Instance()->open.push_back({++Instance()->lastSent, hammers, isPurchase});
    requestNoted.ToOthers(Instance()->lastSent);
}

void PUNResourceTracker::OnRequestNoted(int serial) {
    if (Available()) Instance()->lastHandled = serial;
}

void PUNResourceTracker::Observe() {
    int handled = lastHandled;
    if (state(handled)) std::erase_if(open, [&](const Request& request) { return request.serial <= handled; });
    for (const bool isMasters : {true, false}) {
        const bool isPlayer = isMasters == state.IsWriting();
        ObserveUpgrades(isPlayer);
        ObserveCounts(isPlayer);
    }
}

void PUNResourceTracker::ObserveUpgrades(bool isPlayer) {
    const bool isSettled = open.empty();
    for (int slot = 0; slot < MatchSide::deckSize; ++slot) {
        const auto ownLevel = [&] { return TowerUpgrades::LevelOfSlot(isPlayer, slot); };
        int level = ownLevel();
        state(level, 0, TowerUpgrades::maxLevel);
        while (ownLevel() < level && TowerUpgrades::Repeat(isPlayer, slot)) {
        }
        // If this device has a higher level than the master, the player bought upgrades while the connection was down.
        // They can't be undone here, so this device announces them until the master has them too.
        for (; isPlayer && isSettled && level < ownLevel(); ++level) TowerUpgrades::Announce(slot, level);
    }
}

void PUNResourceTracker::ObserveCounts(bool isPlayer) {
    TowerManager::Side& side = TowerManager::GetSide(isPlayer);
    int hammers = RscManager::GetRscAmount(isPlayer), purchases = side.spawnCounter, combos = side.comboTowerMergeCount;
    state(hammers, 0, maxHammers);
    state(purchases, 0, highestCount);
    state(combos, 1, highestCount);
    if (state.IsWriting()) return;

    if (isPlayer) {
        for (const Request& request : open) {
            hammers = std::max(hammers - request.hammers, 0);
            purchases += request.isPurchase ? 1 : 0;
        }
    }
    side.spawnCounter = purchases;
    if (std::exchange(side.comboTowerMergeCount, combos) != combos)
        TowerManager::ComboTowerMergeCountChanged(isPlayer, combos);
    RscManager::SetRsc({hammers}, isPlayer, isPlayer && hammers > std::exchange(lastHammerVal, hammers));
}

void PUNResourceTracker::TakeOver() {
    for (const Request& request : std::exchange(open, {})) {
        if (!request.isPurchase) continue; // the guest already has its upgrades, so only towers are paid back
        RscManager::SetRsc({RscManager::GetRscAmount(true) + request.hammers}, true, false);
        --TowerManager::GetSide(true).spawnCounter;
    }
}
