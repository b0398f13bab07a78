#pragma once

#include "services/realtime/protocol/TwinLine.h"
#include "services/realtime/rooms/RoomService.h"

#include <memory>

namespace services::realtime {

/// The room service for clients that reach it over a network. Whoever enters a room is given a token for a spare line
/// (see `TwinLine`); this tells the lines apart and makes one client of each pair. A state machine like the service.
class Switchboard : Outbox {
public:
    /// A client has the id of his main line.
    using LineId = ClientId;
    Switchboard(Outbox& lines, std::string region) : service(*this, std::move(region)), lines(lines) {}

    void Connect(LineId id, double now, AddressId address = 0);
    void Receive(LineId id, std::string_view bytes, double now);
    void Disconnect(LineId id);
    /// Whether the client whose line this is, is so for the service.
    bool IsUrgent(LineId id) const;

    RoomService service;

private:
    struct Client {
        TwinLine twin;
        std::string key; ///< Until it is used.
        LineId spare = 0;
        bool hasSpoken = false;
    };

    void Send(ClientId to, std::string_view message) override;
    void CutOff(ClientId client, std::string_view why) override;

    void Attach(LineId id, const SpareLine& request);
    void OfferSpareLine(ClientId id, Client& client);
    void DropSpareLine(Client& client);

    Outbox& lines;
    std::unordered_map<ClientId, std::shared_ptr<Client>> clients; ///< Also the lines that have said nothing yet.
    std::unordered_map<LineId, ClientId> ownerOfSpare;
    std::unordered_map<std::string, ClientId> ownerOfKey;
};

} // namespace services::realtime
