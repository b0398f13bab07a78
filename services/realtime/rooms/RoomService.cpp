#include "services/realtime/rooms/RoomService.h"

#include "services/realtime/rooms/LobbyFilter.h"

#include <utility>

namespace services::realtime {
namespace {

// What a client may send, in bytes. The fullest match needs a tenth of it.
constexpr double allowancePerSecond = 150'000, allowanceAtOnce = 600'000;
constexpr double costOfMessage = 100;
constexpr double weightOfOthers = 10;   // than a master: no guest may be able to choke his master and so get the role
constexpr double costOfSearch = 10'000; // it walks a lobby

constexpr std::size_t maxNameSize = 64;
constexpr std::size_t maxListedRooms = 100;
constexpr char ownNamesBeginWith = '#';

void CheckName(const std::string& name) {
    if (name.size() > maxNameSize) throw BadMessage("a name that is too long");
}

bool HasAll(const Properties& properties, const Properties& expected) {
    return std::ranges::all_of(expected, [&](const auto& wanted) {
        const auto found = properties.find(wanted.first);
        return found != properties.end() && found->second == wanted.second;
    });
}

} // namespace

void RoomService::Connect(ClientId id, double now) { clients.emplace(id, Client{id, now}); }

void RoomService::Disconnect(ClientId id) {
    const auto found = clients.find(id);
    if (found == clients.end()) return;
    LeaveRoom(found->second, true);
    clients.erase(found);
}

void RoomService::CutOff(ClientId id, std::string_view why) {
    Disconnect(id);
    outbox.CutOff(id, why);
}

void RoomService::CutOffTheSilent(double now) {
    std::vector<ClientId> silent;
    for (const auto& [id, client] : clients)
        if (now - client.lastHeard > silenceSeconds) silent.push_back(id);
    for (const ClientId id : silent) CutOff(id, "silence");
}

void RoomService::StopOpeningRooms() {
    isClosing = true;
    std::vector<ClientId> waiting;
    for (const auto& [id, client] : clients)
        if (client.actor != 0 && client.room->second.room.TakesNewPlayers()) waiting.push_back(id);
    for (const ClientId id : waiting) CutOff(id, "the server stops");
}

void RoomService::Handle(Client& client, const auto& requestToRoom) {
    if (client.actor != 0) client.room->second.room.Handle(client.actor, requestToRoom);
}

bool RoomService::Charge(ClientId id, std::size_t bytes, double now) {
    const auto found = clients.find(id);
    if (found == clients.end()) return false;
    Client& client = found->second;
    const double silence = now - std::exchange(client.lastHeard, now);
    const bool isMaster = client.actor != 0 && client.room->second.room.State().master == client.actor;
    const double cost = costOfMessage + static_cast<double>(bytes) * (isMaster ? 1 : weightOfOthers);
    client.spent = std::max(0., client.spent - silence * allowancePerSecond) + cost;
    if (client.spent <= allowanceAtOnce) return true;
    CutOff(id, "flooding");
    return false;
}

void RoomService::Receive(ClientId id, std::string_view message, double now) {
    if (!Charge(id, message.size(), now)) return;
    Client& client = clients.at(id);
    const auto handle = [&](const auto& request) { Handle(client, request); };
    try {
        const bool isKnown = client.userId.empty() ? Unpack<Hello>(message, handle)
                                                   : Unpack<Pass, Ping, Hurry, SetProperties, Create, Join, JoinRandom,
                                                            Leave, SetOptions, SetMaster, List>(message, handle);
        if (!isKnown) throw BadMessage("a message out of place");
    } catch (const BadMessage& error) {
        CutOff(id, error.what());
    }
}

void RoomService::Handle(Client& client, const Hello& request) {
    CheckName(request.appVersion);
    if (request.protocol != protocolVersion) throw BadMessage("another protocol");
    if (request.secret.empty() || UserIdOf(request.secret) != request.userId) throw BadMessage("not who he says");
    client.userId = request.userId;
    client.appVersion = request.appVersion;
    outbox.Send(client.id, Pack(Welcome{region, client.lastHeard}));
}

void RoomService::Handle(Client& client, const Ping& request) {
    outbox.Send(client.id, Pack(Pong{request.sentAt, client.lastHeard}));
}

void RoomService::Handle(Client& client, const Create& request) {
    CheckName(request.name);
    CheckName(request.lobby);
    Room::CheckSize(request.player);
    LeaveRoom(client, true);
    if (isClosing) return Refuse(client, request.kind, Refusal::Closing);
    if (request.name.starts_with(ownNamesBeginWith) || rooms.contains({client.appVersion, request.name}))
        return Refuse(client, request.kind, Refusal::NameTaken);

    const std::uint64_t number = ++lastRoomNumber;
    const std::string name = request.name.empty() ? ownNamesBeginWith + std::to_string(number) : request.name;
    const Key lobby{client.appVersion, request.lobby};
    const auto room = rooms.emplace(Key{client.appVersion, name}, Entry{{outbox, request, name}, lobby, number}).first;
    lobbies[lobby].emplace(number, room);
    Enter(client, room, request.player);
}

void RoomService::Handle(Client& client, const Join& request) {
    Room::CheckSize(request.player);
    LeaveRoom(client, true);
    const auto found = rooms.find({client.appVersion, request.name});
    if (found == rooms.end())
        return Refuse(client, request.kind, request.rejoin ? Refusal::NoSeatToRejoin : Refusal::NoSuchRoom);
    Room& room = found->second.room;
    const Player* seat = room.SeatOf(client.userId);

    if (!request.rejoin) {
        if (seat != nullptr && !seat->isInactive) return Refuse(client, request.kind, Refusal::AlreadyActive);
        if (seat != nullptr || !room.TakesNewPlayers()) return Refuse(client, request.kind, Refusal::RoomFull);
    } else if (seat == nullptr) {
        return Refuse(client, request.kind, Refusal::NoSeatToRejoin);
    } else if (!seat->isInactive) { // he knows sooner than we do that his old connection is dead
        CutOff(room.ClientOf(seat->actor), "he came back another way");
        return Handle(client, request);
    }
    Enter(client, found, request.player);
}

void RoomService::Handle(Client& client, const JoinRandom& request) {
    Room::CheckSize(request.player);
    const LobbyFilter filter(request.filter);
    LeaveRoom(client, true);
    client.spent += costOfSearch;
    for (const auto& [number, entry] : LobbyOf(client, request.lobby)) {
        const Room& room = entry->second.room;
        if (room.TakesNewPlayers() && room.SeatOf(client.userId) == nullptr &&
            HasAll(room.State().properties, request.expected) && filter.Matches(room.ListedProperties()))
            return Enter(client, entry, request.player);
    }
    Refuse(client, request.kind, Refusal::NoneFound);
}

void RoomService::Handle(Client& client, const Leave& request) {
    LeaveRoom(client, request.keepSeat);
    outbox.Send(client.id, Pack(Left{}));
}

void RoomService::Handle(Client& client, const List& request) {
    const LobbyFilter filter(request.filter);
    client.spent += costOfSearch;
    RoomList list;
    for (const auto& [number, entry] : LobbyOf(client, request.lobby)) {
        const Room& room = entry->second.room;
        Properties listed = room.ListedProperties();
        if (!filter.Matches(listed)) continue;
        const int seats = room.State().options.maxPlayers;
        const int taken = room.TakesNewPlayers() ? static_cast<int>(room.State().players.size()) : seats;
        list.rooms.push_back({room.State().name, taken, seats, std::move(listed)});
        if (list.rooms.size() == maxListedRooms) break;
    }
    outbox.Send(client.id, Pack(list));
}

const RoomService::Lobby& RoomService::LobbyOf(const Client& client, const std::string& name) const {
    static const Lobby empty;
    const auto found = lobbies.find({client.appVersion, name});
    return found != lobbies.end() ? found->second : empty;
}

void RoomService::Refuse(const Client& client, Kind request, Refusal code) {
    outbox.Send(client.id, Pack(Refused{request, code}));
}

void RoomService::Enter(Client& client, Rooms::iterator room, const Introduction& player) {
    client.room = room;
    client.actor = room->second.room.Enter(client.id, client.userId, player);
}

void RoomService::LeaveRoom(Client& client, bool keepSeat) {
    if (client.actor == 0) return;
    Entry& entry = client.room->second;
    entry.room.Leave(std::exchange(client.actor, 0), keepSeat);
    if (entry.room.HasActivePlayer()) return;
    const auto lobby = lobbies.find(entry.lobby);
    lobby->second.erase(entry.number);
    if (lobby->second.empty()) lobbies.erase(lobby);
    rooms.erase(client.room);
}

} // namespace services::realtime
