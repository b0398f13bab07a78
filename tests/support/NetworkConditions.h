#pragma once

#include <algorithm>
#include <random>

/// What messages suffer between two devices. They cross two cables, to the server and from it, and half of it is each
/// cable's.
struct NetworkConditions {
    double delay = 0, jitter = 0; ///< Seconds from one device to the other, and at most so many more.
    double lateShare = 0;         ///< Of the writes, which come a second late.
    unsigned seed = 1;

    /// One direction of one connection on one cable. Like TCP it loses nothing and keeps the order: what is late holds
    /// up all that follows.
    class Way {
    public:
        /// When what is written now arrives.
        double Due(const NetworkConditions& conditions, double now, std::mt19937& random) {
            std::uniform_real_distribution<double> share;
            const double usual = (conditions.delay + conditions.jitter * share(random)) / 2;
            return lastDue = std::max(lastDue, now + usual + (share(random) < conditions.lateShare / 2 ? 1 : 0));
        }

    private:
        double lastDue = 0;
    };
};
