#pragma once

#include "engine/core/Routine.h"

#include <string>
#include <vector>

namespace engine {
class Button;
}

/// Tests that run inside the real program, and use its real services.
namespace NbPlayTests {

/// Records the results of the play tests.
class Utils {
public:
    static constexpr const char* resultsFile = "Logs/NbPlayTestsResults.txt"; ///< In the working folder.

    /// Thrown to end the routine of a failed test.
    struct Failure : std::runtime_error {
        Failure() : runtime_error("Test failed, aborting coroutine with exception") {}
    };

    /// Logs the text as an error, so that no log filter hides it.
    static void TestLog(std::string_view text);
    static const std::string& CurrentTest() { return currentTest; }
    static void SetCurrentTest(std::string name);
    inline static bool RunningTest = false;

    /// Returns the speed of the game in this test. Time limits are still in real seconds.
    static float TimeScale() { return timeScale; }
    static void SetTimeScale(float scale);

    /// Fails the test if the button doesn't exist or can't be touched.
    static void Click(engine::Button* button, std::string_view name);
    static void ClickButtonWithText(std::string_view text);

    static void NbAssert(bool pass, std::string_view message);
    static void TestPassed();
    [[noreturn]] static void TestFailed();

    /// Writes the results and quits.
    static void Complete();
    /// Returns 0 unless a test has failed.
    static int ExitCode() { return passedTests == std::ssize(testResults) ? 0 : 1; }

private:
    inline static std::string currentTest;
    inline static std::vector<std::string> testResults;
    inline static int passedTests = 0;
    inline static float timeScale = 1;
};

constexpr int longestTest = 900;
/// Waits for a condition. Fails the test if this takes more than `maxSeconds` of real time.
engine::Routine WaitFor(std::function<bool()> test, int maxSeconds = longestTest,
                        std::function<std::string()> message = {});

} // namespace NbPlayTests
