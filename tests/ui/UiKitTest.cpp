/*
 * Plays the real interface in a 1080 by 1920 window and judges it by what ends up on the screen.
 * For each test the fixture starts a game of its own. A test then finds objects by path or opens a
 * window, acts through taps, keys or direct changes, and lets game time pass so that layouts and
 * animations can settle. Only then does it compare rectangles, active states or texts, so a wait
 * that is left out makes it measure a state in between.
 */
#include "engine/scene/Layout.h"
#include "engine/ui/Image.h"
#include "engine/window/Window.h"
#include "game/ui/badges/NotifiableBase.h"
#include "game/ui/kit/RewardTrack.h"
#include "game/ui/shell/StandardUIController.h"
#include "tests/support/NbPlayTests.h"
#include "tests/support/ScreenCheck.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

class UiKit : public testing::Test {
protected:
    GameDriver game;
    void SetUp() override {
        Window::SetSize({1080, 1920});
        game.StartGame();
        game.Wait(1);
    }
    // The reference dangles once the window is destroyed. A test that closes the window must hold
    // a Ref instead, as BackKeyClosesTopWindow does.
    SceneObject& Open(const char* window) {
        SceneObject& opened = *StandardUIController::Instance()->OpenWindow(window);
        game.Wait(0.5);
        return opened;
    }
    // Looks the object up anew on each call, so the result is a snapshot of this moment. Call it
    // again after anything has moved.
    Rect RectOf(const char* path) const { return RectTransform::Of(game.Find(path)).ScreenRect(); }
};

} // namespace

TEST_F(UiKit, PiecesFitFingersAndTexts) {
    const SceneObject& page = Open("ui/KitPage");
    ScreenCheck check;
    for (const char* tab : {"RowsTab", "TracksTab", "FacesTab", "PiecesTab"}) {
        game.Tap(tab);
        game.Wait(0.5);
        check.CheckScreen(tab, &page);
    }
    // Faults from all four tabs are collected first and reported together, so one bad tab doesn't
    // hide the others.
    for (const std::string& fault : check.faults) ADD_FAILURE() << fault;
}

TEST_F(UiKit, SpotlightOnlyAllowsItsTarget) {
    Open("ui/KitPage");
    game.Tap("Footer/Coach");
    game.Wait(0.5);
    // Tap throws when it can't reach its target, which is how the test notices that the spotlight
    // blocks the rest of the page.
    EXPECT_THROW(game.Tap("RowsTab"), std::exception);
    EXPECT_FALSE(RectOf("Bubble").Overlaps(RectOf("Footer/Coach")));
    EXPECT_LT(glm::distance(RectOf("Hand/Tip").Center(), RectOf("Footer/Coach").Center()), 1);

    // The bubble and the hole must follow their target.
    RectTransform::Of(game.Find("Footer/Coach")).SetAnchoredPosition({200, 1200});
    game.Wait(0.1);
    EXPECT_FALSE(RectOf("Bubble").Overlaps(RectOf("Footer/Coach")));
    EXPECT_LT(glm::distance(RectOf("Dark/Hole").Center(), RectOf("Footer/Coach").Center()), 1);
}

TEST_F(UiKit, TrackFillsAndScrollsToProgress) {
    Open("ui/KitPage");
    game.Tap("TracksTab");
    for (const std::string name : {"OneLane", "TwoLanes"}) {
        SCOPED_TRACE(name);
        auto& track = game.Get<RewardTrack>(name);
        const auto stop = [&](int step) { return RectTransform::Of(*track.Row(step).Find("Stop")).ScreenRect(); };
        // The steps lie 10 points apart and the first one needs 10, so a value sits at value / 10
        // - 1: 35 gives 2.5 and 0 gives -1, one step before the first. 900 is held at the last
        // step, 5.
        for (const auto& [value, place] : {std::pair{0.f, -1.f}, {5, -0.5f}, {10, 0}, {35, 2.5f}, {900, 5}})
            EXPECT_FLOAT_EQ(track.PositionOf(value), place) << value;
        // 45 points lie at 3.5, halfway between steps 3 and 4. The jump to step 0 then moves that
        // place out of the middle, so that the button has something to scroll back to.
        track.SetProgress(45);
        track.JumpTo(0);
        game.Wait(0.5);
        game.Tap(name + (name == "OneLane" ? "/BackUp" : "/BackDown"));
        game.Wait(1);
        const Rect fill = RectOf((name + "/Way/Rail/Fill").c_str());
        // The two tracks fill in opposite directions, so the moving end of the fill is its upper y
        // in one and its lower y in the other.
        const float tip = name == "OneLane" ? fill.max.y : fill.min.y;
        EXPECT_NEAR(tip, (stop(3).Center().y + stop(4).Center().y) / 2, 1);
        EXPECT_NEAR(tip, RectOf(name.c_str()).Center().y, 1);
    }
}

