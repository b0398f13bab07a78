#pragma once

#include "game/multiplayer/state/ObservedState.h"

namespace TDCore {
struct Wave;
}

/// Shares the match as a whole: its clock, the progress of waves and bosses, and both sides' lives. A guest that was
/// there all the time already knows most of this from remote calls. A guest that was away catches up through this.
class PhotonSpawnManagerController : public ObservedState {
public:
    void Observe() override;
    void TakeOver() override;

private:
    void ObserveWaves();
    void ObserveClearing(TDCore::Wave* wave);
    void ObserveLives();
};
