#include "services/realtime/rooms/Switchboard.h"

#include <openssl/rand.h>
#include <utility>

namespace services::realtime {

void Switchboard::Connect(LineId id, double now, AddressId address) {
    const auto write = [this, id](Line line, std::string_view bytes) {
        const auto found = clients.find(id);
        if (found == clients.end()) return;
        if (line == Line::Main) lines.Send(id, bytes);
        else if (found->second->spare != 0) lines.Send(found->second->spare, bytes);
    };
    clients.emplace(id, std::make_shared<Client>(TwinLine(write)));
    service.Connect(id, now, address);
}

void Switchboard::Receive(LineId id, std::string_view bytes, double now) {
    const auto spare = ownerOfSpare.find(id);
    const Line line = spare != ownerOfSpare.end() ? Line::Spare : Line::Main;
    const ClientId owner = line == Line::Spare ? spare->second : id;
    const auto found = clients.find(owner);
    if (found == clients.end()) return;
    const std::shared_ptr<Client> client = found->second; // kept alive, because the message may remove the client
    try {
        const bool isFirst = !std::exchange(client->hasSpoken, true);
        if (isFirst && Unpack<SpareLine>(bytes, [&](const SpareLine& request) { Attach(id, request); })) return;
        const std::size_t newBytes =
            client->twin.Receive(line, bytes, [&](std::string_view message) { service.Receive(owner, message, now); });
        if (newBytes < bytes.size()) service.Charge(owner, bytes.size() - newBytes, now);
    } catch (const BadMessage& error) {
        service.Disconnect(owner);
        CutOff(owner, error.what());
    }
}

void Switchboard::Disconnect(LineId id) {
    if (const auto spare = ownerOfSpare.extract(id)) clients.at(spare.mapped())->spare = 0;
    service.Disconnect(id);
    if (const auto client = clients.extract(id)) DropSpareLine(*client.mapped());
}

bool Switchboard::IsUrgent(LineId id) const {
    const auto spare = ownerOfSpare.find(id);
    return service.IsUrgent(spare != ownerOfSpare.end() ? spare->second : id);
}

void Switchboard::Send(ClientId to, std::string_view message) {
    Client& client = *clients.at(to);
    client.twin.Send(message);
    if (Is<Joined>(message)) OfferSpareLine(to, client);
    else if (Is<Left>(message)) DropSpareLine(client);
}

void Switchboard::CutOff(ClientId id, std::string_view why) {
    if (const auto client = clients.extract(id)) DropSpareLine(*client.mapped());
    lines.CutOff(id, why);
}

void Switchboard::OfferSpareLine(ClientId id, Client& client) {
    DropSpareLine(client); // the old one may no longer work, since routers forget idle connections
    std::array<unsigned char, 16> key;
    if (RAND_bytes(key.data(), key.size()) != 1) return;
    client.key.assign(key.begin(), key.end());
    ownerOfKey[client.key] = id;
    client.twin.Send(Pack(SpareLine{{client.key}}));
}

void Switchboard::Attach(LineId id, const SpareLine& request) {
    const auto owner = ownerOfKey.extract(std::string(request.key.data));
    Disconnect(id);                     // a spare line isn't a client of its own
    if (!owner) return lines.Close(id); // not a fault: the client may have left the room
    clients.at(owner.mapped())->spare = id;
    ownerOfSpare[id] = owner.mapped();
}

void Switchboard::DropSpareLine(Client& client) {
    ownerOfKey.erase(std::exchange(client.key, {}));
    if (ownerOfSpare.erase(client.spare) > 0) lines.Close(std::exchange(client.spare, 0));
}

} // namespace services::realtime
