#pragma once

#include "services/realtime/rooms/Switchboard.h"
#include "tests/support/NetworkConditions.h"

#include <array>
#include <deque>
#include <optional>
#include <random>

/// Runs the room service and simulates the network cables of two devices. Uses the test's clock instead of real time.
/// Messages that a connection sends in the same frame arrive together.
class SimulatedNetwork : services::realtime::Outbox {
public:
    /// Each device numbers its own connections.
    struct Packet {
        enum class Kind { Open, Message, Close, PullCable, PlugCable, RestartService };
        Kind kind = Kind::Message;
        int connection = 0;
        std::string bytes;
        auto Fields() { return std::tie(kind, connection, bytes); }
    };
    using Packets = std::vector<Packet>;

    explicit SimulatedNetwork(NetworkConditions conditions) : conditions(conditions), random(conditions.seed) {
        RestartService();
    }

    /// Sends the `packets` of each device, and replaces them with those that reach it in this frame.
    void Step(std::array<Packets, 2>& packets, double time);
    /// Closes the device's connections after its process has ended.
    void Kill(int device);

private:
    using ClientId = services::realtime::ClientId;
    struct Way {
        std::deque<std::pair<double, Packet>> underWay;
        NetworkConditions::Way conditions;
        double lastWrite = -1, lastDue = 0;
    };
    struct Cable {
        std::map<int, Way> up, down; ///< The key is the connection's number.
        bool isPulled = false;
    };

    void Send(ClientId to, std::string_view message) override;
    void CutOff(ClientId client, std::string_view why) override;
    void RestartService();
    void Put(std::map<int, Way>& ways, Packet packet);
    Packets TakeDue(const Cable& cable, std::map<int, Way>& ways) const;

    const NetworkConditions conditions;
    std::optional<services::realtime::Switchboard> switchboard;
    std::array<Cable, 2> cables;
    std::mt19937 random;
    double now = 0, serviceStart = 0;
};