TEST_F(UiKit, BadgeAsksItsSourcesAfterEvents) {
    // Static, because the sources are static too and their lambdas capture nothing, so they can
    // read only variables that last as long.
    static Event<int> onChanged;
    static int gifts = 0, letters = 2, asked = 0;
    static const BadgeSource giftsWait(
        "Post", BadgeKind::Claim, [] { return ++asked, gifts; }, onChanged);
    static const BadgeSource lettersWait(
        "Post", BadgeKind::News, [] { return letters; }, onChanged);
    // Created inactive so that the options are in place before the component first wakes up.
    SceneObject& tab = *InstantiateInactive(Layout::Template("ui/Tab"), &game.Find("Windows"));
    tab.GetComponent<NotifiableBase>()->notifyOptions = {"Post"};
    tab.SetActive(true);
    // Gives the picture and the number of the badge, such as "UI/badge 3", or an empty string
    // while the badge is hidden. The two frames let it react to events first.
    const auto shown = [&] {
        game.PlayFrames(2);
        const SceneObject& badge = *tab.Find("Badge");
        return !badge.IsActive() ? ""
                                 : badge.GetComponent<Image>()->GetPicture().Name() + " " + game.TextOf(badge.Path());
    };
    EXPECT_EQ(shown(), "UI/badge_news 2");
    asked = 0;
    onChanged(0);
    onChanged(0);
    gifts = 3; // a rule may raise its event before it has finished
    // A claim goes before news, and the numbers aren't added up: 3 gifts and 2 letters show 3.
    EXPECT_EQ(shown(), "UI/badge 3");
    game.Wait(1);
    // Two events and a whole second of frames lead to a single question, so the badge neither asks
    // once per event nor once per frame.
    EXPECT_EQ(asked, 1);
    gifts = letters = 0;
    onChanged(0);
    EXPECT_EQ(shown(), "");
}

TEST_F(UiKit, BackKeyClosesTopWindow) {
    StandardUIController::ShowGenericPopup({.title = "txtSettings"});
    game.Wait(0.5);
    // The popup was opened first but stays on top of this window, so the first key press must
    // close the popup. The popup is merely deactivated and can still be found, while the window is
    // destroyed, which empties the Ref.
    const Ref<SceneObject> beneath = &Open("ui/Window");
    game.PressKey(Key::Escape);
    game.Wait(0.5);
    EXPECT_TRUE(beneath);
    EXPECT_FALSE(game.Find("SafeArea/Popups").Find("Popup")->IsActive());
    game.PressKey(Key::Escape);
    game.Wait(0.5);
    EXPECT_FALSE(beneath);
}

TEST_F(UiKit, HomePageRailHasRoomForThree) {
    SceneObject& rail = game.Find("LeftRail");
    while (std::ssize(rail.Children()) < 3) Instantiate(Layout::Template("ui/RailButton"), &rail);
    // A portrait, a very small and a landscape size, all with the same three buttons in the rail.
    for (const glm::ivec2 size : {glm::ivec2(540, 960), {320, 480}, {1280, 720}}) {
        Window::SetSize(size);
        game.Wait(0.5);
        EXPECT_FALSE(RectTransform::Of(*rail.Children()[2]).ScreenRect().Overlaps(RectOf("Road/Ribbon"))) << size.x;
        EXPECT_GE(RectOf("LeftRail/FreeChest").min.y, RectOf("LeftRail/GoalChest").max.y) << size.x;
    }
}

TEST_F(UiKit, HomePageClosesGapsAndStaysOneColumn) {
    // Taken before the chest is hidden, because the next one has to move to exactly this corner.
    const Rect first = RectOf("LeftRail/FreeChest");
    game.Find("LeftRail/FreeChest").SetActive(false);
    game.PlayFrames(2);
    EXPECT_EQ(RectOf("LeftRail/GoalChest").max, first.max);

    Window::SetSize({1600, 900});
    game.Wait(0.5);
    for (const char* part : {"SafeArea/Header", "SafeArea/TabBar", "HomePage"}) {
        // 800 is the middle of a window 1600 wide. The width limit of 600 shows that the parts
        // don't stretch with it.
        EXPECT_NEAR(RectOf(part).Center().x, 800, 1) << part;
        EXPECT_LT(RectOf(part).Size().x, 600) << part;
    }
}
