#pragma once

#include "engine/core/Event.h"
#include "services/realtime/Connection.h"
#include "services/realtime/protocol/RoomState.h"

namespace services::realtime {

enum class Receivers;

/// A game's side of the room service: its connection, the room that it is in, and what happens there. Requests leave
/// in the frame in which they are made; answers are raised between frames.
class RoomClient {
public:
    enum class State { Disconnected, Connecting, InLobby, Joining, InRoom, Leaving };
    struct Login {
        std::string address; ///< As `Connection::Open` takes it.
        std::string appVersion, secret;
    };

    /// The game's own, which the frame loop drives. Another one is driven by `Dispatch` and `Flush`.
    static RoomClient& Instance();
    void Dispatch();
    void Flush();

    /// Tests put a network of their own here.
    std::function<std::unique_ptr<Connection>(const std::string& address, std::string hello)> open = &Connection::Open;

    void Connect(const Login& login);
    /// `onDisconnected` isn't raised for it.
    void Disconnect();

    State GetState() const { return state; }
    bool IsConnectedAndReady() const { return state != State::Disconnected && state != State::Connecting; }
    bool IsInRoom() const { return state == State::InRoom; }
    /// Empty until the service has answered.
    const std::string& Region() const { return region; }
    int RoundTripMs() const { return connection ? connection->RoundTripMs() : 0; }
    /// Seconds on the service's clock, as of this frame. It never goes back while connected.
    double ServerTime() const { return serverTime; }
    /// The same in milliseconds, which wrap around.
    int ServerTimestamp() const;

    // Ways into a room. Each takes `nickname` and `ownProperties` along, and does nothing unless the client is in the
    // lobby. The answer is `onJoinedRoom` or the way's own refusal.
    std::string nickname;
    Properties ownProperties;
    bool CreateRoom(const std::string& lobby, const std::string& name, const RoomOptions& options,
                    const Properties& properties, const std::vector<std::string>& listedKeys);
    bool JoinRandomRoom(const std::string& lobby, const std::string& filter, const Properties& expected);
    bool JoinRoom(const std::string& name);
    bool RejoinRoom(const std::string& name);
    void ListRooms(const std::string& lobby, const std::string& filter);
    /// Also calls off a join that is under way.
    void LeaveRoom(bool keepSeat = true);

    /// None outside a room.
    const RoomState* CurrentRoom() const { return IsInRoom() ? &room : nullptr; }
    int OwnActor() const { return actor; }
    /// It was this client who opened the room.
    bool IsCreator() const { return IsInRoom() && actor == 1; }
    /// The other player of the room, also while he is inactive.
    const Player* OtherPlayer() const;
    bool IsMaster() const { return IsInRoom() && room.master == actor; }

    /// Readable here at once; in a room, all its members are told, this one too.
    void SetOwnProperties(const Properties& changes);
    void SetRoomProperties(const Properties& changes);
    /// For the master only, like `GiveMasterRoleTo`.
    void SetRoomOptions(const RoomOptions& options);
    bool GiveMasterRoleTo(const Player& player);
    /// The service grants it only while the master `IsInBackground`.
    void AskForMasterRole();
    /// For the maker of the room, before he has passed anything: the guest is put out, and the room waits for another.
    void RejectGuest(const Player& guest);
    /// Outside a room it is dropped.
    void Relay(Receivers to, bool asMaster, bool buffered, std::string_view bytes);
    /// A player waits for what is passed in this frame: no late message before it shall hold it up. That costs up to
    /// a second's messages once more, so it is for deeds, not for what is sent all the time.
    void Hurry() { isInAHurry = true; }
    /// What all messages so far have cost, by the service's `Prices`.
    double Spent() const { return spent; }

    engine::Event<> onConnected;
    engine::Event<const std::string&> onDisconnected; ///< With the cause; also when connecting failed.
    engine::Event<> onJoinedRoom;
    engine::Event<RefusalCode> onCreateRefused, onJoinRefused, onJoinRandomRefused, onListRefused;
    engine::Event<const std::vector<ListedRoom>&> onRoomList;
    engine::Event<const Player&> onPlayerEntered, onPlayerLeft, onMasterSwitched;
    engine::Event<const Player&, const Properties&> onPlayerProperties;
    engine::Event<int, bool, std::string_view> onRelayed; ///< The sender's number, whether as master, his bytes.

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
    bool isInAHurry = false;
};

} // namespace services::realtime
