/*
 * Runs the client's side of the room protocol as a state machine that goes from disconnected
 * through the lobby into a room and back. Requests check the state, then queue a packed message on
 * the connection. The frame loop calls `Flush` to send and `Dispatch` to receive, and each
 * received message reaches the overload of `Handlers` for its type. Where a message changes the
 * state or the room, this happens before the event, so subscribers see the new situation.
 */
#include "services/realtime/RoomClient.h"

#include "engine/core/Time.h"
#include "engine/scene/Loop.h"
#include "services/realtime/protocol/Messages.h"
#include "services/realtime/rooms/Prices.h"

#include <cmath>

namespace services::realtime {

// Exists for its initialiser, which registers the client with the frame loop without a call from
// the game.
static const bool drivenByFrames = [] {
    engine::Loop::Add(engine::Loop::Phase::Messages, [] { RoomClient::Instance().Dispatch(); });
    // Also flush before the frame is drawn, because drawing waits for the screen.
    for (const auto phase : {engine::Loop::Phase::Layout, engine::Loop::Phase::Save})
        engine::Loop::Add(phase, [] { RoomClient::Instance().Flush(); });
    return true;
}();

RoomClient& RoomClient::Instance() {
    static RoomClient client;
    return client;
}

/// Handles the service's messages. Events pass copies of players, because the room's list may change meanwhile.
struct RoomClient::Handlers {
    RoomClient& client;

    void operator()(const Welcome& message) const {
        client.state = State::InLobby;
        client.region = message.region;
        client.serverTime = client.connection->ServerTime();
        client.onConnected();
    }
    void operator()(const RoomList& message) const { client.onRoomList(message.rooms); }
    void operator()(const Joined& message) const {
        // The player may have left while the request was under way. The state is then `Leaving`,
        // and a late `Joined` mustn't bring the client into the room.
        if (client.state != State::Joining) return;
        client.state = State::InRoom;
        client.actor = message.actor;
        client.room = message.room;
        client.onJoinedRoom();
    }
    void operator()(const Refused& message) const {
        // Listing rooms doesn't touch the state, so its refusal mustn't end a join that is still
        // waiting.
        if (message.request == Kind::List) return client.onListRefused(message.code);
        if (client.state != State::Joining) return;
        client.state = State::InLobby;
        if (message.request == Kind::Create) client.onCreateRefused(message.code);
        else if (message.request == Kind::Join) client.onJoinRefused(message.code);
        else client.onJoinRandomRefused(message.code);
    }
    void operator()(const Left&) const {
        if (client.state == State::Leaving) client.state = State::InLobby;
    }
    // Takes the types without an overload of their own above. Those that still arrive after the
    // player has left the room are dropped.
    void operator()(const auto& messageOfRoom) const {
        if (client.IsInRoom()) InRoom(messageOfRoom);
    }

