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
    {16'000'000, 2000, false}, // 170 MB a day
    {10, 10 / 60.0, true},     {5, 5 / 60.0, true}, {5, 5 / 60.0, true},
};
const Pace& PaceOf(Meter::Rate rate) { return paces[static_cast<int>(rate)]; }

constexpr std::int64_t tidyEveryMs = 10'000;

} // namespace

double Meter::Debt::At(std::int64_t nowMs) const {
    const auto passedMs = static_cast<double>(std::max<std::int64_t>(nowMs - asOfMs, 0));
    return std::max(amount - passedMs / 1000 * perSecond, 0.0);
}

template <class Use>
void Meter::ForEachAllowance(Rate rate, const Caller& caller, std::string_view subject, Use use) const {
    const int number = static_cast<int>(rate);
    const bool isRule = PaceOf(rate).isRuleOfTheGame;
    if (playersPerAddress > 0) use(fmt::format("{}@{}", number, caller.address), playersPerAddress);
    else if (!isRule) return;

    if (!subject.empty()) use(fmt::format("{}@{} {}", number, caller.address, subject), 1);
    else if (isRule && !caller.player.empty()) use(fmt::format("{} {}", number, caller.player), 1);
    else use(fmt::format("{}#{}", number, caller.connection), 1);
}

bool Meter::Allows(Rate rate, const Caller& caller, std::int64_t nowMs, std::string_view subject) {
    bool allows = true;
    ForEachAllowance(rate, caller, subject, [&](const std::string& key, double share) {
        const auto debt = debts.find(key);
        if (debt != debts.end() && debt->second.At(nowMs) + 1 > PaceOf(rate).atOnce * share) allows = false;
    });
    return allows;
}

void Meter::Charge(Rate rate, const Caller& caller, double amount, std::int64_t nowMs, std::string_view subject) {
    ForEachAllowance(rate, caller, subject, [&](const std::string& key, double share) {
        Debt& debt = debts[key];
        debt = {debt.At(nowMs) + amount, PaceOf(rate).perSecond * share, nowMs};
    });
}

void Meter::Take(Rate rate, const Caller& caller, double amount, std::int64_t nowMs, std::string_view subject) {
    Demand(Allows(rate, caller, nowMs, subject), "Too often: try again in a minute", Failure::TooOften);
    Charge(rate, caller, amount, nowMs, subject);
}

void Meter::Tidy(std::int64_t nowMs) {
    if (std::abs(nowMs - tidiedAtMs) < tidyEveryMs) return;
    tidiedAtMs = nowMs;
    std::erase_if(debts, [nowMs](const auto& each) { return each.second.At(nowMs) == 0; });
}

} // namespace services::backend
