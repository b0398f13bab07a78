#include "services/realtime/rooms/RoomService.h"

#include <utility>

namespace services::realtime {
namespace {

constexpr std::size_t maxNameSize = 64;
constexpr std::size_t maxListedRooms = 100;
// The limit for each search.
constexpr std::size_t maxComparisons = 10'000;
constexpr std::size_t longestMissedSearch = 300; ///< In bytes. The game's own searches are shorter.
constexpr char ownNamesBeginWith = '#';

void CheckName(const std::string& name) {
    if (name.size() > maxNameSize) throw BadMessage("name too long");
}

bool IsPublic(const Room& room) { return room.State().name.starts_with(ownNamesBeginWith); }

} // namespace

// ---------------------------------------------------------------- clients

void RoomService::Connect(ClientId id, double time, AddressId address) {
    now = time;
    Client& client = clients.emplace(id, Client{id, address, now}).first->second;
    // Otherwise, strangers could try any number of names by reconnecting.
    if (guesses.IsOverdrawn(address, now)) client.guesses.Spend(Prices::ownGuesses.atOnce + 1, now);
}

void RoomService::Disconnect(ClientId id) {
    const auto found = clients.find(id);
    if (found == clients.end()) return;
    LeaveRoom(found->second, Departure::LostConnection);
    clients.erase(found);
}

void RoomService::CutOff(ClientId id, std::string_view why) {
    Disconnect(id);
    outbox.CutOff(id, why);
}

bool RoomService::Charge(ClientId id, std::size_t bytes, double time) {
    now = time;
    const auto found = clients.find(id);
    if (found == clients.end()) return false;
    Client& client = found->second;
    client.lastHeard = now;
    const bool isMaster = client.actor != 0 && client.room->second.room.State().master == client.actor;
    const double cost = Prices::OfMessage(bytes, isMaster);
    client.allowance.Spend(cost, now);
    if (!client.urgent.IsOverdrawn(now)) client.urgent.Spend(cost, now);
    if (!client.allowance.IsOverdrawn(now)) return true;
    CutOff(id, "flooding");
    return false;
}

bool RoomService::IsUrgent(ClientId id) const {
    const auto found = clients.find(id);
    if (found == clients.end()) return false;
    const Client& client = found->second;
    return client.actor != 0 && client.room->second.room.WasFull() && !client.urgent.IsOverdrawn(now);
}

void RoomService::Receive(ClientId id, std::string_view message, double time) {
    if (!Charge(id, message.size(), time)) return;
    Client& client = clients.at(id);
    const auto handle = [&](const auto& request) { Handle(client, request); };
    try {
        const bool isKnown = client.userId.empty()
                                 ? Unpack<Hello>(message, handle)
                                 : Unpack<Relay, Ping, Urgent, SetProperties, Create, Join, JoinRandom, Leave,
                                          SetOptions, SetMaster, List, RejectGuest>(message, handle);
        if (!isKnown) throw BadMessage("unexpected message");
    } catch (const BadMessage& error) {
        CutOff(id, error.what());
    }
}

void RoomService::Handle(Client& client, const Hello& request) {
    CheckName(request.appVersion);
    if (request.protocol != protocolVersion) throw BadMessage("unsupported protocol version");
    if (request.secret.empty() || UserIdOf(request.secret) != request.userId)
        throw BadMessage("the player's id doesn't match the secret");
    client.userId = request.userId;
    client.appVersion = request.appVersion;
    outbox.Send(client.id, Pack(Welcome{region, now}));
}

void RoomService::Handle(Client& client, const Ping& request) {
    outbox.Send(client.id, Pack(Pong{request.sentAt, now}));
}

void RoomService::Refuse(const Client& client, Kind request, RefusalCode code) {
    outbox.Send(client.id, Pack(Refused{request, code}));
}

// ---------------------------------------------------------------- entering a room

void RoomService::Handle(Client& client, const Create& request) {
    CheckName(request.name);
    CheckName(request.lobby);
    Room::CheckSize(request.player);
    LeaveRoom(client, Departure::KeepsSeat);
    if (stoppingSince) return Refuse(client, request.kind, RefusalCode::Closing);

    if (request.name.empty()) {
        // Two players who search at the same moment find nobody. Without a second search, both would wait alone.
        const auto missed = std::exchange(client.missed, std::nullopt);
        if (missed && missed->lobby == request.lobby && EnterRandom(client, *missed, request.player)) return;
        const auto waiting = waitingOfAddress.find(client.address);
        if (waiting != waitingOfAddress.end() && waiting->second >= maxWaitingRoomsPerAddress)
            return Refuse(client, request.kind, RefusalCode::TooManyRequests);
    } else { // "name taken" reveals that the room exists, so this counts as a guess
        if (!MayGuess(client)) return Refuse(client, request.kind, RefusalCode::TooManyRequests);
        ChargeGuess(client);
        if (request.name.starts_with(ownNamesBeginWith) || rooms.contains({client.appVersion, request.name}))
            return Refuse(client, request.kind, RefusalCode::NameTaken);
    }

    const std::uint64_t number = ++lastRoomNumber;
    const std::string name = request.name.empty() ? ownNamesBeginWith + std::to_string(number) : request.name;
    Entry entry{{outbox, request, name}, {client.appVersion, request.lobby}, number, client.address};
    const auto room = rooms.emplace(Key{client.appVersion, name}, std::move(entry)).first;
    PutInLobby(room);
    Enter(client, room, request.player);
}

void RoomService::Handle(Client& client, const Join& request) {
    Room::CheckSize(request.player);
    LeaveRoom(client, Departure::KeepsSeat);
    if (request.rejoin) return Rejoin(client, request);
    // This also applies if the name is right, or the answers would reveal which name is.
    if (!MayGuess(client)) return Refuse(client, request.kind, RefusalCode::TooManyRequests);

    const auto found = rooms.find({client.appVersion, request.name});
    RefusalCode refusal = RefusalCode::NoSuchRoom;
    if (found != rooms.end() && found->second.room.HasActivePlayer()) {
        const Player* seat = found->second.room.SeatOf(client.userId);
        if (seat == nullptr && found->second.room.TakesNewPlayers() && found->second.room.Admits(client.userId))
            return Enter(client, found, request.player);
        refusal = seat != nullptr && !seat->isInactive ? RefusalCode::AlreadyActive : RefusalCode::RoomFull;
    }
    ChargeGuess(client);
    Refuse(client, request.kind, refusal);
}

/// Rejoining isn't limited per address, because a refusal reveals nothing about other players' rooms. So no neighbour
/// can keep a player out.
void RoomService::Rejoin(Client& client, const Join& request) {
    const auto found = rooms.find({client.appVersion, request.name});
    const Player* seat = found != rooms.end() ? found->second.room.SeatOf(client.userId) : nullptr;
    if (seat == nullptr) {
        client.allowance.Spend(Prices::wrongName, now);
        return Refuse(client, request.kind, RefusalCode::NoSeatToRejoin);
    }
    if (!seat->isInactive) { // the player may know before the service does that the old connection is dead
        CutOff(found->second.room.ClientOf(seat->actor), "replaced by a new connection");
        return Rejoin(client, request);
    }
    const Allowance& ofSeat = found->second.spentBySeat.at(seat->actor);
    if (ofSeat.IsOverdrawn(now)) throw BadMessage("rejoining too often");
    if (ofSeat.Spent(now) > client.allowance.Spent(now)) client.allowance = ofSeat;
    Enter(client, found, request.player);
}

void RoomService::Handle(Client& client, const JoinRandom& request) {
    Room::CheckSize(request.player);
    LeaveRoom(client, Departure::KeepsSeat);
    client.missed.reset();
    if (searches.IsOverdrawn(client.address, now)) return Refuse(client, request.kind, RefusalCode::TooManyRequests);
    if (EnterRandom(client, request, request.player)) return;

    const JoinRandom search{.lobby = request.lobby, .filter = request.filter, .expected = request.expected};
    if (Pack(search).size() <= longestMissedSearch) client.missed = search;
    Refuse(client, request.kind, RefusalCode::NoneFound);
}

/// Enters the oldest room that matches. Returns false if there is none.
bool RoomService::EnterRandom(Client& client, const JoinRandom& request, const Introduction& player) {
    const LobbyFilter filter(request.filter);
    const auto found = Search(client, request.lobby, filter.Size() + request.expected.size(), 1, [&](const Room& room) {
        return filter.Matches(room.Listed()) && room.WasMadeWith(request.expected) &&
               room.SeatOf(client.userId) == nullptr && room.Admits(client.userId);
    });
    if (!found.empty()) Enter(client, found.front(), player);
    return !found.empty();
}

void RoomService::Enter(Client& client, Rooms::iterator room, const Introduction& player) {
    Entry& entry = room->second;
    StopKeeping(entry);
    client.allowance.Spend(Prices::entering, now);
    client.room = room;
    client.actor = entry.room.Enter(client.id, client.userId, player);
    if (entry.room.WasFull()) TakeFromLobby(entry);
}

// ---------------------------------------------------------------- searching

void RoomService::Handle(Client& client, const List& request) {
    const LobbyFilter filter(request.filter);
    const bool mayNameARoom = !filter.Texts().empty();
    if (searches.IsOverdrawn(client.address, now) || (mayNameARoom && !MayGuess(client)))
        return Refuse(client, request.kind, RefusalCode::TooManyRequests);

    RoomList list;
    if (const Room* named = FindNamed(client, request.lobby, filter)) list.rooms.push_back(named->AsListed());
    else if (mayNameARoom) ChargeGuess(client);
    const auto suits = [&](const Room& room) { return filter.Matches(room.Listed()); };
    for (const auto room : Search(client, request.lobby, filter.Size(), maxListedRooms - list.rooms.size(), suits))
        list.rooms.push_back(room->second.room.AsListed());

    const std::string answer = Pack(list);
    ChargeSearch(client, Prices::listedByte * static_cast<double>(answer.size()));
    outbox.Send(client.id, answer);
}

/// Returns the oldest public rooms that match and have a free seat, within the limits of one search.
std::vector<RoomService::Rooms::iterator> RoomService::Search(Client& client, const std::string& lobby,
                                                              std::size_t comparisonsEach, std::size_t most,
                                                              const auto& suits) {
    std::vector<Rooms::iterator> found;
    std::size_t comparisons = 0;
    if (const auto waiting = lobbies.find({client.appVersion, lobby}); waiting != lobbies.end()) {
        for (const auto& [number, room] : waiting->second) {
            comparisons += 1 + comparisonsEach;
            if (room->second.room.TakesNewPlayers() && suits(room->second.room)) found.push_back(room);
            if (found.size() == most || comparisons >= maxComparisons) break;
        }
    }
    ChargeSearch(client, Prices::search + Prices::comparison * static_cast<double>(comparisons));
    return found;
}

const Room* RoomService::FindNamed(const Client& client, const std::string& lobby, const LobbyFilter& filter) const {
    for (const std::string& name : filter.Texts()) {
        const auto found = rooms.find({client.appVersion, name});
        if (found == rooms.end() || found->second.lobby.name != lobby) continue;
        const Room& room = found->second.room;
        if (!IsPublic(room) && room.HasActivePlayer() && filter.Matches(room.Listed())) return &room;
    }
    return nullptr;
}

void RoomService::ChargeSearch(Client& client, double cost) {
    client.allowance.Spend(cost, now);
    searches.Spend(client.address, cost, now);
}

bool RoomService::MayGuess(const Client& client) const {
    return !guesses.IsOverdrawn(client.address, now) || !client.guesses.IsOverdrawn(now);
}

void RoomService::ChargeGuess(Client& client) {
    client.allowance.Spend(Prices::wrongName, now);
    if (guesses.IsOverdrawn(client.address, now)) client.guesses.Spend(1, now);
    guesses.Spend(client.address, 1, now);
}

void RoomService::PutInLobby(Rooms::iterator room) {
    Entry& entry = room->second;
    if (!IsPublic(entry.room) || std::exchange(entry.isInLobby, true)) return;
    lobbies[entry.lobby].emplace(entry.number, room);
    ++waitingOfAddress[entry.address];
}

void RoomService::TakeFromLobby(Entry& entry) {
    if (!std::exchange(entry.isInLobby, false)) return;
    const auto lobby = lobbies.find(entry.lobby);
    lobby->second.erase(entry.number);
    if (lobby->second.empty()) lobbies.erase(lobby);
    if (--waitingOfAddress.at(entry.address) == 0) waitingOfAddress.erase(entry.address);
}

// ---------------------------------------------------------------- in a room

void RoomService::Handle(Client& client, const auto& requestToRoom) {
    if (client.actor != 0) client.room->second.room.Handle(client.actor, requestToRoom);
}

void RoomService::Handle(Client& client, const SetProperties& request) {
    client.allowance.Spend(Prices::properties, now);
    if (client.actor != 0) client.room->second.room.Handle(client.actor, request);
}

void RoomService::Handle(Client& client, const RejectGuest& request) {
    if (client.actor == 0 || !client.room->second.room.MayRejectGuest(client.actor, request.actor)) return;
    Entry& entry = client.room->second;
    if (entry.room.IsActive(request.actor))
        CutOff(entry.room.ClientOf(request.actor), "rejected by the room's creator");
    entry.room.Reopen(request.actor);
    entry.spentBySeat.erase(request.actor);
    PutInLobby(client.room);
}

void RoomService::Handle(Client& client, const Leave& request) {
    LeaveRoom(client, request.keepSeat ? Departure::KeepsSeat : Departure::ForGood);
    outbox.Send(client.id, Pack(Left{}));
}

// ---------------------------------------------------------------- the end of a room

void RoomService::LeaveRoom(Client& client, Departure how) {
    if (client.actor == 0) return;
    Entry& entry = client.room->second;
    entry.spentBySeat.insert_or_assign(client.actor, client.allowance);
    entry.lastLeft = now;
    entry.room.Leave(std::exchange(client.actor, 0), how);
    if (entry.room.HasActivePlayer()) return;
    if (entry.room.AwaitsReturn()) Keep(client.room);
    else Remove(client.room);
}

/// Keeps an empty room. Connection limits don't cover these rooms. So if there are too many, the address that has the
/// most of them loses its oldest.
void RoomService::Keep(Rooms::iterator room) {
    keptOfAddress[room->second.address].emplace(room->second.number, room);
    if (++keptCount <= maxKeptRooms) return;
    const auto most = std::ranges::max_element(keptOfAddress, {}, [](const auto& each) { return each.second.size(); });
    Remove(most->second.begin()->second);
}

void RoomService::StopKeeping(const Entry& entry) {
    const auto kept = keptOfAddress.find(entry.address);
    if (kept == keptOfAddress.end()) return;
    keptCount -= kept->second.erase(entry.number);
    if (kept->second.empty()) keptOfAddress.erase(kept);
}

void RoomService::Remove(Rooms::iterator room) {
    TakeFromLobby(room->second);
    StopKeeping(room->second);
    rooms.erase(room);
}

void RoomService::StopOpeningRooms() {
    stoppingSince = now;
    Expire(now);
}

bool RoomService::MustCloseForShutdown(const Entry& entry) const {
    if (!stoppingSince) return false;
    if (!entry.room.WasFull() || now > *stoppingSince + secondsToEnd) return true;
    return entry.room.ActiveCount() < 2 && now > std::max(*stoppingSince, entry.lastLeft) + secondsToEndAlone;
}

void RoomService::Expire(double time) {
    now = time;
    std::vector<std::pair<ClientId, const char*>> unwanted;
    for (const auto& [id, client] : clients) {
        if (now - client.lastHeard > silenceSeconds) unwanted.emplace_back(id, "no messages for too long");
        else if (client.actor != 0 && MustCloseForShutdown(client.room->second))
            unwanted.emplace_back(id, "the server is stopping");
    }
    for (const auto& [id, why] : unwanted) {
        Client& client = clients.at(id);
        // Close the room, or it would be kept and the player would return to it.
        if (client.actor != 0 && MustCloseForShutdown(client.room->second)) client.room->second.room.Close();
        CutOff(id, why);
    }

    std::vector<Rooms::iterator> ended;
    for (const auto& [address, kept] : keptOfAddress)
        for (const auto& [number, room] : kept)
            if (now > room->second.lastLeft + secondsKept || MustCloseForShutdown(room->second)) ended.push_back(room);
    for (const auto room : ended) Remove(room);
}

} // namespace services::realtime
