#include "engine/platform/Folders.h"
#include "engine/window/Program.h"
#include "game/core/BuiltInContent.h"
#include "tests/ProcessPerTest.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>
#include <unistd.h>

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    const bool isOneOfMany = ProcessPerTest::Begin();
    BuiltInContent::Open();
    GameDriver::ReportFailuresTo([](const std::string& failure) { ADD_FAILURE() << failure; });

    // Keep the tests away from the files of the user who runs them.
    const auto folder = std::filesystem::temp_directory_path() / ("korvane-test-" + std::to_string(getpid()));
    engine::Folders::SetRoot(folder);
    const int result = RUN_ALL_TESTS();
    std::error_code leftBehind;
    std::filesystem::remove_all(folder, leftBehind);
    if (isOneOfMany) ProcessPerTest::End(result);
    return engine::Program::Leave(result);
}
