#pragma once

#include "services/realtime/limits/AddressAllowances.h"
#include "services/realtime/rooms/LobbyFilter.h"
#include "services/realtime/rooms/Prices.h"
#include "services/realtime/rooms/Room.h"

#include <optional>
#include <unordered_map>

namespace services::realtime {

/// Rooms, lobbies and matchmaking as a plain state machine: messages and the time go in, messages come out. It uses no
/// socket, clock or thread, so both the game and the server can run it.
///
/// A client that sends invalid messages, exceeds its allowance (see `Prices`) or falls silent is cut off, and leaves
/// its room. A room without an active player is removed immediately, unless a running match has lost a connection. A
/// room whose creator has chosen its name is private: only players who know the name find it.
class RoomService {
public:
    /// How long an empty room waits for the players of its match. Routers may need minutes to restart.
    static constexpr double secondsKept = 300;
    static constexpr std::size_t maxKeptRooms = 4000;
    /// Limited, or one address could bury all other rooms in a lobby.
    static constexpr std::size_t maxWaitingRoomsPerAddress = 64;
    // Once the server is stopping: how long a player who is left alone may take to end the match, and how long any
    // match may take.
    static constexpr double secondsToEndAlone = 5 * 60, secondsToEnd = 30 * 60;

    RoomService(Outbox& outbox, std::string region) : outbox(outbox), region(std::move(region)) {}

    /// Times are in seconds and never go back. All players in a room use this time.
    void Connect(ClientId id, double time, AddressId address = 0);
    void Receive(ClientId id, std::string_view message, double time);
    /// Charges the client for received bytes. `Receive` already does this for its message. Returns false if the client
    /// was removed.
    bool Charge(ClientId id, std::size_t bytes, double time);
    void Disconnect(ClientId id);
    /// Cuts off silent clients and removes expired rooms. Servers must call this at least once a second.
    void Expire(double time);

    /// Prevents new matches. Running ones continue within the time limits above, and their players may return.
    void StopOpeningRooms();
    /// Returns whether the client is in a match and sends no more than a game does. Its messages then get a larger
    /// share of the server's time.
    bool IsUrgent(ClientId id) const;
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
        std::uint64_t number; ///< Rooms with lower numbers are older.
        AddressId address;    ///< The address of its creator, whose limits it counts towards.
        bool isInLobby = false;
        double lastLeft = 0;
        /// The allowances of players who have left, so that they don't get a new one by reconnecting.
        std::map<int, Allowance> spentBySeat;
    };
    using Rooms = std::map<Key, Entry>;
    using RoomsByAge = std::map<std::uint64_t, Rooms::iterator>;

    struct Client {
        ClientId id = 0;
        AddressId address = 0;
        double lastHeard = 0;
        Allowance allowance{Prices::clientAllowance}, urgent{Prices::urgentAllowance}, guesses{Prices::ownGuesses};
        std::string userId, appVersion;
        Rooms::iterator room;
        int actor = 0;                    ///< 0 outside a room.
        std::optional<JoinRandom> missed; ///< The last random search, without its player, if it found no room.
    };

    void Handle(Client& client, const Hello& request);
    void Handle(Client& client, const Ping& request);
    void Handle(Client& client, const Create& request);
    void Handle(Client& client, const Join& request);
    void Handle(Client& client, const JoinRandom& request);
    void Handle(Client& client, const List& request);
    void Handle(Client& client, const Leave& request);
    void Handle(Client& client, const RejectGuest& request);
    void Handle(Client& client, const SetProperties& request);
    void Handle(Client& client, const auto& requestToRoom);
    void Rejoin(Client& client, const Join& request);
    bool EnterRandom(Client& client, const JoinRandom& request, const Introduction& player);

    std::vector<Rooms::iterator> Search(Client& client, const std::string& lobby, std::size_t comparisonsEach,
                                        std::size_t most, const auto& suits);
    const Room* FindNamed(const Client& client, const std::string& lobby, const LobbyFilter& filter) const;
    void ChargeSearch(Client& client, double cost);
    bool MayGuess(const Client& client) const;
    void ChargeGuess(Client& client);

    void Refuse(const Client& client, Kind request, RefusalCode code);
    void Enter(Client& client, Rooms::iterator room, const Introduction& player);
    void LeaveRoom(Client& client, Departure how);
    void CutOff(ClientId id, std::string_view why);
    bool MustCloseForShutdown(const Entry& entry) const;

    void PutInLobby(Rooms::iterator room);
    void TakeFromLobby(Entry& entry);
    void Keep(Rooms::iterator room);
    void StopKeeping(const Entry& entry);
    void Remove(Rooms::iterator room);

    Outbox& outbox;
    const std::string region;
    double now = 0;
    std::unordered_map<ClientId, Client> clients;
    AddressAllowances searches{Prices::addressSearches}, guesses{Prices::addressGuesses};

    Rooms rooms;
    std::uint64_t lastRoomNumber = 0;
    std::map<Key, RoomsByAge> lobbies; ///< The public rooms that wait for a second player.
    std::unordered_map<AddressId, std::size_t> waitingOfAddress;
    std::unordered_map<AddressId, RoomsByAge> keptOfAddress;
    std::size_t keptCount = 0;
    std::optional<double> stoppingSince;
};

} // namespace services::realtime
