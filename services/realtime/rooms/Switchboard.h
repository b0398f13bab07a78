#pragma once

#include "services/realtime/protocol/TwinLine.h"
#include "services/realtime/rooms/RoomService.h"

#include <memory>

namespace services::realtime {

/// The room service for clients that connect over a network. Each client that enters a room gets a key for a spare line
/// (see `TwinLine`). This class tells the lines apart, and treats each pair as one client. Like `RoomService`, it uses
/// no socket, clock or thread.
class Switchboard : Outbox {
public:
    /// A client has the id of its main line.
    using LineId = ClientId;
    Switchboard(Outbox& lines, std::string region) : service(*this, std::move(region)), lines(lines) {}

    void Connect(LineId id, double now, AddressId address = 0);
    void Receive(LineId id, std::string_view bytes, double now);
    void Disconnect(LineId id);
    /// Returns `RoomService::IsUrgent` for the client that this line belongs to.
    bool IsUrgent(LineId id) const;

    RoomService service;

private:
    struct Client {
        TwinLine twin;
        std::string key; ///< The key that opens the spare line.
        LineId spare = 0;
        bool hasSpoken = false;
    };

    void Send(ClientId to, std::string_view message) override;
    void CutOff(ClientId client, std::string_view why) override;

    void Attach(LineId id, const SpareLine& request);
    void OfferSpareLine(ClientId id, Client& client);
    void DropSpareLine(Client& client);

    Outbox& lines;
    std::unordered_map<ClientId, std::shared_ptr<Client>> clients; ///< Including lines that haven't sent anything yet.
    std::unordered_map<LineId, ClientId> ownerOfSpare;
    std::unordered_map<std::string, ClientId> ownerOfKey;
};

} // namespace services::realtime
