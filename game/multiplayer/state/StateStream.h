#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/multiplayer/state/ObservedState.h"

/// Ten times a second the master tells in one message what has changed, of the match (the `ObservedState` components
/// beside this one) and of every shared object.
class StateStream : public SceneSingleton<StateStream> {
public:
    static constexpr double secondsBetween = 0.1;

    /// Tells what has changed, now.
    void Send();
    /// For a guest who has been away: the match, then every shared object with all of its state.
    void SendEverything();
    void Receive(const std::string& bytes);

    /// Nothing counts as told any more.
    void Forget();
    /// The role of master has changed hands, either way.
    void OnMasterSwitched();

    void OnCreate() override;
    void OnLateUpdate() override;

private:
    /// With their ids: those of the match below 0.
    using Observed = std::vector<std::pair<int, engine::Ref<ObservedState>>>;
    Observed OfMatch() const;
    Observed All() const;
    void Send(const Observed& observed);

    double nextSendTime = 0;
    int round = 0, quietRounds = 0;
};
