/*
 * Plans backwards from a goal to an action that is possible now, and performs just that action
 * before the next call plans afresh.
 */
#include "game/opponents/planner/Agent.h"

namespace TDCore {

constexpr int longestPlan = 3;

void Agent::Think(double now) {
    Run(nullptr); // stops the running action, which the new plan may choose again
    for (const auto& action : actions) action->wasAsked = false;

    for (const Facts goal : goals) {
        const std::optional<Plan> plan = Reach(goal, longestPlan);
        // A resting first step gives up the whole goal for this call, and the next goal gets its
        // turn.
        if (!plan || plan->first->pausedUntil > now) continue;
        Run(plan->first);
        // An unfinished action gets no cooldown yet. The next call ends it through Run.
        if (running->Perform() == BasicAction::Status::Running) return;
        running->pausedUntil = now + running->CoolDownTime();
        Run(nullptr);
        return;
    }
}

std::optional<Agent::Plan> Agent::Reach(Facts wanted, int stepsLeft) {
    std::optional<Plan> best;
    for (const auto& action : actions) {
        // One action must give all the wanted facts by itself.
        if ((action->gives & wanted) != wanted || (action->forbids & world) != 0) continue;
        // The recursion can meet an action repeatedly, so its answer is kept until the next Think.
        if (!std::exchange(action->wasAsked, true))
            action->cost = action->IsUsable() ? std::optional(action->Cost()) : std::nullopt;
        if (!action->cost) continue;

        Plan plan{action.get(), *action->cost};
        if (const Facts lacking = action->needs & ~world) {
            const std::optional<Plan> before = stepsLeft > 1 ? Reach(lacking, stepsLeft - 1) : std::nullopt;
            if (!before) continue;
            // The earlier step stays in `first`, while the costs add up.
            plan = {before->first, before->cost + plan.cost};
        }
        if (!best || plan.cost < best->cost) best = plan;
    }
    return best;
}

void Agent::Run(BasicAction* action) {
    if (running != nullptr) running->PostPerform();
    running = action;
    if (running != nullptr) running->PrePerform();
}

} // namespace TDCore
