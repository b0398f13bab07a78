#pragma once

#include "engine/scene/Component.h"
#include "game/multiplayer/state/SharedState.h"

/// Keeps the guest's copy of an object in line with the master's. `StateStream` calls `Observe` on both devices.
class ObservedState : public engine::Component {
public:
    SharedState state;

    /// Passes all values to `state`, always in the same order.
    virtual void Observe() = 0;
    /// If this returns false, the object isn't synchronized, for example while a dead unit finishes its animation.
    virtual bool IsLive() const { return true; }
    /// Called when this device has become the master, to complete what the previous master left half done.
    virtual void TakeOver() {}

    /// Forgets what the guest was told, because it needs all values again when a pooled object is reused.
    void OnDisable() override { state.Forget(); }
};
