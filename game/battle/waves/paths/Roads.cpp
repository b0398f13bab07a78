/*
 * Switches on the guest's road that fits the mode and names both roads from this device's view, so
 * that on the guest's device the host's road bears the opponent's name.
 */
#include "game/battle/waves/paths/Roads.h"

#include "game/battle/waves/Path.h"

namespace TDCore {

static const engine::Registered<Roads> registeredRoads;

void Roads::Lay(bool isCoop, bool isHost) {
    guestRoad->SetActive(!isCoop);
    coopGuestRoad->SetActive(isCoop);
    hostRoad->name = isHost ? Path::playerName : Path::opponentName;
    (isCoop ? coopGuestRoad : guestRoad)->name = isHost ? Path::opponentName : Path::playerName;
}

void Roads::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("hostRoad", hostRoad)("guestRoad", guestRoad)("coopGuestRoad", coopGuestRoad);
}

} // namespace TDCore
