#pragma once

#include "engine/core/Event.h"
#include "services/realtime/Connection.h"
#include "services/realtime/protocol/RoomState.h"

namespace services::realtime {

enum class Receivers;

/// The game's side of the room service: its connection, its current room, and what happens there. Requests are sent in
/// the frame in which they are made. The service's messages are handled at the beginning of a frame.
class RoomClient {
public:
    enum class State { Disconnected, Connecting, InLobby, Joining, InRoom, Leaving };
    struct Login {
        std::string address; ///< In the format of `Connection::Open`.
        std::string appVersion, secret;
    };

    /// Returns the game's own client, which the frame loop updates. For any other client, call `Dispatch` and `Flush`.
    static RoomClient& Instance();
    void Dispatch();
    void Flush();

    /// Creates the connection. Tests and testers' tools replace this to simulate a network.
    std::function<std::unique_ptr<Connection>(const std::string& address, std::string hello)> open = &Connection::Open;

    void Connect(const Login& login);
    /// Doesn't raise `onDisconnected`.
    void Disconnect();

    State GetState() const { return state; }
    bool IsConnectedAndReady() const { return state != State::Disconnected && state != State::Connecting; }
    bool IsInRoom() const { return state == State::InRoom; }
    /// Returns an empty string until the service has answered.
    const std::string& Region() const { return region; }
    int RoundTripMs() const { return connection ? connection->RoundTripMs() : 0; }
    /// Returns the seconds on the service's clock, as of this frame. Never goes back while connected.
    double ServerTime() const { return serverTime; }
    /// Returns `ServerTime` in milliseconds, as a number that wraps around.
    int ServerTimestamp() const;

    // These enter a room, with `nickname` and `ownProperties`. They return false if the client isn't in the lobby.
    // Unless this is cancelled, `onJoinedRoom`, the matching refusal event or `onDisconnected` is raised afterwards.
    std::string nickname;
    Properties ownProperties;
    bool CreateRoom(const std::string& lobby, const std::string& name, const RoomOptions& options,
                    const Properties& properties, const std::vector<std::string>& listedKeys);
    bool JoinRandomRoom(const std::string& lobby, const std::string& filter, const Properties& expected);
    bool JoinRoom(const std::string& name);
    bool RejoinRoom(const std::string& name);

    void ListRooms(const std::string& lobby, const std::string& filter);
    /// Leaves the room, or cancels joining one.
    void LeaveRoom(bool keepSeat = true);

    /// Returns nullptr outside a room.
    const RoomState* CurrentRoom() const { return IsInRoom() ? &room : nullptr; }
    int OwnActor() const { return actor; }
    /// Returns whether this client has created the room.
    bool IsCreator() const { return IsInRoom() && actor == 1; }
    /// Returns the other player in the room, even if inactive, or nullptr if there is none.
    const Player* OtherPlayer() const;
    bool IsMaster() const { return IsInRoom() && room.master == actor; }

    /// These change the properties on this device immediately. In a room, the service then notifies all members.
    void SetOwnProperties(const Properties& changes);
    void SetRoomProperties(const Properties& changes);
    /// Does nothing unless this client is the master.
    void SetRoomOptions(const RoomOptions& options);
    bool GiveMasterRoleTo(const Player& player);
    /// Asks to become the master. The service only agrees while the master `IsInBackground`.
    void AskForMasterRole();
    /// Removes the guest, so that the room waits for another. Only for the room's creator, before sending any call.
    void RejectGuest(const Player& guest);
    /// Sends a call to players in the room. Does nothing outside a room.
    void Relay(Receivers to, bool asMaster, bool buffered, std::string_view bytes);
    /// Call this if a player is waiting for a message of this frame, so that earlier messages that are late don't hold
    /// it up. This may resend all messages of about the last second, so use it sparingly.
    void SendUrgently() { isUrgent = true; }
    /// Returns what this client's requests and calls have cost so far, according to `Prices::OfMessage`.
    double Spent() const { return spent; }

    engine::Event<> onConnected;
    engine::Event<const std::string&> onDisconnected; ///< Raised with the cause, also when connecting has failed.
    engine::Event<> onJoinedRoom;
    engine::Event<RefusalCode> onCreateRefused, onJoinRefused, onJoinRandomRefused, onListRefused;
    engine::Event<const std::vector<ListedRoom>&> onRoomList;
    engine::Event<const Player&> onPlayerEntered, onPlayerLeft, onMasterSwitched;
    engine::Event<const Player&, const Properties&> onPlayerProperties;
    /// Raised with the sender's number, whether the sender acted as master, and the bytes.
    engine::Event<int, bool, std::string_view> onRelayed;

private:
    struct Handlers;
    void Send(std::string message);
    bool Ask(std::string request);
    void Lose(const std::string& cause);

    std::unique_ptr<Connection> connection;
    State state = State::Disconnected;
    std::string region;
    double serverTime = 0, spent = 0;
    RoomState room;
    int actor = 0;
    bool isUrgent = false;
};

} // namespace services::realtime
