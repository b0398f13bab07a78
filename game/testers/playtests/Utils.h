#pragma once

#include "engine/core/Routine.h"

#include <string>
#include <vector>

namespace engine {
class Button;
}

/// Tests that run inside the real program, against its real services.
namespace NbPlayTests {

/// Keeps their results.
class Utils {
public:
    static constexpr const char* resultsFile = "Logs/NbPlayTestsResults.txt"; ///< Below the working folder.

    /// What a failed test ends its routine with.
    struct Failure : std::runtime_error {
        Failure() : runtime_error("Test failed, aborting coroutine with exception") {}
    };

    /// As an error, so that no filter of the log hides it.
    static void TestLog(std::string_view text);
    static const std::string& CurrentTest() { return currentTest; }
    static void SetCurrentTest(std::string name);
    inline static bool RunningTest = false;

    /// How fast the test plays. Its time limits are real seconds all the same.
    static float TimeScale() { return timeScale; }
    static void SetTimeScale(float scale);

    /// Fails the test where the button isn't there or can't be touched.
    static void Click(engine::Button* button, std::string_view name);
    static void ClickButtonWithText(std::string_view text);

    static void NbAssert(bool pass, std::string_view message);
    static void TestPassed();
    [[noreturn]] static void TestFailed();

    /// Writes the results and quits.
    static void Complete();
    /// Not 0 once a test has failed.
    static int ExitCode() { return passedTests == std::ssize(testResults) ? 0 : 1; }

private:
    inline static std::string currentTest;
    inline static std::vector<std::string> testResults;
    inline static int passedTests = 0;
    inline static float timeScale = 1;
};

constexpr int longestTest = 900;
/// Waits for a condition, and fails the test after this many real seconds.
engine::Routine WaitFor(std::function<bool()> test, int maxSeconds = longestTest,
                        std::function<std::string()> message = {});

} // namespace NbPlayTests
