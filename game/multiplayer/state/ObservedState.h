#pragma once

#include "engine/scene/Component.h"
#include "game/multiplayer/state/SharedState.h"

/// Keeps the guest's copy of its object like the master's. `StateStream` asks it ten times a second.
class ObservedState : public engine::Component {
public:
    SharedState state;

    /// Lists the values to `state`, always in the same order.
    virtual void Observe() = 0;
    /// An object that has had its end is left to play it out.
    virtual bool IsLive() const { return true; }
    /// This device has become the master: mends what the last one left half done.
    virtual void TakeOver() {}

    /// One from a pool begins each life untold.
    void OnDisable() override { state.Forget(); }
};