    void InRoom(const Relayed& message) const {
        client.onRelayed(message.sender, message.asMaster, message.bytes.data);
    }
    void InRoom(const OptionsChanged& message) const { client.room.options = message.options; }
    void InRoom(const PlayerEntered& message) const {
        // A player who returns to a kept seat is still in the list, and would otherwise be there
        // twice.
        client.room.Remove(message.player.actor);
        client.room.players.push_back(message.player);
        client.onPlayerEntered(message.player);
    }
    void InRoom(const PlayerLeft& message) const {
        Player* player = client.room.Find(message.actor);
        if (player == nullptr) return;
        player->isInactive = message.keepsSeat;
        // Copied after the flag is set, so that subscribers see it, and before `Remove` changes
        // the list that `player` points into.
        const Player left = *player;
        if (!message.keepsSeat) client.room.Remove(message.actor);
        client.onPlayerLeft(left);
    }
    void InRoom(const PropertiesChanged& message) const {
        // Actor 0 stands for the room itself. Its changes are merged without raising an event.
        if (message.actor == 0) return Merge(client.room.properties, message.changes);
        Player* player = client.room.Find(message.actor);
        if (player == nullptr) return;
        Merge(player->properties, message.changes);
        client.onPlayerProperties(Player(*player), message.changes);
    }
    void InRoom(const MasterChanged& message) const {
        const Player* player = client.room.Find(message.actor);
        // The event is raised only if the master really changes. After `GiveMasterRoleTo` has
        // switched it locally, the service's message for the same player raises no second one.
        if (player != nullptr && std::exchange(client.room.master, message.actor) != message.actor)
            client.onMasterSwitched(Player(*player));
    }
};

void RoomClient::Dispatch() {
    // While connected, the time never runs backwards here: at 100.0, a connection that reports
    // 99.8 leaves it at 100.0. Otherwise it advances by the length of the frame.
    serverTime = IsConnectedAndReady() ? std::max(serverTime, connection->ServerTime())
                                       : serverTime + engine::Time::UnscaledDelta();
    // Checked before each message, because `Lose` or a subscriber that disconnects resets the
    // connection.
    while (connection) {
        const std::optional<std::string> message = connection->Receive();
        if (!message) {
            if (const auto failure = connection->Failure()) Lose(*failure);
            return;
        }
        try {
            Unpack<Relayed, PropertiesChanged, Welcome, Joined, Refused, Left, PlayerEntered, PlayerLeft,
                   OptionsChanged, MasterChanged, RoomList>(*message, Handlers{*this});
        } catch (const BadMessage& error) {
            Lose(error.what());
        }
    }
}

void RoomClient::Flush() {
    // The flag is cleared outside a room too, so it doesn't carry over into the next one.
    if (std::exchange(isUrgent, false) && IsInRoom()) Send(Pack(realtime::Urgent{}));
    if (connection) connection->Flush();
}

void RoomClient::Connect(const Login& login) {
    if (state != State::Disconnected) return;
    state = State::Connecting;
    connection =
        open(login.address, Pack(Hello{protocolVersion, login.appVersion, UserIdOf(login.secret), login.secret}));
}

void RoomClient::Disconnect() {
    // Hands over what is still queued, such as a `Leave`, before the connection is destroyed.
    Flush();
    connection.reset();
    state = State::Disconnected;
    region.clear();
}

void RoomClient::Lose(const std::string& cause) {
    // Disconnecting first lets a subscriber call `Connect` again, which does nothing in any other
    // state.
    Disconnect();
    onDisconnected(cause);
}

int RoomClient::ServerTimestamp() const {
    // Milliseconds wrap at 2^32 and are then read as signed: 2147484 seconds give 2147484000,
    // which becomes -2147483296. Going through the unsigned type avoids converting a number that
    // an int can't hold.
    return static_cast<int>(static_cast<std::uint32_t>(std::fmod(std::abs(serverTime) * 1000, 4294967296.)));
}

void RoomClient::Send(std::string message) {
    // Needs an open connection, so callers check the state first.
    spent += Prices::OfMessage(message.size(), IsMaster());
    connection->Send(std::move(message));
}

bool RoomClient::Ask(std::string request) {
    if (state != State::InLobby) return false;
    // Blocks further requests until the service has accepted or refused this one.
    state = State::Joining;
    Send(std::move(request));
    return true;
}

bool RoomClient::CreateRoom(const std::string& lobby, const std::string& name, const RoomOptions& options,
                            const Properties& properties, const std::vector<std::string>& listedKeys) {
    return Ask(Pack(Create{{nickname, ownProperties}, lobby, name, options, properties, listedKeys}));
}

bool RoomClient::JoinRandomRoom(const std::string& lobby, const std::string& filter, const Properties& expected) {
    return Ask(Pack(JoinRandom{{nickname, ownProperties}, lobby, filter, expected}));
}

bool RoomClient::JoinRoom(const std::string& name) { return Ask(Pack(Join{{nickname, ownProperties}, name, false})); }
bool RoomClient::RejoinRoom(const std::string& name) { return Ask(Pack(Join{{nickname, ownProperties}, name, true})); }

void RoomClient::ListRooms(const std::string& lobby, const std::string& filter) {
    if (IsConnectedAndReady()) Send(Pack(List{lobby, filter}));
}

void RoomClient::LeaveRoom(bool keepSeat) {
    // Leaving is also allowed while joining. New requests then fail until `Left` has brought the
    // client back to the lobby.
    if (state != State::InRoom && state != State::Joining) return;
    state = State::Leaving;
    Send(Pack(Leave{keepSeat}));
}

const Player* RoomClient::OtherPlayer() const {
    if (!IsInRoom()) return nullptr;
    // Takes the first other player in the list, even an inactive one.
    const auto other = std::ranges::find_if(room.players, [this](const Player& each) { return each.actor != actor; });
    return other != room.players.end() ? &*other : nullptr;
}

void RoomClient::SetOwnProperties(const Properties& changes) {
    // Kept outside a room too, because each request to create or join one sends them along.
    Merge(ownProperties, changes);
    if (!IsInRoom()) return;
    if (Player* self = room.Find(actor)) Merge(self->properties, changes);
    Send(Pack(SetProperties{false, changes}));
}

void RoomClient::SetRoomProperties(const Properties& changes) {
    if (!IsInRoom()) return;
    // Applied at once, so the game reads its own change without waiting for the service.
    Merge(room.properties, changes);
    Send(Pack(SetProperties{true, changes}));
}

void RoomClient::SetRoomOptions(const RoomOptions& options) {
    if (!IsMaster()) return;
    room.options = options;
    Send(Pack(SetOptions{options}));
}

bool RoomClient::GiveMasterRoleTo(const Player& player) {
    if (!IsMaster() || player.isInactive) return false;
    Send(Pack(SetMaster{player.actor}));
    // Don't wait for the service: it drops what this client decides as master from now on.
    Handlers{*this}.InRoom(MasterChanged{{player.actor}});
    return true;
}

void RoomClient::AskForMasterRole() {
    // Unlike when giving the role away, the master stays the same here until the service announces
    // the change.
    if (IsInRoom() && !IsMaster()) Send(Pack(SetMaster{actor}));
}

void RoomClient::RejectGuest(const Player& guest) {
    if (IsCreator()) Send(Pack(realtime::RejectGuest{guest.actor}));
}

void RoomClient::Relay(Receivers to, bool asMaster, bool buffered, std::string_view bytes) {
    // Outside a room the bytes are dropped without notice to the caller.
    if (IsInRoom()) Send(Pack(realtime::Relay{to, asMaster, buffered, {bytes}}));
}

} // namespace services::realtime
