/*
 * Decides when to ping, and estimates the round trip and the service's clock from the last nine
 * valid replies.
 */
#include "services/realtime/protocol/Heartbeat.h"

#include "services/realtime/protocol/Messages.h"

#include <cmath>

namespace services::realtime {

static constexpr double beatSeconds = 1;
static constexpr std::size_t keptSamples = 9;

std::optional<std::string> Heartbeat::Beat(double now) {
    if (lastBeat && now < *lastBeat + beatSeconds) return std::nullopt;
    lastBeat = now;
    return Pack(Ping{now});
}

bool Heartbeat::Hear(std::string_view message, double now) {
    // Any message proves that the service is alive, not just a reply to a ping.
    lastHeard = now;
    // A rough offset, until the first ping's reply gives a better one.
    Unpack<Welcome>(message, [&](const Welcome& welcome) {
        if (std::isfinite(welcome.serverTime)) offset = welcome.serverTime - now;
    });
    return Unpack<Pong>(message, [&](const Pong& pong) {
        const double roundTrip = now - pong.sentAt;
        // Written as a negation so that NaN is rejected too.
        if (!(roundTrip >= 0 && roundTrip < 60) || !std::isfinite(pong.serverTime)) return;
        // Assumes that the reply took half the round trip. Sent at 10, heard at 10.2 with a server
        // time of 50, it gives 50 + 0.1 - 10.2 = 39.9.
        samples.push_back({roundTrip, pong.serverTime + roundTrip / 2 - now});
        if (samples.size() > keptSamples) samples.pop_front();
        offset = std::ranges::min(samples, {}, &Sample::roundTrip).offset; // the fastest reply was delayed the least
    });
}

bool Heartbeat::IsSilent(double now) const { return now - lastHeard > silenceSeconds; }

int Heartbeat::RoundTripMs() const {
    if (samples.empty()) return 0;
    std::vector<Sample> sorted(samples.begin(), samples.end());
    std::ranges::sort(sorted, {}, &Sample::roundTrip);
    // This is the median, or the lower middle one of an even number, so single delays hardly
    // matter.
    return static_cast<int>(std::lround(1000 * sorted[(sorted.size() - 1) / 2].roundTrip));
}

} // namespace services::realtime
