#include "tests/multiplayer/SimulatedNetwork.h"

using PacketKind = SimulatedNetwork::Packet::Kind;

static services::realtime::ClientId IdOf(int device, int connection) { return 2 * connection + device; }

void SimulatedNetwork::Put(std::map<int, Way>& ways, Packet packet) {
    Way& way = ways[packet.connection];
    if (std::exchange(way.lastWrite, now) != now) way.lastDue = way.conditions.Due(conditions, now, random);
    way.underWay.emplace_back(way.lastDue, std::move(packet));
}

SimulatedNetwork::Packets SimulatedNetwork::TakeDue(const Cable& cable, std::map<int, Way>& ways) const {
    Packets due;
    for (auto& [connection, way] : ways)
        for (; !cable.isPulled && !way.underWay.empty() && way.underWay.front().first <= now; way.underWay.pop_front())
            due.push_back(std::move(way.underWay.front().second));
    return due;
}

void SimulatedNetwork::Send(ClientId to, std::string_view message) {
    Put(cables[to % 2].down, {PacketKind::Message, static_cast<int>(to / 2), std::string(message)});
}

void SimulatedNetwork::CutOff(ClientId client, std::string_view why) {
    Put(cables[client % 2].down, {PacketKind::Close, static_cast<int>(client / 2), std::string(why)});
}

void SimulatedNetwork::Kill(int device) {
    for (const auto& [connection, way] : cables[device].up) Put(cables[device].up, {PacketKind::Close, connection});
}

void SimulatedNetwork::RestartService() {
    for (const int device : {0, 1})
        for (const auto& [connection, way] : cables[device].up)
            CutOff(IdOf(device, connection), "the server has ended");
    services::realtime::Outbox& outbox = *this;
    switchboard.emplace(outbox, "eu");
    serviceStart = now;
}

void SimulatedNetwork::Step(std::array<Packets, 2>& packets, double time) {
    now = time;
    for (const int device : {0, 1}) {
        Cable& cable = cables[device];
        for (Packet& packet : packets[device]) {
            if (packet.kind == PacketKind::PullCable || packet.kind == PacketKind::PlugCable)
                cable.isPulled = packet.kind == PacketKind::PullCable;
            else if (packet.kind == PacketKind::RestartService) RestartService();
            else Put(cable.up, std::move(packet));
        }
        for (const Packet& packet : TakeDue(cable, cable.up)) {
            const ClientId id = IdOf(device, packet.connection);
            if (packet.kind == PacketKind::Open) switchboard->Connect(id, now - serviceStart);
            else if (packet.kind == PacketKind::Close) switchboard->Disconnect(id);
            else switchboard->Receive(id, packet.bytes, now - serviceStart);
        }
    }
    switchboard->service.Expire(now - serviceStart);
    for (const int device : {0, 1}) packets[device] = TakeDue(cables[device], cables[device].down);
}
