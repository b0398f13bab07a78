#pragma once

#include "services/realtime/protocol/RoomState.h"
#include "services/realtime/protocol/Unpacker.h"

/// What a game and the room service say to each other. On the wire a message is four bytes of length and then a
/// MessagePack array of its kind and its fields.
namespace services::realtime {

constexpr const char* serviceName = "korvane-rooms"; ///< Among the services on a server's port.
constexpr int protocolVersion = 2;
constexpr std::size_t maxMessageSize = 64 * 1024;
constexpr double silenceSeconds = 5; ///< Who says nothing for so long is gone.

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
    Hurry = 64,
    SpareLine,
    Taken,
    Repeated,
};

/// The player's id is the hash of his secret: the id alone, which others see, opens nothing.
std::string UserIdOf(std::string_view secret);

struct Hello {
    static constexpr Kind kind = Kind::Hello;
    int protocol = protocolVersion;
    std::string appVersion; ///< Only games of one version meet.
    std::string userId, secret;
    auto Fields() { return std::tie(protocol, appVersion, userId, secret); }
};
struct Welcome {
    static constexpr Kind kind = Kind::Welcome;
    std::string region;
    double serverTime = 0;
    auto Fields() { return std::tie(region, serverTime); }
};

/// What a player brings into a room.
struct Introduction {
    std::string nickname;
    Properties properties;
    auto Fields() { return std::tie(nickname, properties); }
};
struct Create {
    static constexpr Kind kind = Kind::Create;
    Introduction player;
    std::string lobby;
    std::string name; ///< Empty: the service picks one, and the room is public.
    RoomOptions options;
    Properties properties;
    std::vector<std::string> listedKeys; ///< The properties that lists show and filters see.
    auto Fields() { return std::tie(player, lobby, name, options, properties, listedKeys); }
};
struct Join {
    static constexpr Kind kind = Kind::Join;
    Introduction player;
    std::string name;
    bool rejoin = false; ///< Only back to the seat that this player has there.
    auto Fields() { return std::tie(player, name, rejoin); }
};
struct JoinRandom {
    static constexpr Kind kind = Kind::JoinRandom;
    Introduction player;
    std::string lobby;
    std::string filter; ///< As `LobbyFilter` reads it.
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
    bool ofRoom = false; ///< Else the sender's own.
    Properties changes;
    auto Fields() { return std::tie(ofRoom, changes); }
};
struct PropertiesChanged {
    static constexpr Kind kind = Kind::PropertiesChanged;
    int actor = 0; ///< 0: the room's.
    Properties changes;
    auto Fields() { return std::tie(actor, changes); }
};

/// Only the master may.
struct SetOptions {
    static constexpr Kind kind = Kind::SetOptions;
    RoomOptions options;
    auto Fields() { return std::tie(options); }
};
struct OptionsChanged : SetOptions {
    static constexpr Kind kind = Kind::OptionsChanged;
};

/// The master may give his role away. Nobody can take it from him while he is there: it decides the match. But while he
/// `IsInBackground` the other need only ask for it.
struct SetMaster {
    static constexpr Kind kind = Kind::SetMaster;
    int actor = 0;
    auto Fields() { return std::tie(actor); }
};
struct MasterChanged : SetMaster {
    static constexpr Kind kind = Kind::MasterChanged;
};

/// The maker of a room won't play with this guest, who is cut off, and waits for another. Too late once he has passed
/// anything: their match has begun.
struct RejectGuest {
    static constexpr Kind kind = Kind::RejectGuest;
    int actor = 0;
    auto Fields() { return std::tie(actor); }
};

/// Public rooms that wait for a player, and the room with a name of its own only if the filter holds that name.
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

/// Everything of a match. The service never opens the bytes.
struct Relay {
    static constexpr Kind kind = Kind::Relay;
    Receivers to = Receivers::Others;
    bool asMaster = false; ///< Dropped when the sender isn't master any more.
    bool buffered = false; ///< Repeated to whoever enters later.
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

/// Somebody waits for what came before this: it is worth sending twice. It goes on to the others in the room.
struct Hurry {
    static constexpr Kind kind = Kind::Hurry;
    auto Fields() { return std::tie(); }
};

// Between the two ends of a `TwinLine`.

/// The service offers a spare line, and the game opens one with the same message. A token opens once.
struct SpareLine {
    static constexpr Kind kind = Kind::SpareLine;
    Bytes key;
    auto Fields() { return std::tie(key); }
};
/// So many messages have arrived. It isn't counted itself.
struct Taken {
    static constexpr Kind kind = Kind::Taken;
    int count = 0;
    auto Fields() { return std::tie(count); }
};
/// All that a spare line carries.
struct Repeated {
    static constexpr Kind kind = Kind::Repeated;
    int taken = 0; ///< As in `Taken`.
    int first = 0; ///< So many messages came before these.
    std::vector<Bytes> messages;
    auto Fields() { return std::tie(taken, first, messages); }
};

/// Of a message that `Pack` has made.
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

/// Hands the message to `handle` if it is one of these kinds. Throws `BadMessage` when it is malformed.
template <class... Messages, class Handle> bool Unpack(std::string_view bytes, Handle handle) {
    Unpacker in(bytes);
    const std::size_t count = in.Array();
    const Kind kind = in.Next<Kind>();
    const auto read = [&](auto message) {
        in.ReadFields(message, count - 1);
        if (!in.AtEnd()) throw BadMessage("more than its fields");
        handle(message);
        return true;
    };
    return ((kind == Messages::kind && read(Messages{})) || ...);
}

} // namespace services::realtime
