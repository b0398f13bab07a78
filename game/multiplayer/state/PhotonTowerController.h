#pragma once

#include "game/multiplayer/state/ObservedState.h"

/// A tower's timers, ammunition and counters, and what its scripts keep.
class PhotonTowerController : public ObservedState {
public:
    void Observe() override;
    bool IsLive() const override;
    void TakeOver() override;
};
