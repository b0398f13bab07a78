#include "services/realtime/rooms/Room.h"

#include "services/realtime/protocol/Invitation.h"

namespace services::realtime {
namespace {

constexpr int creatorActor = 1;
constexpr std::size_t maxNicknameSize = 128;
constexpr std::size_t maxPropertyCount = 64, maxPropertiesSize = 4096;
constexpr std::size_t maxListedKeys = 8, maxListedKeySize = 32, maxListedSize = 512;
constexpr std::size_t maxBufferedCalls = 8, maxBufferedSize = 1024; // per player, per call
constexpr std::size_t maxRelayedSize = maxMessageSize - 16;         // leaves room for the sender's number

std::size_t PackedSize(const Properties& properties) {
    Packer packer;
    packer.Write(properties);
    return packer.bytes.size();
}

bool Fits(const Properties& properties) {
    return properties.size() <= maxPropertyCount && PackedSize(properties) <= maxPropertiesSize;
}

void CheckBounds(const Properties& properties) {
    if (!Fits(properties)) throw BadMessage("too many properties");
}

void CheckBounds(const RoomOptions& options) {
    if (options.maxPlayers < 1 || options.maxPlayers > Room::playersPerMatch) throw BadMessage("invalid room size");
}

} // namespace

Room::Room(Outbox& outbox, const Create& request, std::string name)
    : outbox(outbox), state{std::move(name), request.options, 0, request.properties}, madeWith(request.properties) {
    CheckBounds(state.options);
    CheckBounds(state.properties);
    const auto isLong = [](const std::string& key) { return key.size() > maxListedKeySize; };
    if (request.listedKeys.size() > maxListedKeys || std::ranges::any_of(request.listedKeys, isLong))
        throw BadMessage("too many listed properties");
    for (const std::string& key : request.listedKeys)
        if (const auto found = madeWith.find(key); found != madeWith.end()) listed.insert(*found);
    if (PackedSize(listed) > maxListedSize) listed.clear(); // a list of rooms must fit in one message
}

void Room::CheckSize(const Introduction& player) {
    if (player.nickname.size() > maxNicknameSize) throw BadMessage("nickname too long");
    CheckBounds(player.properties);
}

const Player* Room::SeatOf(std::string_view userId) const {
    const auto found = std::ranges::find(state.players, userId, &Player::userId);
    return found != state.players.end() ? &*found : nullptr;
}

bool Room::Admits(std::string_view userId) const {
    const std::string* invited = Find<std::string>(madeWith, invitedPlayerKey);
    return invited == nullptr || *invited == userId;
}

bool Room::WasMadeWith(const Properties& expected) const {
    return std::ranges::all_of(expected, [this](const auto& wanted) {
        const auto found = madeWith.find(wanted.first);
        return found != madeWith.end() && found->second == wanted.second;
    });
}

ListedRoom Room::AsListed() const {
    const int seats = state.options.maxPlayers;
    return {state.name, TakesNewPlayers() ? seatsGiven : seats, seats, listed};
}

void Room::Broadcast(const std::string& message, int except) {
    for (const auto& [actor, client] : clients)
        if (actor != except) outbox.Send(client, message);
}

int Room::Enter(ClientId client, const std::string& userId, const Introduction& introduction) {
    const Player* seat = SeatOf(userId);
    const int actor = seat != nullptr ? seat->actor : ++lastActor;
    if (seat == nullptr) {
        ++seatsGiven;
        state.players.push_back({actor, userId, introduction.nickname, false, introduction.properties});
    }
    lost.erase(actor);
    Player& player = *state.Find(actor);
    player.isInactive = false;
    player.properties.erase(inBackgroundKey);
    clients[actor] = client;
    if (!clients.contains(state.master)) state.master = actor;

    outbox.Send(client, Pack(Joined{actor, state}));
    Broadcast(Pack(PlayerEntered{player}), actor);
    for (const Buffered& call : buffered)
        if (call.sender != actor) outbox.Send(client, call.message);
    return actor;
}

void Room::Leave(int actor, Departure how) {
    const bool keepSeat = how != Departure::ForGood && state.options.keepsSeats;
    clients.erase(actor);
    if (keepSeat && how == Departure::LostConnection) lost.insert(actor);
    else lost.erase(actor);
    if (keepSeat) state.Find(actor)->isInactive = true;
    else state.Remove(actor);
    if (state.master == actor && !clients.empty()) Handle(actor, SetMaster{clients.begin()->first});
    Broadcast(Pack(PlayerLeft{actor, keepSeat}));
}

bool Room::MayRejectGuest(int actor, int guest) const {
    return actor == creatorActor && !hasCreatorRelayed && WasFull() && guest == lastActor;
}

void Room::Reopen(int guest) {
    if (state.Find(guest) != nullptr) Leave(guest, Departure::ForGood);
    --seatsGiven;
    buffered.clear();
    state.properties = madeWith;
    Broadcast(Pack(PropertiesChanged{0, madeWith}));
}

void Room::Handle(int actor, const SetProperties& request) {
    Properties& properties = request.ofRoom ? state.properties : state.Find(actor)->properties;
    Properties changed = properties;
    Merge(changed, request.changes);
    if (request.ofRoom && !Fits(changed)) return; // no fault of the sender: the other player may have filled them
    CheckBounds(changed);
    properties = std::move(changed);
    Broadcast(Pack(PropertiesChanged{request.ofRoom ? 0 : actor, request.changes}));
}

void Room::Handle(int actor, const SetOptions& request) {
    if (actor != state.master) return;
    CheckBounds(request.options);
    state.options = request.options;
    Broadcast(Pack(OptionsChanged{request}));
    if (state.options.keepsSeats) return;
    for (const Player& player : std::vector(state.players))
        if (player.isInactive) Leave(player.actor, Departure::ForGood);
}

void Room::Handle(int actor, const SetMaster& request) {
    const bool may = actor == state.master || state.Find(state.master)->IsInBackground();
    if (may && clients.contains(request.actor)) state.master = request.actor;
    // Reply even if nothing has changed, because the sender may have already stepped down as master.
    Broadcast(Pack(MasterChanged{{state.master}}));
}

void Room::Handle(int actor, const Relay& request) {
    if (request.bytes.data.size() > maxRelayedSize) throw BadMessage("call too long");
    if (request.asMaster && actor != state.master) return;
    hasCreatorRelayed = hasCreatorRelayed || actor == creatorActor;
    const std::string message = Pack(Relayed{actor, request.asMaster, request.bytes});
    if (request.buffered) {
        const auto kept = static_cast<std::size_t>(std::ranges::count(buffered, actor, &Buffered::sender));
        if (message.size() > maxBufferedSize || kept >= maxBufferedCalls) throw BadMessage("too many buffered calls");
        buffered.push_back({actor, message});
    }
    if (request.to == Receivers::Master) outbox.Send(clients.at(state.master), message);
    else Broadcast(message, request.to == Receivers::All ? 0 : actor);
}

} // namespace services::realtime
