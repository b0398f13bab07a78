/*
 * Checks how rectangles get their place from markup attributes, from the screen size, from their
 * parent and from their transform. Place gives a rectangle on the screen as "x,y widthxheight",
 * with y counted upwards from the bottom. ResizeCounter counts the calls of OnRectChanged, so
 * tests can tell a new size from a mere move. Counts are compared with a value taken after Show,
 * since building the scene may already have raised them.
 */
#include "engine/ui/Canvas.h"
#include "tests/engine/ui/UiTest.h"

using namespace engine;

namespace {

class ResizeCounter : public Component {
public:
    int count = 0;
    void OnRectChanged() override { ++count; }
};
const Registered<ResizeCounter> registeredResizeCounter;

struct Rectangles : UiTest {};

// Margins go left, top, right, bottom: "10,20,30,40" leaves 1000 - 40 = 960 by 2000 - 60 = 1940,
// starting at 10,40. An anchor also picks the point of the rectangle that is put there, so
// "0.25,1" with a width of 100 begins at 250 - 25 = 225. The pivot attribute doesn't move the
// rectangle.
TEST_F(Rectangles, FollowTheirAttributes) {
    // Stored before Show, so that layout="Key" can take its attributes from here. Attributes of
    // the object itself replace those of the layout one by one.
    Write("Key", R"(<object size="200,100" anchor="bottom-right" at="-10,10"/>)");
    struct Case {
        const char* attributes;
        const char* place; // on a screen of 1000 x 2000
    };
    const Case cases[] = {
        {R"()", "0,0 1000x2000"},
        {R"(size="400,120")", "300,940 400x120"},
        {R"(at="0,40" size="400,120" anchor="bottom")", "300,40 400x120"},
        {R"(anchor="top-left" size="100" at="30,-20")", "30,1880 100x100"},
        {R"(anchor="top" size="fill,168")", "0,1832 1000x168"},
        {R"(anchor="top" size="fill,168" margins="32,0")", "32,1832 936x168"},
        {R"(margins="10,20,30,40")", "10,40 960x1940"},
        {R"(anchor="stretch" margins="50")", "50,50 900x1900"},
        {R"(anchor="left" size="50%,25%")", "0,750 500x500"},
        {R"(anchor="0.25,1" size="100,50")", "225,1950 100x50"},
        {R"(anchor="right" size="100,50" pivot="left")", "900,975 100x50"},
        {R"(layout="Key")", "790,10 200x100"},
        {R"(layout="Key" anchor="top-left" at="10,-10")", "10,1890 200x100"},
        {R"(layout="Key" size="fill,100")", "0,10 1000x100"},
    };
    std::string all;
    for (std::size_t i = 0; i < std::size(cases); ++i)
        all += fmt::format(R"(<object name="Case{}" {}/>)", i, cases[i].attributes);
    Show(all);
    for (std::size_t i = 0; i < std::size(cases); ++i)
        EXPECT_EQ(Place(fmt::format("Case{}", i)), cases[i].place) << cases[i].attributes;
}

// The scale is the smaller of width / 1000 and height / 2000. A screen of 1600 x 1000 gives
// min(1.6, 0.5) = 0.5, so the key is 50 wide and starts at (1600 - 50) / 2 = 775.
TEST_F(Rectangles, CanvasScalesToEveryScreen) {
    Show(R"(<object name="Key" anchor="bottom" size="100,50"/>)");
    const std::pair<glm::ivec2, const char*> screens[] = {
        {{1000, 2500}, "450,0 100x50"}, {{500, 1000}, "225,0 50x25"}, {{1600, 1000}, "775,0 50x25"}};
    for (const auto& [size, place] : screens) {
        Window::SetSize(size);
        game.PlayFrames(2);
        EXPECT_EQ(Place("Key"), place) << size.x;
    }
}

TEST_F(Rectangles, FollowParentAndReportNewSizes) {
    Show(R"(<object name="Panel" size="400,400"> <object name="Inner" margins="10"> <ResizeCounter/> </object>
              <object name="Corner" anchor="top-right" size="20"> <ResizeCounter/> </object> </object>)");
    auto& panel = Get<RectTransform>("Panel");
    const int before = Get<ResizeCounter>("Inner").count, cornerBefore = Get<ResizeCounter>("Corner").count;
    // The panel grows around its centre and now begins at 200,800. Inner changes its size and is
    // told once. Corner just moves along with the edge, so its count stays.
    panel.SetSize({600, 400});
    EXPECT_EQ(Place("Inner"), "210,810 580x380");
    EXPECT_EQ(Place("Corner"), "780,1180 20x20");
    panel.SetAnchoredPosition({100, 0});
    EXPECT_EQ(Get<ResizeCounter>("Inner").count, before + 1);
    EXPECT_EQ(Get<ResizeCounter>("Corner").count, cornerBefore);
}

TEST_F(Rectangles, ResizeHandlersMayAddObjects) {
    class Filler : public Component {
    public:
        // Adds to its object's components and to its parent's children while both may still be
        // being walked through for the same resize. Last, which comes after Page, must still be
        // told exactly once.
        void OnRectChanged() override {
            for (int i = 0; i < 20; ++i) object->AddComponent<ResizeCounter>();
            for (int i = 0; i < 20; ++i) SceneObject::Create("Sibling", object->Parent());
        }
    };
    static const Registered<Filler> registeredFiller;
    Show(
        R"(<object name="Panel" size="400"> <object name="Page" margins="0"> <Filler/> </object> <object name="Last" margins="0"> <ResizeCounter/> </object> </object>)");
    const int before = Get<ResizeCounter>("Last").count;
    Get<RectTransform>("Panel").SetSize({600, 400});
    EXPECT_EQ(Get<ResizeCounter>("Last").count, before + 1);
    EXPECT_EQ(At("Page").GetComponents<ResizeCounter>().back()->count, 1);
}

TEST_F(Rectangles, FollowTheirTransform) {
    Show(R"(<object name="Left" anchor="left" size="200"/> <object name="Right" anchor="right" size="400"/>
            <object name="Coin" anchor="bottom-left" size="50" at="5,5"/>)");
    auto& coin = Get<RectTransform>("Coin");
    // The position is that of the pivot, here the centre of the coin. Its anchor is the screen's
    // corner at 0,0, so the anchored position is the same.
    coin.Transform().SetPosition({500, 700, 0});
    EXPECT_EQ(coin.AnchoredPosition(), glm::vec2(500, 700));

    // Keeps the place on the screen: the centre stays at 500,700. Right begins at 600,800, so the
    // anchored position becomes -100,-100.
    coin.Owner().SetParent(&At("Right"));
    EXPECT_EQ(Place("Coin"), "475,675 50x50");
    coin.Owner().SetParent(&At("Left"), false);
    EXPECT_EQ(coin.AnchoredPosition(), glm::vec2(-100, -100)); // keeps the position that it had in Right
    SceneObject* copy = Instantiate(coin.Owner(), &At("Left"));
    EXPECT_EQ(copy->GetComponent<RectTransform>()->ScreenRect(), coin.ScreenRect());
}

} // namespace
