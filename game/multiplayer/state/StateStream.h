#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/multiplayer/state/ObservedState.h"

/// About ten times per second, the master sends the values that have changed: those of the match (the `ObservedState`
/// components on this object) and those of the shared objects.
class StateStream : public SceneSingleton<StateStream> {
public:
    static constexpr double secondsBetween = 0.1;

    /// Sends the changes immediately.
    void Send();
    /// Sends the match, and then the shared objects with their complete state.
    void SendEverything();
    void Receive(const std::string& bytes);

    /// Forgets all values. If this device is the master, it sends them again.
    void Forget();
    /// Called when this device has become the master, or stopped being it.
    void OnMasterSwitched();

    void OnCreate() override;
    void OnLateUpdate() override;

private:
    /// The objects with their ids. Parts of the match itself have ids below 0.
    using Observed = std::vector<std::pair<int, engine::Ref<ObservedState>>>;
    Observed OfMatch() const;
    Observed All() const;
    void Send(const Observed& observed);

    double nextSendTime = 0;
    int round = 0, quietRounds = 0;
};
