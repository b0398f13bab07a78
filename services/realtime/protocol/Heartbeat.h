#pragma once

#include <deque>
#include <optional>
#include <string>
#include <string_view>

namespace services::realtime {

/// A game's pings. They keep its connection alive, measure the round trip, and synchronize a clock with the service's.
/// Times are in seconds, on any steady clock of the caller.
class Heartbeat {
public:
    explicit Heartbeat(double now) : lastHeard(now) {}

    /// Returns the ping to send if one is due.
    std::optional<std::string> Beat(double now);
    /// Pass incoming messages to this. Returns true for the reply to a ping, which needs no other handling.
    bool Hear(std::string_view message, double now);
    bool IsSilent(double now) const;

    int RoundTripMs() const;
    /// Returns the service's time. Only valid after its `Welcome`.
    double ServerTime(double now) const { return now + offset; }

private:
    struct Sample {
        double roundTrip, offset;
    };
    std::deque<Sample> samples;
    double offset = 0;
    double lastHeard;
    std::optional<double> lastBeat;
};

} // namespace services::realtime
