#pragma once

#include "services/backend/Caller.h"

#include <unordered_map>

namespace services::backend {

/// How much of each thing a caller may have. Secrets and connections cost nothing, so every rate also holds for all
/// callers of one address together. It belongs to one thread.
class RateLimiter {
public:
    enum class Rate {
        Messages,
        Work,   ///< About microseconds of the database's thread.
        Growth, ///< Bytes that are stored for good.
        /// The same of small writes, such as a request to a friend: who fills the disk leaves his neighbours room for
        /// them. Whom the cloud has known for a day answers for his alone.
        Rows,
        Newcomers,
        Names,
        Counts, ///< On one recording. A match counts twice.
        PromoCodes,
        Notifications,
        PasswordTries,
        WrongPasswords, ///< For one login from one address: nobody elsewhere locks its owner out.
    };
    /// What a new row or file weighs besides its text.
    static constexpr double bytesPerRow = 500;

    /// An address may have as much as this many players. With 0 only the rates of the game's rules hold.
    explicit RateLimiter(double playersPerAddress) : playersPerAddress(playersPerAddress) {}

    /// Whose allowance it is: the caller's, unless a subject is named, such as the login that he tries.
    bool Allows(Rate rate, const Caller& caller, std::int64_t nowMs, std::string_view subject = {});
    /// May leave a debt, for what a request costs is known only afterwards.
    void Charge(Rate rate, const Caller& caller, double amount, std::int64_t nowMs, std::string_view subject = {});
    /// Charges, or throws the `RefusedRequest` that says "too often".
    void Take(Rate rate, const Caller& caller, double amount, std::int64_t nowMs, std::string_view subject = {});

    /// Takes `Growth`, or `Rows` for a little.
    void TakeStorage(const Caller& caller, double bytes, std::int64_t nowMs);

    // The same without his address.
    bool AllowsCaller(Rate rate, const Caller& caller, std::int64_t nowMs) const;
    void ChargeCaller(Rate rate, const Caller& caller, double amount, std::int64_t nowMs);

    /// Forgets, now and then, the allowances that are full again. Debts follow a clock that was set back.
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
        double share; ///< In players. With 0 there is no limit.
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
