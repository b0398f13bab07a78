#pragma once

#include <memory>
#include <optional>
#include <vector>

namespace TDCore {

/// Statements about an agent's world, one bit each.
using Facts = unsigned;

/// A step of a plan. It is possible if all of `needs` and none of `forbids` are true, and makes `gives` true.
class BasicAction {
public:
    enum class Status { Failed, Success, Running };

    BasicAction(Facts needs, Facts forbids, Facts gives) : needs(needs), forbids(forbids), gives(gives) {}
    virtual ~BasicAction() = default;

    // Each of these is called at most once per plan.
    virtual bool IsUsable() { return true; }
    virtual float Cost() { return 1; }

    virtual void PrePerform() {}
    virtual Status Perform() = 0;
    virtual void PostPerform() {}
    /// Returns how many seconds the action rests after it has run.
    virtual float CoolDownTime() = 0;

private:
    friend class Agent;
    const Facts needs, forbids, gives;
    double pausedUntil = 0;
    bool wasAsked = false;
    std::optional<float> cost; ///< Unset if the action isn't usable.
};

/// Finds the cheapest sequence of actions that reaches a goal, takes its first step, and plans again.
class Agent {
public:
    Facts world = 0;
    std::vector<Facts> goals; ///< The most urgent goal comes first.
    std::vector<std::unique_ptr<BasicAction>> actions;

    /// Finds the first goal that has a plan whose first step isn't resting, and takes that step.
    void Think(double now);

private:
    struct Plan {
        BasicAction* first;
        float cost;
    };
    std::optional<Plan> Reach(Facts wanted, int stepsLeft);
    void Run(BasicAction* action);

    BasicAction* running = nullptr;
};

} // namespace TDCore
