#pragma once

#include "game/multiplayer/state/ObservedState.h"

/// Shares a tower's timers, ammunition and counters, the state of its scripts, and its status effects.
class PhotonTowerController : public ObservedState {
public:
    void Observe() override;
    bool IsLive() const override;
    void TakeOver() override;

private:
    void ObservePeerPressure();
};
