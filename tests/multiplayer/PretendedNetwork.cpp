#include "tests/multiplayer/PretendedNetwork.h"

using Kind = PretendedNetwork::Packet::Kind;

static services::realtime::ClientId IdOf(int device, int connection) { return 2 * connection + device; }

void PretendedNetwork::Put(Way& way, Packet packet) {
    if (std::exchange(way.lastWrite, now) != now) {
        std::uniform_real_distribution<double> share;
        const double half = (weather.delay + weather.jitter * share(random)) / 2;
        // A write crosses two cables: it has its chance to be late on the first.
        const bool isFirst = &way == &cables[0].up || &way == &cables[1].up;
        way.lastDue = std::max(way.lastDue, now + half + (isFirst && share(random) < weather.lateShare ? 1 : 0));
    }
    way.underWay.emplace_back(way.lastDue, std::move(packet));
}

PretendedNetwork::Packets PretendedNetwork::TakeDue(const Cable& cable, Way& way) const {
    Packets due;
    for (; !cable.isPulled && !way.underWay.empty() && way.underWay.front().first <= now; way.underWay.pop_front())
        due.push_back(std::move(way.underWay.front().second));
    return due;
}

void PretendedNetwork::Send(ClientId to, std::string_view message) {
    Put(cables[to % 2].down, {Kind::Message, static_cast<int>(to / 2), std::string(message)});
}

void PretendedNetwork::CutOff(ClientId client, std::string_view why) {
    Put(cables[client % 2].down, {Kind::Close, static_cast<int>(client / 2), std::string(why)});
}

void PretendedNetwork::Kill(int device) { Put(cables[device].up, {Kind::Close, cables[device].newestConnection}); }

void PretendedNetwork::Step(std::array<Packets, 2>& packets, double time) {
    now = time;
    for (const int device : {0, 1}) {
        Cable& cable = cables[device];
        for (Packet& packet : packets[device]) {
            if (packet.kind == Kind::Open) cable.newestConnection = packet.connection;
            if (packet.kind == Kind::PullCable || packet.kind == Kind::PlugCable)
                cable.isPulled = packet.kind == Kind::PullCable;
            else Put(cable.up, std::move(packet));
        }
        for (const Packet& packet : TakeDue(cable, cable.up)) {
            const ClientId id = IdOf(device, packet.connection);
            if (packet.kind == Kind::Open) service.Connect(id, now);
            else if (packet.kind == Kind::Close) service.Disconnect(id);
            else service.Receive(id, packet.bytes, now);
        }
    }
    service.CutOffTheSilent(now);
    for (const int device : {0, 1}) packets[device] = TakeDue(cables[device], cables[device].down);
}
