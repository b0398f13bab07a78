/*
 * Changes a scene while it is shown and checks that places, hits and pixels follow. The changes
 * come from animation clips, canvas settings, copying, dragging, a counting tween and newly placed
 * pictures. Clips are added as text assets before Show, since the Animator looks up its states by
 * name. NameAt reports what a touch would hit, which also tells whether an object is visible
 * there.
 */
#include "engine/animation/Animator.h"
#include "engine/drawing/Frame.h"
#include "engine/drawing/Sheets.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiScreen.h"
#include "engine/ui/widgets/Button.h"
#include "tests/engine/ui/UiTest.h"

using namespace engine;

namespace {

struct UiChanges : UiTest {
    static std::string NameAt(glm::vec2 place) {
        const SceneObject* found = UiScreen::ObjectAt(place);
        return found != nullptr ? found->name : "nothing";
    }
};

struct Carried : Component, DragHandler, DropHandler {
    std::string heard;
    // Reads the mark that OnDrop leaves in the same event, so the drop has to be delivered before
    // the end of the drag.
    void OnEndDrag(PointerEvent& event) override { heard += event.used ? "taken " : "back "; }
    // An object dropped onto itself doesn't count as taken.
    void OnDrop(PointerEvent& event) override { event.used = event.dragged != object; }
};

} // namespace

