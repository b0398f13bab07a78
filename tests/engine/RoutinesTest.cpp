/*
 * Tests coroutines that a component starts and the loop resumes. Walker's routines add to the text
 * steps as they pass their waits, so that a test can step the loop and see how far they got. The
 * cases cover nested routines, exceptions through an await, and the end of a routine with its
 * object.
 */
#include "engine/scene/Component.h"
#include "engine/scene/Loop.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

class Walker : public Component {
public:
    std::string steps;

    Routine Walk() {
        steps += "a";
        co_await NextFrame();
        steps += "b";
        co_await Seconds(1);
        steps += "c";
    }
    Routine Outer() {
        co_await Walk();
        steps += "d";
    }
    Routine Failing() {
        co_await NextFrame();
        throw std::runtime_error("on purpose");
    }
    Routine Catching() {
        try {
            co_await Failing();
        } catch (const std::exception&) {
            steps += "caught";
        }
    }
    Routine EndsItsHost() {
        co_await NextFrame();
        // Takes effect for the routine at its next wait, so the line after this still runs.
        Destroy(object);
        steps += "still here";
        co_await NextFrame();
        steps += "never";
    }
};

} // namespace

TEST(Routines, RunAtOnceAndWait) {
    auto* walker = SceneObject::Create("Walker")->AddComponent<Walker>();
    // Runs to the first wait at once. The wait of a second begins in the first step, at 0.5, so it
    // is over in the third, at 1.5, where Outer goes on in the same frame.
    const RoutineHandle handle = walker->StartRoutine(walker->Outer());
    EXPECT_EQ(walker->steps, "a");
    Loop::Step(0.5);
    EXPECT_EQ(walker->steps, "ab");
    Loop::Step(0.5);
    EXPECT_EQ(walker->steps, "ab");
    Loop::Step(0.5);
    EXPECT_EQ(walker->steps, "abcd");
    EXPECT_FALSE(handle.IsRunning());
}

TEST(Routines, EndWithTheirObject) {
    auto* walker = SceneObject::Create("Walker")->AddComponent<Walker>();
    walker->StartRoutine(walker->Walk());
    walker->SetEnabled(false); // disabling only the component has no effect
    Loop::Step(0.5);
    EXPECT_EQ(walker->steps, "ab");
    // Deactivation ends the routine for good, though the step below is longer than its wait.
    walker->object->SetActive(false);
    walker->object->SetActive(true);
    Loop::Step(2);
    EXPECT_EQ(walker->steps, "ab");
}

TEST(Routines, FailureReachesTheCaller) {
    auto* walker = SceneObject::Create("Walker")->AddComponent<Walker>();
    walker->StartRoutine(walker->Catching());
    Loop::Step(0.1);
    EXPECT_EQ(walker->steps, "caught");
}

TEST(Routines, MayDestroyTheirOwner) {
    auto* walker = SceneObject::Create("Walker")->AddComponent<Walker>();
    walker->StartRoutine(walker->EndsItsHost());
    static std::string seen; // static, because the loop still calls the lambda after the test
    Loop::Add(Loop::Phase::Tweens, [walker] {
        // Reads the walker in the first frame alone, since its memory is gone afterwards.
        if (seen.empty()) seen = walker->steps;
    });
    Loop::Step(0.1);
    EXPECT_EQ(seen, "still here");
    Loop::Step(0.1);
    EXPECT_EQ(RoutineRunner::Count(), 0u);
}
