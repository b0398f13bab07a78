#include "services/backend/RateLimiter.h"

#include "services/backend/RefusedRequest.h"

#include <algorithm>
#include <fmt/format.h>

namespace services::backend {
namespace {

struct Pace {
    double atOnce, perSecond;
    bool isGameRule;
};
/// In the order of `RateLimiter::Rate`.
constexpr Pace paces[] = {
    {3000, 100, false},        // enough to start with a thousand listeners
    {500'000, 10'000, false},  // 1% of the database thread's time
    {4'000'000, 150, false},   // 13 MB a day: hundreds of recorded matches
    {200'000, 4, false},       // 400 rows at once, and 700 a day
    {5, 10 / 86'400.0, false}, // newcomers: those beyond the limit can play, too
    {5, 1 / 240.0, false},     // names: enough when a whole school starts playing, but not for hoarding names
    {6, 2 / 86'400.0, false},  // counts: enough for three matches, then for one a day
    {20, 1 / 4320.0, false},   // alerts: 20 a day, so that one address needs weeks to push out all others
    {10, 10 / 60.0, true},     // promo codes
    {5, 5 / 60.0, true},       // notifications
    {5, 5 / 60.0, true},       // passwords
    {5, 5 / 3600.0, true},     // wrong passwords
};
const Pace& PaceOf(RateLimiter::Rate rate) { return paces[static_cast<int>(rate)]; }

constexpr double largestSmallWrite = 4 << 10; ///< No row that players write is larger, except for saves.

constexpr std::int64_t tidyEveryMs = 10'000;

} // namespace

double RateLimiter::Debt::At(std::int64_t nowMs) const {
    const auto passedMs = static_cast<double>(std::max<std::int64_t>(nowMs - asOfMs, 0));
    return std::max(amount - passedMs / 1000 * perSecond, 0.0);
}

RateLimiter::Allowance RateLimiter::OfAddress(Rate rate, const Caller& caller) const {
    const bool answersAlone = rate == Rate::WrongPasswords || (rate == Rate::Rows && caller.isKnown);
    return {rate, fmt::format("{}@{}", static_cast<int>(rate), caller.address), answersAlone ? 0 : playersPerAddress};
}

RateLimiter::Allowance RateLimiter::OfCaller(Rate rate, const Caller& caller, std::string_view subject) const {
    const int number = static_cast<int>(rate);
    const bool isRule = PaceOf(rate).isGameRule;
    const double share = isRule || playersPerAddress > 0 ? 1 : 0;
    if (!subject.empty()) return {rate, fmt::format("{}@{} {}", number, caller.address, subject), share};
    if ((isRule || rate == Rate::Rows) && !caller.player.empty())
        return {rate, fmt::format("{} {}", number, caller.player), share};
    return {rate, fmt::format("{}#{}", number, caller.connection), share};
}

bool RateLimiter::HasAllowance(const Allowance& allowance, std::int64_t nowMs) const {
    const auto debt = debts.find(allowance.key);
    return allowance.share == 0 || debt == debts.end() ||
           debt->second.At(nowMs) + 1 <= PaceOf(allowance.rate).atOnce * allowance.share;
}

void RateLimiter::Spend(const Allowance& allowance, double amount, std::int64_t nowMs) {
    if (allowance.share == 0) return;
    Debt& debt = debts[allowance.key];
    debt = {debt.At(nowMs) + amount, PaceOf(allowance.rate).perSecond * allowance.share, nowMs};
}

bool RateLimiter::Allows(Rate rate, const Caller& caller, std::int64_t nowMs, std::string_view subject) {
    return HasAllowance(OfCaller(rate, caller, subject), nowMs) && HasAllowance(OfAddress(rate, caller), nowMs);
}

void RateLimiter::Charge(Rate rate, const Caller& caller, double amount, std::int64_t nowMs, std::string_view subject) {
    Spend(OfCaller(rate, caller, subject), amount, nowMs);
    Spend(OfAddress(rate, caller), amount, nowMs);
}

bool RateLimiter::AllowsCaller(Rate rate, const Caller& caller, std::int64_t nowMs) const {
    return HasAllowance(OfCaller(rate, caller), nowMs);
}

void RateLimiter::ChargeCaller(Rate rate, const Caller& caller, double amount, std::int64_t nowMs) {
    Spend(OfCaller(rate, caller), amount, nowMs);
}

void RateLimiter::Take(Rate rate, const Caller& caller, double amount, std::int64_t nowMs, std::string_view subject) {
    Require(Allows(rate, caller, nowMs, subject), "Too many requests: try again in a minute", Failure::TooOften);
    Charge(rate, caller, amount, nowMs, subject);
}

void RateLimiter::TakeStorage(const Caller& caller, double bytes, std::int64_t nowMs) {
    Take(bytes > largestSmallWrite ? Rate::Growth : Rate::Rows, caller, bytes, nowMs);
}

void RateLimiter::Tidy(std::int64_t nowMs) {
    if (std::abs(nowMs - tidiedAtMs) < tidyEveryMs) return;
    tidiedAtMs = nowMs;
    for (auto& [key, debt] : debts) debt.asOfMs = std::min(debt.asOfMs, nowMs);
    std::erase_if(debts, [nowMs](const auto& each) { return each.second.At(nowMs) == 0; });
}

} // namespace services::backend
