#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/multiplayer/Sender.h"

/// What a match does when the game leaves the screen, here or on the other device. A master who goes hands his role to
/// the other player, and when both have gone, who returns first takes it; a match with a bot catches up when the player
/// returns.
class NetworkPauseManager : public SceneSingleton<NetworkPauseManager> {
public:
    void HandleGamePauseEvent(const Sender& sender, bool paused, int, const std::string& nickname);

    void OnAppPause(bool paused) override;
    void OnAppFocus(bool focused) override;

private:
    void SendPauseEvent(bool paused);
    void MakeOtherPlayerMaster() const;
    engine::Routine CatchUp();

    bool gamePaused = false; ///< This device has stopped its own match.
    bool isInBackground = false;
};
