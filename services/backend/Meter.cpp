#include "services/backend/Meter.h"

#include "services/backend/Refusal.h"

#include <algorithm>
#include <fmt/format.h>

namespace services::backend {
namespace {

struct Pace {
    double atOnce, perSecond;
    bool isRuleOfTheGame;
};
/// For one player, in the order of `Meter::Rate`.
constexpr Pace paces[] = {
    {3000, 100, false},        // a start with a thousand listeners
    {500'000, 10'000, false},  // a hundredth of the thread
    {4'000'000, 150, false},   // 13 MB a day: a recorded match has 10 to 25 KB
    {200'000, 4, false},       // 400 rows, and 700 a day
    {5, 10 / 86'400.0, false}, // newcomers: those beyond play all the same
    {5, 1 / 240.0, false},     // names: enough for a school's first day, and nobody buys them up
    {6, 2 / 86'400.0, false},  // counts: three matches, then one a day
    {10, 10 / 60.0, true},     // promo codes
    {5, 5 / 60.0, true},       // notifications
    {5, 5 / 60.0, true},       // passwords
    {5, 5 / 3600.0, true},     // wrong ones
};
const Pace& PaceOf(Meter::Rate rate) { return paces[static_cast<int>(rate)]; }

constexpr double largestSmallWrite = 4 << 10; ///< As large as a row may be.

constexpr std::int64_t tidyEveryMs = 10'000;

} // namespace

double Meter::Debt::At(std::int64_t nowMs) const {
    const auto passedMs = static_cast<double>(std::max<std::int64_t>(nowMs - asOfMs, 0));
    return std::max(amount - passedMs / 1000 * perSecond, 0.0);
}

Meter::Allowance Meter::OfAddress(Rate rate, const Caller& caller) const {
    const bool answersAlone = rate == Rate::WrongPasswords || (rate == Rate::Rows && caller.isKnown);
    return {rate, fmt::format("{}@{}", static_cast<int>(rate), caller.address), answersAlone ? 0 : playersPerAddress};
}

Meter::Allowance Meter::OfCaller(Rate rate, const Caller& caller, std::string_view subject) const {
    const int number = static_cast<int>(rate);
    const bool isRule = PaceOf(rate).isRuleOfTheGame;
    const double share = isRule || playersPerAddress > 0 ? 1 : 0;
    if (!subject.empty()) return {rate, fmt::format("{}@{} {}", number, caller.address, subject), share};
    if ((isRule || rate == Rate::Rows) && !caller.player.empty())
        return {rate, fmt::format("{} {}", number, caller.player), share};
    return {rate, fmt::format("{}#{}", number, caller.connection), share};
}

bool Meter::HasLeft(const Allowance& allowance, std::int64_t nowMs) const {
    const auto debt = debts.find(allowance.key);
    return allowance.share == 0 || debt == debts.end() ||
           debt->second.At(nowMs) + 1 <= PaceOf(allowance.rate).atOnce * allowance.share;
}

void Meter::Spend(const Allowance& allowance, double amount, std::int64_t nowMs) {
    if (allowance.share == 0) return;
    Debt& debt = debts[allowance.key];
    debt = {debt.At(nowMs) + amount, PaceOf(allowance.rate).perSecond * allowance.share, nowMs};
}

bool Meter::Allows(Rate rate, const Caller& caller, std::int64_t nowMs, std::string_view subject) {
    return HasLeft(OfCaller(rate, caller, subject), nowMs) && HasLeft(OfAddress(rate, caller), nowMs);
}

void Meter::Charge(Rate rate, const Caller& caller, double amount, std::int64_t nowMs, std::string_view subject) {
    Spend(OfCaller(rate, caller, subject), amount, nowMs);
    Spend(OfAddress(rate, caller), amount, nowMs);
}

bool Meter::AllowsHimself(Rate rate, const Caller& caller, std::int64_t nowMs) const {
    return HasLeft(OfCaller(rate, caller), nowMs);
}

void Meter::ChargeHimself(Rate rate, const Caller& caller, double amount, std::int64_t nowMs) {
    Spend(OfCaller(rate, caller), amount, nowMs);
}

void Meter::Take(Rate rate, const Caller& caller, double amount, std::int64_t nowMs, std::string_view subject) {
    Demand(Allows(rate, caller, nowMs, subject), "Too often: try again in a minute", Failure::TooOften);
    Charge(rate, caller, amount, nowMs, subject);
}

void Meter::TakeRoom(const Caller& caller, double bytes, std::int64_t nowMs) {
    Take(bytes > largestSmallWrite ? Rate::Growth : Rate::Rows, caller, bytes, nowMs);
}

void Meter::Tidy(std::int64_t nowMs) {
    if (std::abs(nowMs - tidiedAtMs) < tidyEveryMs) return;
    tidiedAtMs = nowMs;
    for (auto& [key, debt] : debts) debt.asOfMs = std::min(debt.asOfMs, nowMs);
    std::erase_if(debts, [nowMs](const auto& each) { return each.second.At(nowMs) == 0; });
}

} // namespace services::backend
