/*
 * Keeps the score of the play tests and offers the steps that they are built from. A failed check
 * records the failure and throws, which takes control out of the test at once. A pass is recorded
 * by the test's runner, so SetCurrentTest has to name the test first.
 */
#include "game/testers/playtests/Utils.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/platform/Files.h"
#include "engine/scene/Loop.h"
#include "game/testers/playtests/Screen.h"
#include "game/ui/framework/NbButton.h"

namespace NbPlayTests {

void Utils::TestLog(std::string_view text) { engine::Log::Error("=== NbPlayTests === {}", text); }

void Utils::SetCurrentTest(std::string name) {
    TestLog("Running test " + name);
    currentTest = std::move(name);
    RunningTest = true;
}

void Utils::SetTimeScale(float scale) {
    timeScale = scale;
    engine::Time::SetScale(scale);
}

void Utils::Click(engine::Button* button, std::string_view name) {
    // The null check comes first, so a missing button is never read. A failed assertion throws, so
    // the click below needs no check of its own.
    NbAssert(button != nullptr && CanBeTouched(*button), fmt::format("There is no button {} to touch", name));
    button->onClick();
}

void Utils::ClickButtonWithText(std::string_view text) { Click(FindButtonWithText(text), text); }

void Utils::NbAssert(bool pass, std::string_view message) {
    if (pass) return;
    TestLog(fmt::format("Assertion failed {}", message));
    TestFailed();
}

void Utils::TestPassed() {
    TestLog(currentTest + " passed");
    testResults.push_back("Pass - " + currentTest);
    RunningTest = false;
    ++passedTests;
}

void Utils::TestFailed() {
    TestLog(currentTest + " failed");
    testResults.push_back("Fail - " + currentTest);
    RunningTest = false;
    throw Failure();
}

void Utils::Complete() {
    TestLog(fmt::format("{}/{} TESTS PASSED - Writing output to {}", passedTests, testResults.size(), resultsFile));
    engine::Loop::Quit();
    // One pass and one failure give "1/2", then a line for each test in the order they ended.
    engine::WriteFile(std::filesystem::absolute(resultsFile),
                      fmt::format("{}/{}\n{}\n", passedTests, testResults.size(), fmt::join(testResults, "\n")));
}

static std::string ComplaintAfter(int seconds) {
    if (seconds == longestTest) return fmt::format("Test timed out! Tests can only run for {} seconds", seconds);
    return fmt::format("Failed to wait for precondition after {} seconds", seconds);
}

engine::Routine WaitFor(std::function<bool()> test, int maxSeconds, std::function<std::string()> message) {
    const double limit = engine::Time::Real() + maxSeconds;
    // The condition is checked before the clock, so one that already holds returns without waiting
    // a frame, and one that comes true in the last frame still passes.
    while (!test()) {
        if (engine::Time::Real() > limit) {
            Utils::TestLog(message ? message() : ComplaintAfter(maxSeconds));
            Utils::TestFailed();
        }
        co_await engine::NextFrame();
    }
}

} // namespace NbPlayTests
