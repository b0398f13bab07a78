#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/multiplayer/Sender.h"

#include <memory>

class MatchLink;
namespace services::realtime {
struct Player;
}

/// A match's side of its room: it begins when both have loaded it, goes on when the other player leaves, and takes a
/// player back who has lost his connection. In a match with a bot it only watches the internet.
class NetworkGameManager : public SceneSingleton<NetworkGameManager> {
public:
    static constexpr int MAX_TIMES_DISCONNECTION_ALLOWED = 3; ///< So often the player is told that the other has gone.

    NetworkGameManager();
    ~NetworkGameManager() override;

    /// The opponent counts as gone for good: nobody cares any more when he comes and goes.
    bool isOpponentBackgroundTimeExceeded = false;

    // The return of a player, in this order.
    void OnOpponentReconnected(const Sender& sender);
    void OnSyncBegins();
    void OnSyncClient(int currentWaveIdx, int lastWaveIdx);
    void OnStartGameAfterDisconnection() {} ///< The match has gone on without him, so nothing waits for this.

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    using Player = services::realtime::Player;

    void CheckAllPlayerLoadedLevel();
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
    engine::RoutineHandle reconnecting;
    int numberOfTimesOpponentDisconnected = 0;
    bool isLoaded = false, isOriginalMasterClient = false;
    bool isSyncPending = false; ///< Once for each return: it is a large message.
    bool wasOnline = true;
};
