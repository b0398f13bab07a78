#pragma once

#include "game/core/singletons/Singleton.h"

#include <memory>

/// Maintains the game's only connection to the room service.
class NbPhotonManager : public Singleton<NbPhotonManager> {
public:
    enum class CustomMatchStatus { NotCustomMatch, CustomMatchViaCode, CustomMatchViaFriend };
    /// Returns whether the current room belongs to a custom match, and how the players arranged it.
    static CustomMatchStatus GetCustomMatchStatus();

    /// Does nothing if the game is already connected or connecting.
    static void ConnectToPhotonServer();
    /// Connects to another region's server, and remembers this choice for later runs.
    static void ChangeRegion(const std::string& regionCode);
    /// Called at the start of each visit to the menu. Leaves the room, drops waiting callbacks, and connects.
    void ResetPhotonToJoinedStatus();

    /// Returns whether the client is connected, and isn't in a room or entering or leaving one.
    static bool IsReadyToCreateRoom();
    /// Runs the action immediately if the client is ready, otherwise in the first frame in which it is. Replaces an
    /// action of the same owner that is still waiting.
    void WhenReady(engine::Component* owner, std::function<void()> action);

    void OnCreate() override;
    void OnUpdate() override;
    void OnAppPause(bool paused) override;
    void OnAppQuit() override;
    void OnDestroy() override;

private:
    void OnConnected();
    void OnDisconnected(const std::string& cause);

    std::unique_ptr<engine::Event<>> photonReadyCallbacks;
};
