#pragma once

#include <cstdint>

namespace TDCore {

/// Counts how often the lead of a match changes hands, for the reports about how close matches are.
class LeadTracker {
public:
    int lifeLeadChanges = 0, distLeadChanges = 0;
    /// Whether the player leads by lives, and by the distance that creeps have left.
    bool lifeLeader = true, distLeader = true;
    /// Seconds after a change of the lead by distance in which further changes aren't counted.
    float distLeaderCooldown = 2;

    void Reset() {
        lifeLeadChanges = distLeadChanges = 0;
        lifeLeader = distLeader = true;
    }
    /// Call this whenever a creep has been killed or has reached its exit.
    void CheckActiveCreeps();

private:
    static constexpr double secondsBetweenChecks = 0.25;
    double nextCheck = 0;
    std::int64_t lastDistLeadChange = 0;
};

} // namespace TDCore