TEST_F(UiChanges, ClipsMoveRectanglesAndWriteFields) {
    TextAssets::Add({{"animations/Slide.xml", R"(<animator><state name="Go" length="100">
        <move path="Box/A" keys="0 0 0 0, 0.1 30 0 0"/> <anchoredPosition path="Box/B" keys="0 0 0, 0.1 10 20"/>
        <sizeDelta path="Box/B" keys="0 100 100, 0.1 200 100"/> <Image.enabled path="Box/B" keys="0 1, 0.1 0"/>
        </state></animator>)"}});
    Show(R"(<Animator states="Slide"/> <object name="Box" anchor="bottom-left" size="500">
            <object name="A" anchor="bottom-right" size="100"/>
            <object name="B" anchor="bottom-left" pivot="bottom-left" size="100"> <Image/> </object> </object>)");
    // The keys end at 0.1 seconds, so this is well past them, and the last values must hold. A
    // started at 400 and was moved by 30.
    game.Wait(0.2);
    EXPECT_EQ(Place("A"), "430,0 100x100");
    EXPECT_EQ(Place("B"), "10,20 200x100");
    // The clip has switched off the image of B, which covers this place. Box and A have none
    // there.
    EXPECT_EQ(NameAt({50, 50}), "nothing");
    // The box grows around its centre at 250, so its right edge goes from 500 to 600. A keeps its
    // distance from that edge: 600 - 100 + 30 = 530.
    Get<RectTransform>("Box").SetSize({700, 500});
    game.PlayFrames();
    EXPECT_EQ(Place("A"), "530,0 100x100");
}

// The clip changes just value, isOn and ratio, and the objects that depend on them must follow:
// the filling gets half of 400, the tick appears, and a photo 100 wide at a ratio of 2 becomes 50
// high.
TEST_F(UiChanges, WidgetsFollowClips) {
    TextAssets::Add({{"animations/Fill.xml", R"(<animator><state name="Go" length="100">
        <Slider.value path="Bar" keys="0 0, 0.1 0.5"/> <Toggle.isOn path="Box" keys="0 0, 0.1 1"/>
        <AspectFitter.ratio path="Photo" keys="0 1, 0.1 2"/> </state></animator>)"}});
    Show(R"(<Animator states="Fill"/>
            <object name="Bar" size="400,20"> <Slider fill="#Filling"/> <object name="Filling" size="fill"/> </object>
            <object name="Box" size="50"> <Toggle shownWhenOn="#Tick"/> <object name="Tick"/> </object>
            <object name="Photo" size="100"> <AspectFitter/> </object>)");
    game.Wait(0.2);
    EXPECT_EQ(Get<RectTransform>("Filling").Width(), 200);
    EXPECT_TRUE(At("Tick").IsActive());
    EXPECT_EQ(Get<RectTransform>("Photo").Height(), 50);
}

TEST_F(UiChanges, CanvasCanBeHiddenOrderedAndMasked) {
    Show(R"(<object name="Mask" anchor="bottom-left" size="500"> <RectMask/> <Image/>
              <object name="Inner" size="900"> <Canvas order="5"/> <Image/> </object> </object>
            <object name="Last"> <Image/> </object>)");
    EXPECT_EQ(NameAt({100, 100}), "Inner");
    // Inner would reach to 700, but the mask at 500 cuts it off, although its canvas has an order
    // of its own.
    EXPECT_EQ(NameAt({600, 100}), "Last");
    // Without its own order the canvas takes its turn in the scene again, where Last comes later
    // and covers it.
    Get<Canvas>("Inner").ownOrder = false;
    EXPECT_EQ(NameAt({100, 100}), "Last");
    At("Last").SetActive(false);
    EXPECT_EQ(NameAt({100, 100}), "Inner");
    Get<Canvas>("Inner").SetEnabled(false);
    EXPECT_EQ(NameAt({100, 100}), "Mask");
    Get<Canvas>("Inner").SetEnabled(true);
    Get<Canvas>("Inner").ownOrder = true;
    // A negative order puts Inner behind the rest of the screen, even behind the mask that
    // contains it.
    Get<Canvas>("Inner").order = -1;
    EXPECT_EQ(NameAt({100, 100}), "Mask");
    // Switching off the outer canvas hides the nested one too.
    screen->GetComponent<Canvas>()->SetEnabled(false);
    EXPECT_EQ(NameAt({100, 100}), "nothing");
}

// The button is copied while it is held, shrunk to half and coloured red. The copy must have its
// full size, its normal colour and its content in the middle, as no finger holds it.
TEST_F(UiChanges, CopyOfHeldButtonIsAtRest) {
    Show(R"(<object name="Key" size="200"> <Image/> <Button content="#Word" pressedScale="0.5" pressedColor="#f00"/>
            <object name="Word" size="fill"/> </object>)");
    game.Press(CenterOf("Key"));
    game.Wait(0.2);
    SceneObject* copy = InstantiateInactive(At("Key"), screen);
    copy->transform.SetPosition({300, 400, 0});
    copy->SetActive(true);
    game.PlayFrames();
    EXPECT_EQ(Place("Key(Clone)"), "200,300 200x200");
    EXPECT_EQ(copy->GetComponent<Image>()->color, Color{});
    EXPECT_EQ(RectTransform::Of(*copy->Find("Word")).AnchoredPosition(), glm::vec2(0));
    game.Release(CenterOf("Key"));
}

TEST_F(UiChanges, DropReachesDraggedObject) {
    Show(R"(<object name="Card" anchor="left" size="200"> <Image/> </object>
            <object name="Slot" anchor="right" size="200"> <Image/> </object>)");
    const Carried& card = *At("Card").AddComponent<Carried>();
    At("Slot").AddComponent<Carried>();
    game.Drag(CenterOf("Card"), CenterOf("Slot"));
    // Nothing lies at this place, so no drop marks the event and the card hears "back".
    game.Drag(CenterOf("Card"), {500, 100});
    EXPECT_EQ(card.heard, "taken back ");

    Input::SetMultiTouch(false);
    game.Press({500, 100}, 1);
    // With multi-touch off, a second finger that lands while the first is down is ignored, and it
    // stays ignored after the first is lifted. The card hears nothing new.
    game.Press(CenterOf("Card"), 2);
    game.Release({500, 100}, 1);
    game.Move(CenterOf("Slot"), 2);
    game.Release(CenterOf("Slot"), 2);
    EXPECT_EQ(card.heard, "taken back ");
    // The setting is shared by the whole program, so it is put back for the tests that follow.
    Input::SetMultiTouch(true);
}

TEST_F(UiChanges, NumberCountsExactlyToItsEnd) {
    std::vector<double> shown;
    // The end value needs a double: the nearest float is 123456792.
    Tween::Start(nullptr, Count(0, 123'456'789, 0.1f, [&](double value) { shown.push_back(value); }));
    game.Wait(0.3);
    EXPECT_GT(shown.size(), 4u);
    EXPECT_TRUE(std::ranges::is_sorted(shown));
    EXPECT_EQ(shown.back(), 123'456'789);
}

// Pictures, plain areas and text alternate in twenty rows, so a single draw call is possible just
// when all of them come from one sheet.
TEST_F(UiChanges, MixedGraphicsNeedOneDrawCall) {
    Window::SetSize({200, 400});
    std::string rows;
    for (int i = 0; i < 20; ++i)
        rows += fmt::format(R"(<object name="Row" at="0,{}" size="400,90"> <Image picture="Icons/coin"/>
            <object name="Bar" size="50%"> <Image color="#fff"/> </object>
            <object name="Number"> <Label text="&lt;s>{}&lt;/s> &lt;style=Green>up" fontSize="60"/> </object> </object>)",
                            i * 95 - 900, i * 37);
    Show(rows);
    game.PlayFrames();
    // Draws once and drops the result, so that the picture kept below and the number of draw calls
    // come from a second drawing.
    Window::ReadPixels();
    const Bitmap before = Window::ReadPixels();
    EXPECT_EQ(Painter::DrawCalls(), 1);
    // Finds the first of the twenty labels, with the number 0. Its tags are written as &lt;
    // because the scene itself is XML.
    EXPECT_EQ(Get<Label>("Number").VisibleText(), "0 up");

    Sheets::PlaceShared(Bitmap({2048, 2000}));
    Sheets::PlaceShared(Bitmap({100, 100})); // starts a sheet that has room left
    Window::ReadPixels();
    EXPECT_EQ(Painter::DrawCalls(), 1) << "the pictures should move to the sheet of the glyphs";

    Painter::AddLayer(200, [] { Sheets::PlaceShared(Bitmap({2048, 2000})); }); // in each frame, after the UI
    // The layer places its bitmap after the UI of a frame is drawn, so it takes a second frame to
    // see whether the UI still finds its pictures.
    for (int frame = 0; frame < 2; ++frame) {
        const Bitmap after = Window::ReadPixels();
        for (int y = 0; y < 400; ++y) ASSERT_TRUE(std::equal(after.Row(y), after.Row(y) + 200, before.Row(y))) << y;
    }
}
