#pragma once

#include "services/backend/Caller.h"

#include <unordered_map>

namespace services::backend {

/// Limits how much each caller may use. Anyone can open many connections and create many players, so most limits also
/// apply to all callers at one address together. Not thread-safe.
class RateLimiter {
public:
    enum class Rate {
        Messages,
        Work,   ///< Roughly microseconds of the database thread.
        Growth, ///< Bytes that are stored.
        /// Like `Growth`, but for small writes such as friend requests. These have a limit of their own, so that they
        /// still work after others at the same address have used up `Growth`. The address's limit doesn't apply if
        /// `Caller::isKnown` is set.
        Rows,
        Newcomers,
        Names,
        Counts, ///< Updates of one recording's counters. A match takes up to two.
        Alerts,
        PromoCodes,
        Notifications,
        PasswordTries,
        WrongPasswords, ///< For one login from one address, so that nobody elsewhere can lock out its owner.
    };
    /// What a new row or file costs in addition to its contents.
    static constexpr double bytesPerRow = 500;

    /// An address may use as much as `playersPerAddress` players. If 0, only limits that are rules of the game apply.
    explicit RateLimiter(double playersPerAddress) : playersPerAddress(playersPerAddress) {}

    /// Returns whether the caller is below the limit. If there is a `subject`, such as the login that the caller tries,
    /// its limit is checked instead of the caller's.
    bool Allows(Rate rate, const Caller& caller, std::int64_t nowMs, std::string_view subject = {});
    /// Charges the caller, even beyond the limit, because some costs are only known afterwards.
    void Charge(Rate rate, const Caller& caller, double amount, std::int64_t nowMs, std::string_view subject = {});
    /// Charges the caller. Throws a `RefusedRequest` with `Failure::TooOften` if the limit is reached.
    void Take(Rate rate, const Caller& caller, double amount, std::int64_t nowMs, std::string_view subject = {});

    /// Calls `Take` with `Growth`, or with `Rows` for a small write.
    void TakeStorage(const Caller& caller, double bytes, std::int64_t nowMs);

    // These ignore the limit of the caller's address.
    bool AllowsCaller(Rate rate, const Caller& caller, std::int64_t nowMs) const;
    void ChargeCaller(Rate rate, const Caller& caller, double amount, std::int64_t nowMs);

    /// Forgets charges that no longer count, at most every ten seconds. Corrects the others if the clock was set back.
    void Tidy(std::int64_t nowMs);

private:
    struct Debt {
        double amount = 0, perSecond = 0;
        std::int64_t asOfMs = 0;
        double At(std::int64_t nowMs) const;
    };
    struct Allowance {
        Rate rate;
        std::string key;
        double share; ///< A multiple of one player's limit. If 0, there is no limit.
    };
    Allowance OfAddress(Rate rate, const Caller& caller) const;
    Allowance OfCaller(Rate rate, const Caller& caller, std::string_view subject = {}) const;
    bool HasAllowance(const Allowance& allowance, std::int64_t nowMs) const;
    void Spend(const Allowance& allowance, double amount, std::int64_t nowMs);

    double playersPerAddress;
    std::unordered_map<std::string, Debt> debts;
    std::int64_t tidiedAtMs = 0;
};

} // namespace services::backend
