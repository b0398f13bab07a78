#pragma once

#include "game/core/singletons/Singleton.h"

#include <memory>

/// Keeps the game's one connection to the room service, from the first visit of the menu on.
class NbPhotonManager : public Singleton<NbPhotonManager> {
public:
    enum class CustomMatchStatus { NotCustomMatch, CustomMatchViaCode, CustomMatchViaFriend };
    /// How the room that the game is in came about.
    static CustomMatchStatus GetCustomMatchStatus();

    /// Does nothing while there is a connection, or one is being made.
    static void ConnectToPhotonServer();
    /// Moves to another region's server, and stays there in later runs.
    static void ChangeRegion(const std::string& regionCode);
    /// What each visit of the menu begins with: no room, nothing waiting, and connected.
    void ResetPhotonToJoinedStatus();

    /// Connected, and neither in a room nor on the way into or out of one.
    static bool IsReadyToCreateRoom();
    /// Runs the action at once if the client is ready, else in the first frame in which it is.
    void WhenReady(engine::Component* owner, std::function<void()> action);

    void OnCreate() override;
    void OnUpdate() override;
    void OnAppPause(bool paused) override;
    void OnAppQuit() override;
    void OnDestroy() override;

private:
    void OnConnected();
    void OnDisconnected(const std::string& cause);

    std::unique_ptr<engine::Event<>> photonReadyCallbacks; ///< None while nothing waits.
};
