#pragma once

#include "game/multiplayer/state/ObservedState.h"

/// A tower's timers, ammunition and counters, what its scripts keep, and its status effects.
class PhotonTowerController : public ObservedState {
public:
    void Observe() override;
    bool IsLive() const override;
    void TakeOver() override;

private:
    void ObservePeerPressure();
};
