#include "engine/ui/widgets/Slider.h"
#include "engine/ui/widgets/Toggle.h"
#include "engine/ui/widgets/ToggleGroup.h"
#include "tests/engine/ui/UiTest.h"

using namespace engine;

namespace {

struct Widgets : UiTest {};

TEST_F(Widgets, OneToggleOfAGroupIsOn) {
    Show(R"(<object name="Tabs"> <ToggleGroup/> <RowLayout/>
              <object name="A"> <Image/> <Toggle isOn="true"/> </object> <object name="B"> <Image/> <Toggle/> </object> </object>)");
    auto &a = Get<Toggle>("A"), &b = Get<Toggle>("B");
    std::string told;
    a.onChanged.Subscribe(&a, [&](bool on) { told += on ? "A" : "a"; });
    b.onChanged.Subscribe(&b, [&](bool on) { told += on ? "B" : "b"; });
    game.Tap(CenterOf("B"));
    EXPECT_EQ(told, "aB");
    game.Tap(CenterOf("B")); // one toggle of the group is always on
    EXPECT_TRUE(b.IsOn());
    a.SetOnSilently(true);
    EXPECT_FALSE(b.IsOn());
    EXPECT_EQ(told, "aB");
    EXPECT_EQ(Get<ToggleGroup>("Tabs").Chosen(), &a);
}

TEST_F(Widgets, SliderFollowsFinger) {
    Show(R"(<object name="Volume" layout="ui/Slider"> <Slider max="10" wholeNumbers="true"/> </object>)");
    auto& slider = Get<Slider>("Volume");
    const Rect way = Get<RectTransform>("Way").ScreenRect();
    const glm::vec2 place{way.At({0.32f, 0}).x, 1000};
    game.Press(place);
    EXPECT_EQ(slider.Value(), 3);
    game.Move({5000, 1000});
    EXPECT_EQ(slider.Value(), 10);
    game.Release({5000, 1000});
    EXPECT_FLOAT_EQ(Get<RectTransform>("Knob").ScreenRect().Center().x, way.max.x);
}

} // namespace
