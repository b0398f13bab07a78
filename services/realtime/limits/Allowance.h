#pragma once

#include <algorithm>
#include <limits>

namespace services::realtime {

/// What somebody may spend, in any unit: so much at once, and it grows back with time. Times are seconds on any clock
/// that never goes back.
class Allowance {
public:
    struct Rate {
        double perSecond, atOnce;
    };
    explicit Allowance(Rate rate) : rate(rate) {}

    /// It always counts, so that work can be paid for when it is done and its price is known.
    void Spend(double cost, double now) { paidOffAt = std::max(paidOffAt, now) + cost / rate.perSecond; }
    bool IsOverdrawn(double now) const { return Spent(now) > rate.atOnce; }
    /// What hasn't grown back yet.
    double Spent(double now) const { return std::max(paidOffAt - now, 0.) * rate.perSecond; }

private:
    Rate rate;
    double paidOffAt = std::numeric_limits<double>::lowest();
};

} // namespace services::realtime
