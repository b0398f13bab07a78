#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/multiplayer/Sender.h"

/// Handles the game leaving the screen during a match, on this device or the other one. A master that leaves hands its
/// role to the other device. If both have left, the first one to return becomes the master.
class NetworkPauseManager : public SceneSingleton<NetworkPauseManager> {
public:
    void HandleGamePauseEvent(const Sender& sender, bool paused, int, const std::string& nickname);

    void OnAppPause(bool paused) override;
    void OnAppFocus(bool focused) override;

private:
    void SendPauseEvent(bool paused);
    void MakeOtherPlayerMaster() const;
    engine::Routine CatchUp();

    bool gamePaused = false; ///< Whether going into the background has paused the match.
    bool isInBackground = false;
};
