#pragma once

#include "services/realtime/rooms/RoomService.h"

#include <array>
#include <deque>
#include <random>

/// The room service with two devices' cables, on a test's clock. Like a real connection a cable loses nothing and keeps
/// the order: what is late holds up all that follows.
class PretendedNetwork : services::realtime::Outbox {
public:
    struct Weather {
        double delay = 0, jitter = 0; ///< Seconds from one device to the other, and at most so many more.
        double lateShare = 0;         ///< Of the writes, which come a second late.
    };
    /// What happens on one of a device's connections, which it numbers.
    struct Packet {
        enum class Kind { Open, Message, Close, PullCable, PlugCable };
        Kind kind = Kind::Message;
        int connection = 0;
        std::string bytes;
        auto Fields() { return std::tie(kind, connection, bytes); }
    };
    using Packets = std::vector<Packet>;

    explicit PretendedNetwork(Weather weather) : weather(weather) {}

    /// What each device has sent in a frame goes in, and what reaches it comes out in its place.
    void Step(std::array<Packets, 2>& packets, double time);
    /// Its process has ended.
    void Kill(int device);

private:
    using ClientId = services::realtime::ClientId;
    struct Way {
        std::deque<std::pair<double, Packet>> underWay;
        double lastWrite = -1, lastDue = 0;
    };
    struct Cable {
        Way up, down;
        bool isPulled = false;
        int newestConnection = 0;
    };

    void Send(ClientId to, std::string_view message) override;
    void CutOff(ClientId client, std::string_view why) override;
    void Put(Way& way, Packet packet);
    Packets TakeDue(const Cable& cable, Way& way) const;

    const Weather weather;
    services::realtime::RoomService service{*this, "eu"};
    std::array<Cable, 2> cables;
    std::mt19937 random{1};
    double now = 0;
};
