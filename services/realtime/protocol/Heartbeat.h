#pragma once

#include <deque>
#include <optional>
#include <string>
#include <string_view>

namespace services::realtime {

/// A game's pings: they keep its seat, measure the way to the service and set a clock by the service's. Times are
/// seconds on any steady clock of the caller's.
class Heartbeat {
public:
    explicit Heartbeat(double now) : lastHeard(now) {}

    /// The ping to send, when one is due.
    std::optional<std::string> Beat(double now);
    /// Every message that arrives is shown here. True: it was the answer to a ping, and nobody else needs it.
    bool Hear(std::string_view message, double now);
    bool IsSilent(double now) const;

    int RoundTripMs() const;
    /// From the service's welcome on.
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
