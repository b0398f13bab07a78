#pragma once

#include "game/multiplayer/state/ObservedState.h"

namespace TDCore {
class UnitTower;
}

/// A tower's timers, ammunition and counters, what its scripts keep, and what bosses have done to it.
class PhotonTowerController : public ObservedState {
public:
    void Observe() override;
    bool IsLive() const override;
    void TakeOver() override;

private:
    void ObserveCurses(TDCore::UnitTower& tower);
};
