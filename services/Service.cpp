#include "services/Service.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/Loop.h"

#include <algorithm>
#include <iterator>
#include <vector>

namespace services {
namespace {

struct Waiting {
    double due;
    std::function<void()> action;
};
std::vector<Waiting> waiting;

/// Runs the actions that are due. Results arrive in the order of their requests, unless their delays differ.
void Deliver() {
    const auto firstDue = std::stable_partition(waiting.begin(), waiting.end(),
                                                [](const Waiting& each) { return each.due > engine::Time::Real(); });
    const std::vector<Waiting> due(std::make_move_iterator(firstDue), std::make_move_iterator(waiting.end()));
    waiting.erase(firstDue, waiting.end());
    for (const Waiting& each : due) {
        try {
            each.action();
        } catch (...) {
            engine::Log::CurrentException("Callback of a service");
        }
    }
}

const bool delivering = (engine::Loop::Add(engine::Loop::Phase::Messages, Deliver), true);

} // namespace

void Service::Later(std::function<void()> action) {
    if (!faults.silent) waiting.push_back({engine::Time::Real() + faults.delaySeconds, std::move(action)});
}

} // namespace services
