#pragma once

#include "services/realtime/protocol/RoomState.h"
#include "services/realtime/protocol/Unpacker.h"

/// The messages between a game and the room service. Each is sent as its length in four bytes, followed by a
/// MessagePack array of its kind and its fields.
namespace services::realtime {

constexpr const char* serviceName = "korvane-rooms"; ///< Identifies the room service at a server's port.
constexpr int protocolVersion = 2;
constexpr std::size_t maxMessageSize = 64 * 1024;
constexpr double silenceSeconds = 5; ///< A connection that is silent for longer is considered lost.

enum class Kind {
    // From a game.
    Hello,
    Create,
    Join,
    JoinRandom,
    Leave,
    SetProperties,
    SetOptions,
    SetMaster,
    List,
    Ping,
    Relay,
    RejectGuest,
    // From the service.
    Welcome = 32,
    Joined,
    Refused,
    Left,
    PlayerEntered,
    PlayerLeft,
    PropertiesChanged,
    OptionsChanged,
    MasterChanged,
    RoomList,
    Pong,
    Relayed,
    // From either.
    Urgent = 64,
    SpareLine,
    Taken,
    Repeated,
};

/// Returns the player's id, which is the hash of their secret. Others see the id, but can't sign in with it.
std::string UserIdOf(std::string_view secret);

struct Hello {
    static constexpr Kind kind = Kind::Hello;
    int protocol = protocolVersion;
    std::string appVersion; ///< Only games with the same version meet.
    std::string userId, secret;
    auto Fields() { return std::tie(protocol, appVersion, userId, secret); }
};
struct Welcome {
    static constexpr Kind kind = Kind::Welcome;
    std::string region;
    double serverTime = 0;
    auto Fields() { return std::tie(region, serverTime); }
};

/// The data with which a player enters a room.
struct Introduction {
    std::string nickname;
    Properties properties;
    auto Fields() { return std::tie(nickname, properties); }
};
struct Create {
    static constexpr Kind kind = Kind::Create;
    Introduction player;
    std::string lobby;
    std::string name; ///< If empty, the service picks one, and the room is public.
    RoomOptions options;
    Properties properties;
    std::vector<std::string> listedKeys; ///< The properties that are shown in lists and can be used in filters.
    auto Fields() { return std::tie(player, lobby, name, options, properties, listedKeys); }
};
struct Join {
    static constexpr Kind kind = Kind::Join;
    Introduction player;
    std::string name;
    bool rejoin = false; ///< If true, only returns to a seat that this player already has.
    auto Fields() { return std::tie(player, name, rejoin); }
};
struct JoinRandom {
    static constexpr Kind kind = Kind::JoinRandom;
    Introduction player;
    std::string lobby;
    std::string filter; ///< In the format of `LobbyFilter`.
    Properties expected;
    auto Fields() { return std::tie(player, lobby, filter, expected); }
};
struct Joined {
    static constexpr Kind kind = Kind::Joined;
    int actor = 0;
    RoomState room;
    auto Fields() { return std::tie(actor, room); }
};
struct Refused {
    static constexpr Kind kind = Kind::Refused;
    Kind request = Kind::Join;
    RefusalCode code = RefusalCode::NoSuchRoom;
    auto Fields() { return std::tie(request, code); }
};
struct PlayerEntered {
    static constexpr Kind kind = Kind::PlayerEntered;
    Player player;
    auto Fields() { return std::tie(player); }
};

struct Leave {
    static constexpr Kind kind = Kind::Leave;
    bool keepSeat = true;
    auto Fields() { return std::tie(keepSeat); }
};
struct Left {
    static constexpr Kind kind = Kind::Left;
    auto Fields() { return std::tie(); }
};
struct PlayerLeft {
    static constexpr Kind kind = Kind::PlayerLeft;
    int actor = 0;
    bool keepsSeat = true;
    auto Fields() { return std::tie(actor, keepsSeat); }
};

struct SetProperties {
    static constexpr Kind kind = Kind::SetProperties;
    bool ofRoom = false; ///< If false, the sender's own properties change.
    Properties changes;
    auto Fields() { return std::tie(ofRoom, changes); }
};
struct PropertiesChanged {
    static constexpr Kind kind = Kind::PropertiesChanged;
    int actor = 0; ///< 0 if these are the room's properties.
    Properties changes;
    auto Fields() { return std::tie(actor, changes); }
};

/// Changes the room's options. Only accepted from the master.
struct SetOptions {
    static constexpr Kind kind = Kind::SetOptions;
    RoomOptions options;
    auto Fields() { return std::tie(options); }
};
struct OptionsChanged : SetOptions {
    static constexpr Kind kind = Kind::OptionsChanged;
};

/// Changes the master. Only the master can do this, because the master decides the match. But while the master
/// `IsInBackground`, the other player can take over the role.
struct SetMaster {
    static constexpr Kind kind = Kind::SetMaster;
    int actor = 0;
    auto Fields() { return std::tie(actor); }
};
struct MasterChanged : SetMaster {
    static constexpr Kind kind = Kind::MasterChanged;
};

/// Sent by the room's creator to reject the guest. The guest is cut off, and the room waits for another. Not possible
/// once the creator has sent a call, because then their match has begun.
struct RejectGuest {
    static constexpr Kind kind = Kind::RejectGuest;
    int actor = 0;
    auto Fields() { return std::tie(actor); }
};

/// Lists the public rooms that wait for a player. A private room is only listed if the filter contains its name.
struct List {
    static constexpr Kind kind = Kind::List;
    std::string lobby, filter;
    auto Fields() { return std::tie(lobby, filter); }
};
struct RoomList {
    static constexpr Kind kind = Kind::RoomList;
    std::vector<ListedRoom> rooms;
    auto Fields() { return std::tie(rooms); }
};

struct Ping {
    static constexpr Kind kind = Kind::Ping;
    double sentAt = 0;
    auto Fields() { return std::tie(sentAt); }
};
struct Pong {
    static constexpr Kind kind = Kind::Pong;
    double sentAt = 0, serverTime = 0;
    auto Fields() { return std::tie(sentAt, serverTime); }
};

enum class Receivers { Others, All, Master };

/// A call to players in the room. Most of a match is sent as calls. The service never looks into the bytes.
struct Relay {
    static constexpr Kind kind = Kind::Relay;
    Receivers to = Receivers::Others;
    bool asMaster = false; ///< If true, the call is dropped if the sender is no longer the master.
    bool buffered = false; ///< If true, players who enter later also get the call.
    Bytes bytes;
    auto Fields() { return std::tie(to, asMaster, buffered, bytes); }
};
struct Relayed {
    static constexpr Kind kind = Kind::Relayed;
    int sender = 0;
    bool asMaster = false;
    Bytes bytes;
    auto Fields() { return std::tie(sender, asMaster, bytes); }
};

/// Sent after messages that a player is waiting for, which makes it worth sending them twice (see `TwinLine`). The
/// service passes it on to the others in the room.
struct Urgent {
    static constexpr Kind kind = Kind::Urgent;
    auto Fields() { return std::tie(); }
};

// These are sent between the two ends of a `TwinLine`.

/// The service offers a spare line with this. The game opens the line by sending the same message over it. Each key
/// works only once.
struct SpareLine {
    static constexpr Kind kind = Kind::SpareLine;
    Bytes key;
    auto Fields() { return std::tie(key); }
};
/// Confirms how many messages have arrived. Confirmations themselves aren't counted.
struct Taken {
    static constexpr Kind kind = Kind::Taken;
    int count = 0;
    auto Fields() { return std::tie(count); }
};
/// Repeats messages of the main line. Once a spare line is open, only this is sent over it.
struct Repeated {
    static constexpr Kind kind = Kind::Repeated;
    int taken = 0; ///< The same as `Taken::count`.
    int first = 0; ///< How many messages were sent before the first of these.
    std::vector<Bytes> messages;
    auto Fields() { return std::tie(taken, first, messages); }
};

/// Returns whether the packed message has the type `Message`. It must come from `Pack`.
template <class Message> bool Is(std::string_view bytes) {
    Unpacker in(bytes);
    in.Array();
    return in.Next<Kind>() == Message::kind;
}

template <class Message> std::string Pack(const Message& message) {
    Packer packer;
    packer.Write(message, Message::kind);
    return std::move(packer.bytes);
}

/// Passes the message to `handle` if it has one of these types, or returns false. Throws `BadMessage` if it is invalid.
template <class... Messages, class Handle> bool Unpack(std::string_view bytes, Handle handle) {
    Unpacker in(bytes);
    const std::size_t count = in.Array();
    const Kind kind = in.Next<Kind>();
    const auto read = [&](auto message) {
        in.ReadFields(message, count - 1);
        if (!in.AtEnd()) throw BadMessage("unexpected data after the message");
        handle(message);
        return true;
    };
    return ((kind == Messages::kind && read(Messages{})) || ...);
}

} // namespace services::realtime
