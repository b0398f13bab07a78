#include "tests/EachApart.h"

#include <cstdio>
#include <fmt/format.h>
#include <gtest/gtest.h>
#include <map>
#include <string>
#include <sys/wait.h>
#include <system_error>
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

/// Whether a sanitizer has complained.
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

/// Runs them all in processes of their own. Comes back with true in each of these, and at last with false.
bool Fork(const std::vector<std::string>& tests, int jobs, std::vector<std::string>& failed, int& unsound) {
    std::map<pid_t, Running> running;
    for (std::size_t next = 0; next < tests.size() || !running.empty();) {
        if (next < tests.size() && std::ssize(running) < jobs) {
            std::fflush(nullptr); // or the new process would print it again
            std::FILE* output = std::tmpfile();
            const pid_t process = output != nullptr ? fork() : -1;
            if (process < 0) throw std::system_error(errno, std::generic_category(), "A process for " + tests[next]);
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
            if (Print(output)) ++unsound;
            else failed.push_back(test);
        }
        std::fclose(output);
    }
    return false;
}

} // namespace

void EachApart::Begin(int jobs) {
    const std::vector<std::string> tests = ChosenTests();
    std::vector<std::string> failed, failedTwice;
    int unsound = 0;
    if (Fork(tests, jobs, failed, unsound)) return;
    if (!failed.empty()) fmt::print("\n======== Once more, one by one\n");
    if (Fork(failed, 1, failedTwice, unsound)) return;
    fmt::print("Of {} tests {} have failed, and sanitizers complained in {}\n", tests.size(), failedTwice.size(),
               unsound);
    std::fflush(nullptr);
    std::_Exit(failedTwice.empty() && unsound == 0 && !tests.empty() ? 0 : 1);
}

void EachApart::End(int exitCode) {
    std::fflush(nullptr);
    std::_Exit(exitCode);
}
