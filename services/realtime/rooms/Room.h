#pragma once

#include "services/realtime/protocol/Messages.h"
#include "services/realtime/rooms/Outbox.h"

namespace services::realtime {

/// One room in the service: its members, properties and a few buffered calls, each of a bounded size. What would
/// outgrow a bound changes nothing, and throws `BadMessage` where only the sender can be to blame.
class Room {
public:
    Room(Outbox& outbox, const Create& request, std::string name);

    const RoomState& State() const { return state; }
    /// A room that was full once takes nobody new: its match has begun.
    bool TakesNewPlayers() const { return state.options.isOpen && lastActor < state.options.maxPlayers; }
    bool HasActivePlayer() const { return !clients.empty(); }
    const Player* SeatOf(std::string_view userId) const;
    ClientId ClientOf(int actor) const { return clients.at(actor); }
    Properties ListedProperties() const;

    /// Gives the player his old seat or a new one, and returns its number.
    int Enter(ClientId client, const std::string& userId, const Introduction& player);
    void Leave(int actor, bool keepSeat);

    void Handle(int actor, const SetProperties& request);
    void Handle(int actor, const SetOptions& request);
    void Handle(int actor, const SetMaster& request);
    void Handle(int actor, const Pass& request);
    void Handle(int actor, const Hurry& request) { Tell(Pack(request), actor); }

    static void CheckSize(const Introduction& player);

private:
    void Tell(const std::string& message, int but = 0);

    struct Buffered {
        int sender;
        std::string message;
    };

    Outbox& outbox;
    RoomState state;
    std::vector<std::string> listedKeys;
    std::map<int, ClientId> clients; ///< Of the active players, by their number.
    std::vector<Buffered> buffered;
    int lastActor = 0;
};

} // namespace services::realtime
