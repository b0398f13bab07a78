#include "tests/EachApart.h"

#include <cstdio>
#include <fmt/format.h>
#include <gtest/gtest.h>
#include <map>
#include <string>
#include <sys/wait.h>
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
    static_cast<void>(RUN_ALL_TESTS()); // only marks those that the filter lets through, and prints them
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

/// The test whose process has ended, if it failed.
bool HasFailed(std::map<pid_t, Running>& running) {
    int status = 0;
    const auto ended = running.extract(wait(&status));
    if (ended.empty()) return false;
    const auto& [test, output] = ended.mapped();
    if (status != 0) {
        fmt::print("\n======== {} failed{}\n", test, WIFSIGNALED(status) ? " by a signal" : "");
        std::rewind(output);
        char line[4096];
        while (std::fgets(line, sizeof line, output) != nullptr) std::fputs(line, stdout);
    }
    std::fclose(output);
    return status != 0;
}

} // namespace

void EachApart::Begin(int jobs) {
    const std::vector<std::string> tests = ChosenTests();
    std::map<pid_t, Running> running;
    int failed = 0;
    for (const std::string& test : tests) {
        if (std::ssize(running) == jobs) failed += HasFailed(running);
        std::fflush(nullptr); // or the new process would print it again
        std::FILE* output = std::tmpfile();
        const pid_t process = output != nullptr ? fork() : -1;
        if (process < 0) throw std::system_error(errno, std::generic_category(), "A process for " + test);
        if (process == 0) {
            dup2(fileno(output), STDOUT_FILENO);
            dup2(fileno(output), STDERR_FILENO);
            alarm(longestTest);
            GTEST_FLAG_SET(filter, test);
            return;
        }
        running[process] = {test, output};
    }
    while (!running.empty()) failed += HasFailed(running);
    fmt::print("{} of {} tests failed\n", failed, tests.size());
    std::fflush(nullptr);
    std::_Exit(failed == 0 && !tests.empty() ? 0 : 1);
}
