#pragma once

#include <algorithm>
#include <random>

/// The delays of messages between two devices. Each message crosses two connections, to the server and from it, and
/// each connection adds half of the delay.
struct NetworkConditions {
    double delay = 0, jitter = 0; ///< Seconds from one device to the other, and the most that is randomly added.
    double lateShare = 0;         ///< Share of the writes that arrive a second late.
    unsigned seed = 1;

    /// One direction of one connection. Like TCP, it loses nothing and keeps the order, so late data delays the rest.
    class Way {
    public:
        /// Returns when something that is written now arrives.
        double Due(const NetworkConditions& conditions, double now, std::mt19937& random) {
            std::uniform_real_distribution<double> share;
            const double usual = (conditions.delay + conditions.jitter * share(random)) / 2;
            return lastDue = std::max(lastDue, now + usual + (share(random) < conditions.lateShare / 2 ? 1 : 0));
        }

    private:
        double lastDue = 0;
    };
};
