/*
 * Plays the testers' panel through its real input: keys, taps, typing and drags. Apart from the
 * first test, each builds a TestersGame, which installs the panel, and then checks the game's own
 * state rather than only what the panel shows. Rows are reached by searching first, since a row
 * must be listed before it can be tapped.
 */
#include "engine/ui/widgets/TextInput.h"
#include "engine/window/Window.h"
#include "game/core/NbGameManager.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/framework/NbModal.h"
#include "game/ui/shell/StandardUIController.h"
#include "tests/testers/TestersGame.h"

#include <gtest/gtest.h>

namespace {

bool IsPanelOpen() { return TestersPanel::Instance()->IsOpen(); }

TEST(TestersPanel, NeedsItsFlag) {
    // A plain GameDriver doesn't call TestersPanel::Install, so F12 opens nothing and the option
    // that is set still reads false.
    GameDriver game;
    game.StartGame();
    game.PressKey(engine::Key::F12);
    SROptions::Set("ShowPerformanceOverlay", true);
    game.Wait(1);
    EXPECT_FALSE(TestersPanel::Available());
    EXPECT_FALSE(TestersGame::ShowsText("FPS"));
    EXPECT_FALSE(SROptions::Get<bool>("ShowPerformanceOverlay"));
    EXPECT_EQ(engine::SceneManager::FindObject("Testers"), nullptr);
}

TEST(TestersPanel, OpensAboveWindowsAndClosesAlone) {
    TestersGame game;
    // The popup comes first, so the panel has to open above it, and Escape has to close the panel
    // without closing the popup beneath.
    StandardUIController::ShowGenericPopup({.title = "txtQuitting", .okText = "txtYes", .cancelText = "txtNo"});
    game.Wait(0.5);
    game.Tap("Testers/Corner");
    ASSERT_TRUE(IsPanelOpen());
    EXPECT_TRUE(game.ShowsText("Gems"));
    EXPECT_FALSE(game.ShowsText("PlayerElo")) << "only the open category has rows";

    game.PressKey(engine::Key::Escape);
    game.Wait(0.5);
    EXPECT_FALSE(IsPanelOpen());
    EXPECT_TRUE(NbModal::ModalOpen());

    // The key must still work after a change of scene.
    game.LoadScene("StandardMenu");
    game.PressKey(engine::Key::F12);
    EXPECT_TRUE(IsPanelOpen());
}

TEST(TestersPanel, EveryKindOfRowSetsItsOption) {
    TestersGame game;
    game.PressKey(engine::Key::F12);
    const int gems = UserData::Instance()->PremiumCurrency();
    game.Tap("Gems/More");
    EXPECT_EQ(UserData::Instance()->PremiumCurrency(), gems + 30);

    game.Tap("Coins/Field");
    // End puts the caret behind the text that is there, so the typed digits are appended: 100
    // becomes 10077.
    game.PressKey(engine::Key::End);
    game.Type("77");
    game.Wait(1); // a refresh keeps what is being typed
    game.PressKey(engine::Key::Enter);
    EXPECT_EQ(UserData::Instance()->FreemiumCurrency(), 10077);
    // After Enter the field is no longer being edited, so a change made elsewhere must appear in
    // it at the next refresh.
    UserData::Instance()->SetFreemiumCurrency(5);
    game.Wait(0.6);
    EXPECT_EQ(game.Get<engine::TextInput>("Coins/Field").Text(), "5");
    if (const char* folder = std::getenv("KORVANE_PICTURES")) game.SavePicture(std::string(folder) + "/panel.png");

    // The search ignores case: "showads" finds ShowAds.
    game.Search("showads");
    game.Tap("ShowAds/Switch");
    EXPECT_FALSE(NbGameManager::showAds);

    game.Search("theme");
    game.Tap("CurrentGameTheme/Less");
    game.Tap("ApplyGameTheme");
    EXPECT_EQ(NbGameManager::settings.gameThemeIndex, 1);

    // A search may hold several words, and AdvanceDays is found although its own name contains
    // just the second one.
    game.Search("overrides adv");
    game.Tap("AdvanceDays/More");
    game.PlayFrames();
    EXPECT_EQ(game.TextOf("Corner/Days"), "+1d");
    game.Search("currentdate");
    EXPECT_TRUE(game.ShowsText("11/30/2025"));

    game.Search("PixelPerInch");
    // The drag goes far beyond the left end, so the slider stops at its minimum. The window
    // shrinks to a tenth, from 1080 to 108, while its full size stays.
    game.Drag("PixelPerInch/Slider", {-2000, 0});
    game.PlayFrames(2);
    EXPECT_EQ(engine::Window::Size(), glm::ivec2(108, 192));
    EXPECT_EQ(engine::Window::FullSize(), glm::ivec2(1080, 1920));
}

TEST(TestersPanel, AsksBeforeRiskyActions) {
    int pressed = 0;
    const testers::Action risky{"Test",
                                "Risky",
                                [&] { throw std::runtime_error(std::to_string(++pressed) + " went wrong"); },
                                {.asks = "Sure?"}};
    TestersGame game;
    game.Search("risky");
    game.Tap("Content/Risky");
    // Escape answers the question with no and leaves the panel open, or the next tap would find no
    // row.
    game.PressKey(engine::Key::Escape);
    game.Tap("Content/Risky");
    game.Tap("Question/Box/Cancel");
    EXPECT_EQ(pressed, 0);

    game.ExpectError("1 went wrong");
    game.Tap("Content/Risky");
    game.Tap("Question/Box/Confirm");
    EXPECT_TRUE(IsPanelOpen());
}

TEST(TestersPanel, ButtonVisitsAllCorners) {
    TestersGame game;
    // The distance is taken as an absolute value, so one expectation fits all corners. At (1080,
    // 1920) the button is at (1044, 1884).
    for (const glm::vec2 corner : {glm::vec2(1080, 0), {1080, 1920}, {0, 1920}, {0, 0}}) {
        SROptions::Press("MoveSRDebugger");
        game.PlayFrames();
        EXPECT_EQ(glm::abs(game.PositionOf("Testers/Corner") - corner), glm::vec2(36));
    }
}

} // namespace
