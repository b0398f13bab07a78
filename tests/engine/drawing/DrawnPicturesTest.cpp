/*
 * Keeps a drawn bitmap on disk, reopens the folder and finds the bitmap again by name and size.
 * Keep works in a background task, so the test waits for running tasks before it reopens the
 * folder.
 */
#include "engine/drawing/DrawnPictures.h"

#include "engine/core/Task.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"

#include <chrono>
#include <gtest/gtest.h>
#include <thread>

using namespace engine;
namespace fs = std::filesystem;

TEST(DrawnPictures, SurviveRestartUnlessDamaged) {
    const fs::path folder = Folders::Temporary() / "pictures";
    WriteFile(folder / "of-an-older-build" / "dot", "...");
    EXPECT_FALSE(DrawnPictures::Find("dot", {20, 10})) << "no folder is set yet";
    DrawnPictures::KeepIn(folder);
    EXPECT_FALSE(fs::exists(folder / "of-an-older-build"));

    DrawnPictures::Keep("dot", Bitmap({20, 10}, {1, 2, 3, 4}));
    while (Task::AnyRunning()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    DrawnPictures::KeepIn(folder); // as at the next start
    const std::optional<Bitmap> kept = DrawnPictures::Find("dot", {20, 10});
    ASSERT_TRUE(kept);
    EXPECT_EQ(kept->At(19, 9), (Pixel{1, 2, 3, 4}));

    EXPECT_FALSE(DrawnPictures::Find("dot", {20, 11}));
    const fs::path file = fs::directory_iterator(folder)->path() / "dot";
    // Cuts the file to its first 8 bytes; a damaged file must count as not found instead of giving
    // a broken bitmap.
    WriteFile(file, ReadFile(file).bytes.substr(0, 8));
    EXPECT_FALSE(DrawnPictures::Find("dot", {20, 10}));
}
