/*
 * Checks where row, column and grid layouts put their children, how a group with a fitted height
 * follows its content, and which changes cause a new arrangement. Scenes are written as markup,
 * built by Show and read back by object name. Changes made after Show count once game.PlayFrames
 * has run, or at once after LayoutQueue::ArrangeNow, so sizes are read after one of the two.
 */
#include "engine/ui/Label.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LayoutQueue.h"
#include "engine/ui/layout/LineLayout.h"
#include "tests/engine/ui/UiTest.h"

using namespace engine;

namespace {

struct LayoutGroups : UiTest {};

// In the first row, 600 loses 20 of padding, 40 of spacing and the fixed widths 100 and 60, which
// leaves 380 for the filling child. In the first grid, five cells need 5 * 100 + 4 * 10 = 540, so
// both rows start at (600 - 540) / 2 = 30, even the second one with its single cell.
TEST_F(LayoutGroups, PlaceTheirChildren) {
    struct Case {
        const char* group;
        std::vector<const char*> children;
        std::vector<const char*> places; // in a group of 600 x 300 at 0,0
    };
    const Case cases[] = {
        {R"(<RowLayout padding="10" spacing="20"/>)",
         {R"(size="100,50")", R"(size="fill,fill")", R"(size="60,280")"},
         {"10,125 100x50", "130,10 380x280", "530,10 60x280"}},
        {R"(<RowLayout align="center"/>)",
         {R"(size="100")", R"(size="200,10")"},
         {"150,100 100x100", "250,145 200x10"}},
        {R"(<ColumnLayout padding="0,20,0,0" spacing="10" align="top"/>)",
         {R"(size="fill,100")", R"(size="50,40")"},
         {"0,180 600x100", "275,130 50x40"}},
        {R"(<RowLayout/>)", {R"()", R"(active="false")", R"()"}, {"0,0 300x300", "", "300,0 300x300"}},
        {R"(<GridLayout cellSize="100,80" spacing="10,10" align="top"/>)",
         {"", "", "", "", "", ""},
         {"30,220 100x80", "140,220 100x80", "250,220 100x80", "360,220 100x80", "470,220 100x80", "30,130 100x80"}},
        {R"(<GridLayout cellSize="0,80" columns="3"/>)",
         {"", "", "", ""},
         {"0,220 200x80", "200,220 200x80", "400,220 200x80", "0,140 200x80"}},
    };
    std::string all;
    for (std::size_t i = 0; i < std::size(cases); ++i) {
        all += fmt::format(R"(<object anchor="bottom-left" size="600,300">{})", cases[i].group);
        for (std::size_t k = 0; k < cases[i].children.size(); ++k)
            all += fmt::format(R"(<object name="Case{}-{}" {}/>)", i, k, cases[i].children[k]);
        all += "</object>";
    }
    Show(all);
    for (std::size_t i = 0; i < std::size(cases); ++i)
        for (std::size_t k = 0; k < cases[i].places.size(); ++k) {
            const std::string place = cases[i].places[k];
            // An empty place belongs to the inactive child, which takes no share: its two
            // neighbours get 300 of the 600 each.
            if (place.empty()) continue;
            EXPECT_EQ(Place(fmt::format("Case{}-{}", i, k)), place) << cases[i].group << k;
        }
}

TEST_F(LayoutGroups, GrowWithTheirContent) {
    Show(R"(<object name="Popup" size="400,fit"> <ColumnLayout padding="10" spacing="5"/>
                <object name="Message"> <Label fontSize="40" text="One"/> </object>
                <object name="Key" size="100,60"/>
            </object>)");
    const auto height = [&] { return Get<RectTransform>("Popup").Height(); };
    const float oneLine = height();
    EXPECT_FLOAT_EQ(oneLine, 10 + 52 + 5 + 60 + 10);
    Get<Label>("Message").SetText("A message that is so long that it takes more than a single line");
    game.PlayFrames();
    EXPECT_FLOAT_EQ(height(), oneLine + 3 * 52);
    // An inactive child gives up its height of 60 and also the spacing of 5 beside it.
    At("Key").SetActive(false);
    game.PlayFrames();
    EXPECT_FLOAT_EQ(height(), oneLine + 3 * 52 - 65);

    At("Key").SetActive(true);
    // Arranges the popup without playing a frame, for callers that need the new size at once.
    LayoutQueue::ArrangeNow(At("Popup"));
    EXPECT_FLOAT_EQ(height(), oneLine + 3 * 52);
    // The preferred height of 100 wins over the 60 from the size attribute, which adds 40.
    Get<RectTransform>("Key").Owner().AddComponent<LayoutElement>()->SetPreferred({-1, 100});
    game.PlayFrames();
    EXPECT_FLOAT_EQ(height(), oneLine + 3 * 52 + 40);
}

TEST_F(LayoutGroups, OnlyChangesAreArranged) {
    class Counted : public ColumnLayout {
    public:
        int passes = 0;
        void ArrangeChildren(int axis) override {
            ++passes;
            ColumnLayout::ArrangeChildren(axis);
        }
    };
    static const Registered<Counted> registeredCounted("CountedColumn");
    Show(
        R"(<object name="A" size="300"> <CountedColumn/> <object name="Child" size="10"> <object name="Blinking"/> </object> </object>
            <object name="B" size="300"> <CountedColumn/> </object>)");
    const int a = Get<Counted>("A").passes, b = Get<Counted>("B").passes;
    // Blinking is a grandchild of A, so hiding it must not cost A a pass. Resizing Child, which A
    // places itself, must.
    At("Blinking").SetActive(false);
    game.PlayFrames(3);
    EXPECT_EQ(Get<Counted>("A").passes, a);
    Get<RectTransform>("Child").SetSize({20, 20});
    game.PlayFrames(3);
    EXPECT_EQ(Get<Counted>("A").passes, a + 2); // once for widths and once for heights
    EXPECT_EQ(Get<Counted>("B").passes, b);
}

} // namespace
