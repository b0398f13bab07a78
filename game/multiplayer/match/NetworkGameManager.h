#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/multiplayer/Sender.h"

#include <memory>

class MatchLink;
namespace services::realtime {
struct Player;
}

/// Connects a match to its room: the match starts when both devices have loaded it, continues when the other player
/// leaves, and takes back a player who has lost their connection. With a bot, this only handles a lost connection.
class NetworkGameManager : public SceneSingleton<NetworkGameManager> {
public:
    /// After this number of times, the player is no longer told that the other one has left.
    static constexpr int MAX_TIMES_DISCONNECTION_ALLOWED = 3;

    NetworkGameManager();
    ~NetworkGameManager() override;

    /// If true, the other player counts as gone for good, and this one is no longer told when they leave or return.
    bool isOpponentBackgroundTimeExceeded = false;

    // The remote calls for a returning player, in their order.
    void OnOpponentReconnected(const Sender& sender);
    void OnSyncBegins();
    void OnSyncClient(int currentWaveIdx, int lastWaveIdx);
    /// Does nothing, because the match has continued without the returning player.
    void OnStartGameAfterDisconnection() {}

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    using Player = services::realtime::Player;

    void CheckAllPlayerLoadedLevel();
    void CheckOthersResult();
    void OnMasterClientSwitched();
    void OnPlayerLeftRoom(const Player& player);
    void OnPlayerEnteredRoom(const Player& player);
    void OnGameOver();
    void SendWholeMatch();

    void DisconnectGame();
    engine::Routine Reconnect();
    void OnConnectedToMaster();
    void OnJoinedRoom();
    void OnJoinRoomFailed(bool hasNoSeat);

    std::unique_ptr<MatchLink> link;
    std::string currentRoomName;
    double serviceStart = 0; ///< When the match's room service was started, on this device's clock.
    engine::RoutineHandle reconnecting;
    int numberOfTimesOpponentDisconnected = 0;
    bool isLoaded = false, isOriginalMasterClient = false;
    /// Whether the returning player still needs the whole match. It is large, so repeated requests are ignored.
    bool isSyncPending = false;
    bool wasOnline = true;
};
