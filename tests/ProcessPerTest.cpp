#include "tests/ProcessPerTest.h"

#include <algorithm>
#include <cstdio>
#include <fmt/format.h>
#include <gtest/gtest.h>
#include <map>
#include <string>
#include <sys/wait.h>
#include <system_error>
#include <thread>
#include <unistd.h>
#include <vector>

namespace {

constexpr int longestTest = 900; // seconds

struct Running {
    std::string test;
    std::FILE* output;
};

std::vector<std::string> ChosenTests() {
    GTEST_FLAG_SET(list_tests, true);
    testing::internal::CaptureStdout();
    static_cast<void>(RUN_ALL_TESTS()); // doesn't run the tests, but marks those that match the filter
    testing::internal::GetCapturedStdout();
    GTEST_FLAG_SET(list_tests, false);
    std::vector<std::string> chosen;
    const testing::UnitTest& all = *testing::UnitTest::GetInstance();
    for (int i = 0; i < all.total_test_suite_count(); ++i) {
        const testing::TestSuite& suite = *all.GetTestSuite(i);
        for (int j = 0; j < suite.total_test_count(); ++j)
            if (const testing::TestInfo& test = *suite.GetTestInfo(j); test.should_run())
                chosen.push_back(fmt::format("{}.{}", suite.name(), test.name()));
    }
    return chosen;
}

/// Prints a test's output, and returns whether a sanitizer has reported an error in it.
bool Print(std::FILE* output) {
    bool isUnsound = false;
    std::rewind(output);
    char line[4096];
    while (std::fgets(line, sizeof line, output) != nullptr) {
        std::fputs(line, stdout);
        const std::string_view text = line;
        isUnsound |= text.find("Sanitizer") != text.npos || text.find("runtime error:") != text.npos;
    }
    return isUnsound;
}

/// Runs each test in a process of its own. Returns true in each of these processes, and false in the first process once
/// all tests have ended.
bool Fork(const std::vector<std::string>& tests, unsigned jobs, std::vector<std::string>& failed,
          std::vector<std::string>& unsound) {
    std::map<pid_t, Running> running;
    for (std::size_t next = 0; next < tests.size() || !running.empty();) {
        if (next < tests.size() && running.size() < jobs) {
            std::fflush(nullptr); // or the new process would print the buffered text again
            std::FILE* output = std::tmpfile();
            const pid_t process = output != nullptr ? fork() : -1;
            if (process < 0)
                throw std::system_error(errno, std::generic_category(), "Can't start a process for " + tests[next]);
            if (process == 0) {
                dup2(fileno(output), STDOUT_FILENO);
                dup2(fileno(output), STDERR_FILENO);
                alarm(longestTest);
                GTEST_FLAG_SET(filter, tests[next]);
                return true;
            }
            running[process] = {tests[next++], output};
            continue;
        }
        int status = 0;
        const auto ended = running.extract(wait(&status));
        if (ended.empty()) continue;
        const auto& [test, output] = ended.mapped();
        if (status != 0) {
            fmt::print("\n======== {} failed{}\n", test, WIFSIGNALED(status) ? " by a signal" : "");
            (Print(output) ? unsound : failed).push_back(test);
        }
        std::fclose(output);
    }
    return false;
}

} // namespace

bool ProcessPerTest::Begin() {
    if (GTEST_FLAG_GET(list_tests)) return false; // the build lists the tests for `ctest`
    const std::vector<std::string> tests = ChosenTests();
    if (tests.size() == 1) return false;

    fmt::print("{} tests, each in a process of its own\n", tests.size());
    std::fflush(stdout);
    std::vector<std::string> failed, failedTwice, unsound;
    if (Fork(tests, std::max(std::thread::hardware_concurrency(), 1u), failed, unsound)) return true;
    if (!failed.empty()) fmt::print("\n======== Trying the failed tests again, one at a time\n");
    if (Fork(failed, 1, failedTwice, unsound)) return true;

    failedTwice.insert(failedTwice.end(), unsound.begin(), unsound.end());
    for (const std::string& test : failed)
        if (std::ranges::find(failedTwice, test) == failedTwice.end())
            fmt::print("{} passed at its second try\n", test);
    fmt::print("Of {} tests, {} failed\n", tests.size(), failedTwice.size());
    for (const std::string& test : failedTwice) fmt::print("    {}\n", test);
    std::fflush(stdout);
    std::_Exit(failedTwice.empty() && !tests.empty() ? 0 : 1);
}

void ProcessPerTest::End(int exitCode) {
    std::fflush(nullptr);
    std::_Exit(exitCode);
}
