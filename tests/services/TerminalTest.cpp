#include "services/device/Terminal.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

TEST(Terminal, LogKeepsLinesOfOtherPrograms) {
    const auto path = std::filesystem::temp_directory_path() / ("korvane-log-" + std::to_string(getpid()));
    const int testsOutput = dup(STDOUT_FILENO);
    // The file as seen by a script that starts this process and later writes to the file itself.
    const int script = creat(path.c_str(), 0600);
    dup2(script, STDOUT_FILENO);
    services::StopWaitingForTerminal();
    std::ofstream(path, std::ios::app) << "another program's line\n";
    const bool isWritten = write(STDOUT_FILENO, "own line\n", 9) == 9 && write(script, "the script's line\n", 18) == 18;
    dup2(testsOutput, STDOUT_FILENO);

    EXPECT_TRUE(isWritten);
    std::ifstream log(path);
    EXPECT_EQ(std::string(std::istreambuf_iterator<char>(log), {}),
              "another program's line\nown line\nthe script's line\n");
    std::filesystem::remove(path);
}
