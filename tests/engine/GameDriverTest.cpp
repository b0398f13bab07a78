/*
 * Tests the driver that plays the game for other tests: it turns log errors into failures, gives
 * its run a clock, random numbers and a folder of its own, and taps and reads the screen by object
 * path. The fixture gathers reported failures in a string, so a test can provoke them and compare
 * the text.
 */
#include "tests/support/GameDriver.h"
#include "engine/core/Log.h"
#include "engine/platform/Folders.h"
#include "engine/scene/Layout.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "game/core/utilities/NbRandom.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct GameDriverTest : testing::Test {
    void SetUp() override {
        GameDriver::ReportFailuresTo([this](const std::string& failure) { failures += failure + ";"; });
    }
    std::string failures;
};

TEST_F(GameDriverTest, ReportsUnexpectedAndMissingErrors) {
    {
        GameDriver game;
        game.ExpectError("known");
        Log::Error("a known fault");
        game.PlayFrames();
        EXPECT_EQ(failures, "");
        // The first error used up the expectation, so the same text now counts as unexpected.
        Log::Error("a known fault");
        game.PlayFrames();
        EXPECT_EQ(failures, "Unexpected error in the log: a known fault;");
        // Nothing logs this, which is reported when the driver goes out of scope.
        game.ExpectError("other");
    }
    EXPECT_TRUE(failures.ends_with("Expected error missing from the log: other;"));
}

TEST_F(GameDriverTest, HasItsOwnClockAndRandomness) {
    std::filesystem::path folder;
    std::set<int> draws;
    for (int run = 0; run < 2; ++run) {
        GameDriver game;
        folder = Folders::Data();
        // Both drivers must give the same draw, so the set ends with one value.
        draws.insert(NbRandom::Range(0, 1'000'000));
        const std::int64_t before = Clock::SystemUtcTicks();
        game.Wait(3600);
        // The tolerance of 1e-4 hours is 0.36 seconds.
        EXPECT_NEAR(static_cast<double>(Clock::SystemUtcTicks() - before) / Clock::ticksPerHour, 1, 1e-4);
        EXPECT_THROW(game.WaitUntil([] { return false; }, 1), std::runtime_error);
    }
    EXPECT_EQ(draws.size(), 1u);
    EXPECT_FALSE(std::filesystem::exists(folder));
}

TEST_F(GameDriverTest, TouchesAndReadsLikeAPlayer) {
    GameDriver game;
    SceneObject* canvas = SceneObject::Create("Canvas");
    canvas->AddComponent<Canvas>();
    SceneObject* button = Instantiate(Layout::Template("ui/PrimaryButton"), canvas);
    button->name = "Play";
    button->GetComponentInChildren<Label>()->SetText("Let's <b>go</b>");
    int clicks = 0;
    button->GetComponent<Button>()->onClick.Subscribe(button, std::function([&] { ++clicks; }));
    game.PlayFrames(2);
    // TextOf leaves out the markup tags.
    EXPECT_EQ(game.TextOf("Canvas/Play"), "Let's go");
    game.Tap("Canvas/Play");
    EXPECT_EQ(clicks, 1);

    const auto picture = Folders::Temporary() / "play.png";
    game.SavePicture(picture);
    EXPECT_GT(std::filesystem::file_size(picture), 1000u);

    // A later sibling lies over the button and takes the tap, so Tap throws instead of clicking
    // through.
    SceneObject::Create("Veil", canvas)->AddComponent<Image>();
    game.PlayFrames();
    EXPECT_THROW(game.Tap("Canvas/Play"), std::runtime_error);
    EXPECT_THROW(game.Tap("Canvas/Stop"), std::runtime_error);
    EXPECT_EQ(failures, "");
}

} // namespace
