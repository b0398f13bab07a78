#pragma once

#include "services/realtime/protocol/Messages.h"
#include "services/realtime/rooms/Outbox.h"

#include <set>

namespace services::realtime {

enum class Departure { ForGood, KeepsSeat, LostConnection };

/// One room in the service: its members, properties and a few buffered calls, each of limited size. A request that
/// would exceed a limit changes nothing, and throws `BadMessage` if only the sender can be to blame.
class Room {
public:
    Room(Outbox& outbox, const Create& request, std::string name);

    const RoomState& State() const { return state; }
    /// Returns whether two players have met here. Then nobody else gets a seat, unless the creator rejects the guest.
    bool WasFull() const { return seatsGiven >= playersPerMatch; }
    bool TakesNewPlayers() const { return state.options.isOpen && seatsGiven < state.options.maxPlayers; }
    /// Returns false if the room's second seat is reserved for another player.
    bool Admits(std::string_view userId) const;
    /// Returns whether the match isn't over and a player who lost the connection still has a seat.
    bool AwaitsReturn() const { return WasFull() && state.options.isOpen && !lost.empty(); }
    bool HasActivePlayer() const { return !clients.empty(); }
    std::size_t ActiveCount() const { return clients.size(); }
    bool IsActive(int actor) const { return clients.contains(actor); }
    const Player* SeatOf(std::string_view userId) const;
    ClientId ClientOf(int actor) const { return clients.at(actor); }

    // Lobbies use the properties that a room was created with, so that no guest can change how it is found.
    const Properties& Listed() const { return listed; }
    bool WasMadeWith(const Properties& expected) const;
    ListedRoom AsListed() const;

    /// Gives the player their old seat or a new one, and returns its number.
    int Enter(ClientId client, const std::string& userId, const Introduction& player);
    void Leave(int actor, Departure how);
    void Close() { state.options.isOpen = false; }

    /// Returns whether `actor` may reject the guest: only the room's creator, and only before sending any call.
    bool MayRejectGuest(int actor, int guest) const;
    /// Frees the guest's seat, resets the room's properties, and forgets the buffered calls. The guest must not be
    /// active.
    void Reopen(int guest);

    void Handle(int actor, const SetProperties& request);
    void Handle(int actor, const SetOptions& request);
    void Handle(int actor, const SetMaster& request);
    void Handle(int actor, const Relay& request);
    void Handle(int actor, const Urgent& request) { Broadcast(Pack(request), actor); }

    static void CheckSize(const Introduction& player);

    static constexpr int playersPerMatch = 2;

private:
    void Broadcast(const std::string& message, int except = 0);

    struct Buffered {
        int sender;
        std::string message;
    };

    Outbox& outbox;
    RoomState state;
    const Properties madeWith;
    Properties listed;
    std::map<int, ClientId> clients; ///< The clients of the active players, by player number.
    std::vector<Buffered> buffered;
    std::set<int> lost; ///< The inactive players whose connection was lost.
    int lastActor = 0, seatsGiven = 0;
    bool hasCreatorRelayed = false;
};

} // namespace services::realtime
