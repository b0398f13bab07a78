#pragma once

#include <memory>
#include <optional>
#include <vector>

namespace TDCore {

/// What holds in an agent's world, a bit for each statement.
using Facts = unsigned;

/// A step of a plan. It may be taken where all of `needs` and none of `forbids` hold, and then makes `gives` true.
class BasicAction {
public:
    enum class Status { Failed, Success, Running };

    BasicAction(Facts needs, Facts forbids, Facts gives) : needs(needs), forbids(forbids), gives(gives) {}
    virtual ~BasicAction() = default;

    // Each is asked once for a plan at most.
    virtual bool IsUsable() { return true; }
    virtual float Cost() { return 1; }

    virtual void PrePerform() {}
    virtual Status Perform() = 0;
    virtual void PostPerform() {}
    /// Seconds for which it rests after it has run.
    virtual float CoolDownTime() = 0;

private:
    friend class Agent;
    const Facts needs, forbids, gives;
    double pausedUntil = 0;
    bool wasAsked = false;
    std::optional<float> cost; ///< None: it isn't usable.
};

/// Looks for the cheapest row of actions that reaches a goal, takes its first step, and thinks again.
class Agent {
public:
    Facts world = 0;
    std::vector<Facts> goals; ///< The most urgent first.
    std::vector<std::unique_ptr<BasicAction>> actions;

    /// Acts for the first goal that has a plan whose first step isn't resting.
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
