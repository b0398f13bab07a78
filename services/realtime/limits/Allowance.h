#pragma once

#include <algorithm>
#include <limits>

namespace services::realtime {

/// A rate limit in any unit: a certain amount can be spent at once, and recovers with time. Times are in seconds, on
/// any clock that never goes back.
class Allowance {
public:
    struct Rate {
        double perSecond, atOnce;
    };
    explicit Allowance(Rate rate) : rate(rate) {}

    /// Charges the cost even beyond the limit, so that work can be charged when it is done and its cost is known.
    void Spend(double cost, double now) { paidOffAt = std::max(paidOffAt, now) + cost / rate.perSecond; }
    bool IsOverdrawn(double now) const { return Spent(now) > rate.atOnce; }
    /// Returns how much of what was spent hasn't recovered yet.
    double Spent(double now) const { return std::max(paidOffAt - now, 0.) * rate.perSecond; }

private:
    Rate rate;
    double paidOffAt = std::numeric_limits<double>::lowest();
};

} // namespace services::realtime
