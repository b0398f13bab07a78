#pragma once

#include "services/realtime/rooms/Room.h"

#include <unordered_map>

namespace services::realtime {

/// Rooms, lobbies and matching as a plain state machine: messages and the time go in, messages come out. It has no
/// socket, clock or thread, so the game runs it for itself and the server for everybody.
///
/// A client that sends nonsense, floods or falls silent is cut off, and becomes inactive in his room. A room without
/// an active player is gone at once.
class RoomService {
public:
    RoomService(Outbox& outbox, std::string region) : outbox(outbox), region(std::move(region)) {}

    /// `now` is in seconds and never goes back. It is the time that the players of a room share.
    void Connect(ClientId id, double now);
    void Receive(ClientId id, std::string_view message, double now);
    /// Counts bytes against his allowance that have come from him and are no message. False: he is gone.
    bool Charge(ClientId id, std::size_t bytes, double now);
    void Disconnect(ClientId id);
    /// About once a second.
    void CutOffTheSilent(double now);

    /// From now on no match begins; those that run go on, and their players may return.
    void StopOpeningRooms();
    std::size_t RoomCount() const { return rooms.size(); }
    std::size_t ClientCount() const { return clients.size(); }

private:
    /// Games of different versions never meet.
    struct Key {
        std::string appVersion, name;
        auto operator<=>(const Key&) const = default;
    };
    struct Entry {
        Room room;
        Key lobby;
        std::uint64_t number; ///< Older rooms fill first.
    };
    using Rooms = std::map<Key, Entry>;
    using Lobby = std::map<std::uint64_t, Rooms::iterator>;

    struct Client {
        ClientId id = 0;
        double lastHeard = 0;
        double spent = 0; ///< Of his allowance, which grows back with time.
        std::string userId, appVersion;
        Rooms::iterator room;
        int actor = 0; ///< 0 outside a room.
    };

    void Handle(Client& client, const Hello& request);
    void Handle(Client& client, const Create& request);
    void Handle(Client& client, const Join& request);
    void Handle(Client& client, const JoinRandom& request);
    void Handle(Client& client, const Leave& request);
    void Handle(Client& client, const List& request);
    void Handle(Client& client, const Ping& request);
    void Handle(Client& client, const auto& requestToRoom);

    void Refuse(const Client& client, Kind request, Refusal code);
    void Enter(Client& client, Rooms::iterator room, const Introduction& player);
    void LeaveRoom(Client& client, bool keepSeat);
    void CutOff(ClientId id, std::string_view why);
    const Lobby& LobbyOf(const Client& client, const std::string& name) const;

    Outbox& outbox;
    const std::string region;
    std::unordered_map<ClientId, Client> clients;
    Rooms rooms;
    std::map<Key, Lobby> lobbies;
    std::uint64_t lastRoomNumber = 0;
    bool isClosing = false;
};

} // namespace services::realtime
