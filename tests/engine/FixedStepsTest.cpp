#include "engine/core/Time.h"
#include "engine/scene/Component.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Scene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

/// Logs its steps, and creates a child like itself in the first one. Grandchildren have no children.
class Child : public Component {
public:
    inline static std::vector<std::string> log;
    int generation = 0;
    bool hasChild = false;

    void OnFixedUpdate() override {
        log.push_back(fmt::format("{} at {:.2f} for {:.2f}", generation, Time::Now(), Time::Delta()));
        if (!std::exchange(hasChild, true) && generation < 2)
            SceneObject::Create("Child")->AddComponent<Child>()->generation = generation + 1;
    }
};

TEST(FixedSteps, DontDependOnFrameLength) {
    Time::SetFixedStep(0.25f);
    std::vector<std::string> logs[2];
    for (const int framesPerSecond : {1, 16}) {
        Child::log.clear();
        SceneObject* first = SceneObject::Create("First");
        first->AddComponent<Child>();
        const double start = Time::Now();
        for (int i = 0; i < framesPerSecond; ++i) Loop::Step(1.0 / framesPerSecond);
        EXPECT_DOUBLE_EQ(Time::Now(), start + 1) << "fixed steps shouldn't change the time of frames";
        // The first object takes part from the first step on, its children from the step after their creation.
        std::string order;
        for (const std::string& line : Child::log) order += line.substr(0, 1);
        EXPECT_EQ(order, "001012012") << framesPerSecond;
        for (const std::string& line : Child::log) EXPECT_TRUE(line.ends_with("for 0.25")) << line;
        for (SceneObject* root : std::vector(first->GetScene().Roots().begin(), first->GetScene().Roots().end()))
            Destroy(root);
        Loop::Step(0);
    }
}

} // namespace
