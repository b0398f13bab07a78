/*
 * Collects checks and reasons for quiet from the constructors, and evaluates them later on
 * request.
 */
#include "game/core/scenes/StartupCheck.h"

#include "engine/core/Enumeration.h"
#include "engine/core/Log.h"

#include <algorithm>
#include <map>
#include <vector>

namespace {

auto& EnrolledChecks() {
    // Created on first use, so that static objects in other files can register in any order of
    // initialization. The multimap sorts by step, and keeps checks of the same step in the order
    // of their registration.
    static std::multimap<StartupCheck::Step, std::function<void()>> checks;
    return checks;
}

auto& ReasonsForQuiet() {
    static std::vector<std::function<bool()>> reasons;
    return reasons;
}

} // namespace

StartupCheck::StartupCheck(Step step, std::function<void()> check) { EnrolledChecks().emplace(step, std::move(check)); }

StartupCheck::Quiet::Quiet(std::function<bool()> holds) { ReasonsForQuiet().push_back(std::move(holds)); }

void StartupCheck::Run(Step first, Step last) {
    for (const auto& [step, check] : EnrolledChecks()) {
        if (step < first || step > last) continue;
        try {
            check();
        } catch (...) {
            engine::Log::CurrentException(fmt::format("Start-up check {}", engine::NameOf(step)));
        }
    }
}

bool StartupCheck::MayShowWindows() {
    // A single reason that holds is enough to forbid windows.
    return showsWindows && std::ranges::none_of(ReasonsForQuiet(), [](const auto& holds) { return holds(); });
}
