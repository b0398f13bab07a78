/*
 * Plays touches, drags and keys against small scenes and checks which object hears of them and in
 * what order. Listener and Clicked append words to the shared string told, and Told() hands that
 * log over and empties it, so a check sees just what happened since the previous call. Components
 * have to be registered before Show, because the markup creates them by name. Other tests read
 * positions instead, to see which view a drag has moved.
 */
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiScreen.h"
#include "engine/ui/pointer/PointerHandlers.h"
#include "engine/ui/pointer/PointerRouter.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"
#include "tests/engine/ui/UiTest.h"

using namespace engine;

namespace {

std::string told; // the events since it was last cleared

/// Records the pointer events of its object.
class Listener : public Component, public HoverHandler, public PressHandler {
public:
    void OnPointerEnter(PointerEvent&) override { told += object->name + ":enter "; }
    void OnPointerExit(PointerEvent&) override { told += object->name + ":exit "; }
    void OnPointerDown(PointerEvent&) override { told += object->name + ":down "; }
    void OnPointerUp(PointerEvent&) override { told += object->name + ":up "; }
};
const Registered<Listener> registeredListener;

class Clicked : public Component {
public:
    void Tell(const std::string& word) { told += word + " "; }
    void Describe(Fields& f) override {
        Component::Describe(f);
        // Makes the method callable from markup: on.click="Clicked.Tell(play)" ends up here with
        // the word "play".
        f.Method("Tell", this, &Clicked::Tell);
    }
};
const Registered<Clicked> registeredClicked;

/// Passes a drag that begins sideways to the view around it, as lists inside a pager do.
class PageList : public ScrollView {
public:
    void OnBeginDrag(PointerEvent& event) override {
        // The direction is judged once, when the drag begins, and stays decided until the next
        // one. The search starts at the parent because this object is a ScrollView itself and
        // could otherwise find itself. Without a view around it, outer is null and the list
        // scrolls on its own.
        outer = std::abs(event.delta.x) > std::abs(event.delta.y) ? object->Parent()->GetComponentInParent<ScrollView>()
                                                                  : nullptr;
        outer ? outer->OnBeginDrag(event) : ScrollView::OnBeginDrag(event);
    }
    void OnDrag(PointerEvent& event) override { outer ? outer->OnDrag(event) : ScrollView::OnDrag(event); }
    void OnEndDrag(PointerEvent& event) override { outer ? outer->OnEndDrag(event) : ScrollView::OnEndDrag(event); }

private:
    // The view that takes the current drag, or null while this list handles it. OnBeginDrag sets
    // it anew, so all calls of one gesture reach the same view.
    ScrollView* outer = nullptr;
};
const Registered<PageList> registeredPageList;

struct Pointers : UiTest {
    std::string Told() { return std::exchange(told, {}); }
};

// Label has no handlers, so a press on it goes to Play, the nearest parent that has some. Enter
// events run from the outer object to the inner one and exit events run back. A click comes after
// the up event and before the exits.
TEST_F(Pointers, ButtonAndListenersGetTheirEvents) {
    Show(R"xml(<object name="Window"> <Clicked/> <Listener/>
              <object name="Play" size="300,100"> <Image/> <Button on.click="Clicked.Tell(play)"/> <Listener/>
                <object name="Label"> <Image/> </object> </object> </object>)xml");
    // Drops whatever was logged while the scene was built.
    Told();
    game.Press(CenterOf("Label"), 1);
    EXPECT_EQ(Told(), "Window:enter Play:enter Play:down ");
    game.Release(CenterOf("Label"), 1);
    EXPECT_EQ(Told(), "Play:up play Play:exit Window:exit ");

    game.Press(CenterOf("Label"), 1);
    // The finger leaves the button before it is lifted, so the exits precede the up event and no
    // "play" follows.
    game.Release({5, 5}, 1); // released outside the button
    EXPECT_EQ(Told(), "Window:enter Play:enter Play:down Play:exit Window:exit Play:up ");

    // The first pass disables the button itself. The second enables it again but disables the
    // group around it. Either way the listeners still hear the touch and just the click is
    // missing.
    for (const bool byGroup : {false, true}) {
        if (byGroup) At("Window").AddComponent<CanvasGroup>()->interactable = false;
        Get<Button>("Play").SetInteractable(byGroup);
        game.Press(CenterOf("Play"), 1);
        game.Release(CenterOf("Play"), 1);
        EXPECT_EQ(Told(), "Window:enter Play:enter Play:down Play:up Play:exit Window:exit ");
    }
}

TEST_F(Pointers, ButtonLooksDisabledWithItsGroup) {
    Show(R"(<object name="Window"> <CanvasGroup interactable="false"/> <object name="Hint"/>
              <object name="Play"> <Image color="#ffffff"/> <Button disabledColor="#808080"/> </object> </object>)");
    // A reference, so the checks below read the current colour. The disabled grey #808080 is about
    // 0.5 and the normal white is 1, hence the limit of 0.6 between them.
    const Color& color = Get<Image>("Play").color;
    EXPECT_LT(color.r, 0.6f);
    for (const bool alive : {true, false}) {
        Get<CanvasGroup>("Window").interactable = alive;
        At("Hint").SetActive(!alive); // another change in the same frame, as in a real window
        game.PlayFrames();
        EXPECT_EQ(color.r > 0.6f, alive);
    }
}

// Masked spans -200 to 700 but its mask ends at 500, so a touch at 100,600 falls through to Low.
// Ghost lets touches pass because of its group. The hole covers 700 to 800 by 200 to 300, so
// 750,250 passes the cutout and 950,450 doesn't. Tip wins over Last, which comes later in the
// scene, through its canvas order.
TEST_F(Pointers, TouchReachesOnlyTopObject) {
    Show(R"(<object name="Low"> <Image/> </object>
            <object name="Mask" anchor="bottom-left" size="500,500"> <RectMask/> <object name="Masked" size="900"> <Image/> </object> </object>
            <object name="Group" anchor="top" size="fill,200"> <CanvasGroup blocksPointer="false"/> <object name="Ghost"> <Image/> </object> </object>
            <object name="Cutout" anchor="bottom-right" size="500,500"> <Cutout hole="#Hole"/> <object name="Hole" size="100"/> </object>
            <object name="Above" anchor="left" size="100"> <Canvas order="5"/> <object name="Tip"> <Image/> </object> </object>
            <object name="Last" anchor="left" size="100"> <Image/> </object>)");
    const std::tuple<glm::vec2, const char*> cases[] = {{{100, 100}, "Masked"}, {{100, 600}, "Low"},
                                                        {{500, 1900}, "Low"},   {{950, 450}, "Cutout"},
                                                        {{750, 250}, "Low"},    {{50, 1000}, "Tip"}};
    for (const auto& [place, name] : cases) {
        const SceneObject* found = UiScreen::ObjectAt(place);
        EXPECT_EQ(found != nullptr ? found->name : "nothing", name) << place.x << "," << place.y;
    }
    game.Press({50, 1000}, 1);
    EXPECT_TRUE(PointerRouter::IsOverUi(1));
    game.Release({50, 1000}, 1);
    // Group has no canvas of its own, so this finds the one around it and hides all that it holds.
    // The same press then meets no UI.
    Get<CanvasGroup>("Group").Owner().GetComponentInParent<Canvas>()->Owner().SetActive(false);
    game.Press({50, 1000}, 1);
    EXPECT_FALSE(PointerRouter::IsOverUi(1));
}

TEST_F(Pointers, DragScrollsListOrPager) {
    Show(
        R"xml(<object name="Pager"> <Clicked/> <ScrollView content="#Pages" horizontal="true" vertical="false" inertia="false"/>
              <object name="Pages" anchor="left" size="3000,fill">
                <object name="List" anchor="left" size="1000,fill"> <PageList content="#Rows" inertia="false"/>
                  <object name="Rows" anchor="top" size="fill,5000">
                    <object name="Row" anchor="top" size="fill,1500"> <Image/> <Button on.click="Clicked.Tell(row)"/> </object>
            </object> </object> </object> </object>)xml");
    const auto place = [&](const char* name) { return Get<RectTransform>(name).AnchoredPosition(); };
    const glm::vec2 pages = place("Pages"), rows = place("Rows");
    // Straight along y, so the list keeps the drag. Rows rises by 400 while the finger's y falls
    // by 400: the two are counted in opposite directions.
    game.Drag({500, 1000}, {500, 600});
    EXPECT_EQ(place("Rows") - rows, glm::vec2(0, 400));
    EXPECT_EQ(place("Pages"), pages);
    // Moves 500 sideways and 100 along y, so the pager takes it all and the rows don't move by the
    // 100.
    game.Drag({800, 1000}, {300, 900});
    EXPECT_EQ(place("Rows") - rows, glm::vec2(0, 400));
    EXPECT_EQ(place("Pages") - pages, glm::vec2(-500, 0));
    EXPECT_EQ(Told(), "") << "a drag isn't a click";
    // List now spans -500 to 500, so x = 300 still hits the row.
    game.Drag({300, 1000}, {303, 1002}); // so short that it counts as a tap
    EXPECT_EQ(Told(), "row ");
}

TEST_F(Pointers, OpenedWindowIgnoresItsOpeningClick) {
    class Opened : public Component {
    public:
        void OnUpdate() override {
            // Reacts to a release anywhere and to the back key, as a window does that closes on a
            // tap. The component isn't removed, so each release or back press that it notices adds
            // a word.
            if (Input::WasPointerReleased() || Input::ConsumeBackPress()) told += "closed ";
        }
    };
    class Opener : public Component {
    public:
        void Open() { object->AddComponent<Opened>(); }
        void Describe(Fields& f) override { f.Method("Open", this, &Opener::Open); }
    };
    static const Registered<Opener> registeredOpener;
    Show(R"(<object name="Key"> <Opener/> <Image/> <Button on.click="Opener.Open"/> </object>)");
    // The click adds Opened during the release of this tap. That same release must not count as
    // one that closes it, neither at once nor in the frames after.
    game.Tap(CenterOf("Key"));
    game.PlayFrames(2);
    EXPECT_EQ(Told(), "");
    Get<Opener>("Key").Open(); // now two components are open, and the back key should close only one
    // Both components ask in the same frame. The first call of ConsumeBackPress takes the key
    // press, so the second gets nothing and one word is logged.
    game.PressKey(Key::Escape);
    EXPECT_EQ(Told(), "closed ");
}

// The list covers 200 to 800 by 500 to 1500 on the screen. At the top, the 3000 high rows reach
// from 1500 down to -1500, and 2000 of them can be scrolled.
TEST_F(Pointers, ListCoastsAndSpringsBack) {
    Show(R"(<object name="List" size="600,1000"> <Image/> <RectMask/> <ScrollView content="#Rows"/>
              <object name="Rows" anchor="top" size="fill,3000"/> </object>)");
    auto& list = Get<ScrollView>("List");
    EXPECT_FLOAT_EQ(list.NormalizedPosition().y, 1);
    // 200 units in 0.1 seconds, fast enough that the list keeps moving after the release.
    game.Drag({500, 1200}, {500, 1000}, 0.1);
    const float atRelease = Get<RectTransform>("Rows").AnchoredPosition().y;
    EXPECT_GT(list.Velocity().y, 500);
    game.Wait(4);
    EXPECT_GT(Get<RectTransform>("Rows").AnchoredPosition().y, atRelease + 100);
    EXPECT_EQ(list.Velocity(), glm::vec2(0));

    list.SetNormalizedPosition(1, 1);
    game.Press({500, 1000});
    game.Move({500, 1400});
    EXPECT_EQ(Place("Rows").substr(0, 4), "200,");
    // The distance from the top edge of the list, 1500, to that of the rows. The finger pulls by
    // 400 beyond the end, and the rows may follow by less than 300.
    const float pulled = Get<RectTransform>("Rows").ScreenRect().max.y - 1500;
    EXPECT_LT(pulled, -50);
    EXPECT_GT(pulled, -300) << "the list should follow the finger less and less";
    game.Release({500, 1400});
    game.Wait(1);
    EXPECT_EQ(Place("Rows"), "200,-1500 600x3000");
    // A quarter of the way up from the end: the lower edge of the rows lies at 500 - 0.25 * 2000 =
    // 0.
    list.SetNormalizedPosition(1, 0.25f);
    EXPECT_EQ(Place("Rows"), "200,0 600x3000");
}

} // namespace
