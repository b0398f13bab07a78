#pragma once

#include "game/multiplayer/state/ObservedState.h"

namespace TDCore {
struct Wave;
}

/// The match as a whole: its clock, how far waves and bosses have come, and both sides' lives. A guest who was there
/// all the time learns most of it from calls a moment earlier; one who was away catches up by this.
class PhotonSpawnManagerController : public ObservedState {
public:
    void Observe() override;
    void TakeOver() override;

private:
    void ObserveWaves();
    void ObserveClearing(TDCore::Wave* wave);
    void ObserveLives();
};
