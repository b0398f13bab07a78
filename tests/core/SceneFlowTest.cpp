/*
 * Changes scenes in a game whose builder leaves them nearly empty, and checks what has to survive
 * the change or end with it: the fade, the parameters, the session flags and the game speed. In
 * the fixture, "Lost" is the one scene that gets an object, which returns to the menu, and
 * "Nowhere" is the one that doesn't exist.
 */
#include "engine/ui/Image.h"
#include "engine/ui/ScreenFade.h"
#include "game/core/Session.h"
#include "game/core/scenes/ReturnToStandardMenu.h"
#include "game/core/scenes/Scenes.h"
#include "game/core/scenes/TimescaleManager.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct SceneFlow : testing::Test {
    GameDriver game;
    void SetUp() override {
        SceneManager::SetBuilder(
            [](const std::string& name) {
                if (name == "Lost") SceneObject::Create("Back")->AddComponent<ReturnToStandardMenu>();
            },
            [](const std::string& name) { return name != "Nowhere"; });
    }
};

TEST_F(SceneFlow, FadeCoversSceneChange) {
    Scenes::Load("Shop", "offer", "gold");
    // A Ref becomes empty when its object is destroyed, which is how the end of the fade is
    // noticed below.
    const Ref<SceneObject> cover = &game.Find("ScreenFade");
    const auto opacity = [&] { return cover->GetComponent<Image>()->color.a; };
    game.Wait(0.5);
    EXPECT_GT(opacity(), 0.5f);
    EXPECT_NE(SceneManager::ActiveName(), "Shop");
    game.WaitUntil([] { return SceneManager::ActiveName() == "Shop"; }, 0.5);
    EXPECT_EQ(opacity(), 1);
    EXPECT_EQ(Scenes::getParam("offer"), "gold");
    game.WaitUntil([&] { return !cover; }, 1);
    EXPECT_THROW(ScreenFade::To("Nowhere"), std::invalid_argument);
}

TEST_F(SceneFlow, LaterFadeReplacesFirst) {
    ScreenFade::To("Shop");
    game.Wait(0.5);
    // Interrupts the fade to Shop, which mustn't bring up Shop afterwards.
    game.LoadScene("Lost"); // this scene returns to the menu
    game.WaitUntil([] { return !ScreenFade::IsRunning(); });
    EXPECT_EQ(SceneManager::ActiveName(), "StandardMenu");
}

TEST_F(SceneFlow, ParametersWaitForNextScene) {
    EXPECT_EQ(Scenes::getParam("a"), "");
    Scenes::setParam("a", "1");
    EXPECT_THROW(Scenes::setParam("a", "2"), std::invalid_argument);
    EXPECT_EQ(Scenes::getParam("a"), "1");
    // Without pairs of its own, Load clears what setParam has stored.
    Scenes::Load("Shop");
    EXPECT_FALSE(Scenes::getSceneParameters());
}

TEST_F(SceneFlow, NewSessionEndsWithFirstMatch) {
    Session::Begin();
    for (const bool isAnotherPlayer : {false, true}) {
        if (isAnotherPlayer) {
            Session::OfferedNewSale = Session::SurfacedPointEvent = Session::SurfacedCustomPopup = true;
            Session::ForceNewSession();
            EXPECT_FALSE(Session::OfferedNewSale || Session::SurfacedPointEvent || Session::SurfacedCustomPopup);
        }
        game.LoadScene("StandardMenu");
        EXPECT_TRUE(Session::IsNewSession);
        game.LoadScene("Main");
        EXPECT_FALSE(Session::IsNewSession);
    }
}

TEST_F(SceneFlow, TemporarySpeedLastsRealTime) {
    TimescaleManager& manager = *SceneObject::Create("Time")->AddComponent<TimescaleManager>();
    game.PlayFrames();
    manager.SetTemporaryTimescale(20, 3);
    // The later speed wins but the longer time stays: 2 holds for the first call's 3 seconds,
    // which the doubled speed doesn't shorten to 1.5.
    manager.SetTemporaryTimescale(2, 1);
    game.Wait(2.8);
    EXPECT_EQ(Time::Scale(), 2);
    game.Wait(0.4);
    EXPECT_EQ(Time::Scale(), 1);

    Time::SetScale(0); // as when the game is paused
    game.PlayFrames(2);
    EXPECT_EQ(Time::Scale(), 0);
    // Otherwise the manager would go with the old scene and couldn't reset the speed after the
    // change.
    SceneManager::Keep(*manager.object);
    game.LoadScene("StandardMenu");
    EXPECT_EQ(Time::Scale(), 1);
}

} // namespace
