/*
 * Plays through the widget gallery as a player would, with taps, drags and typed text, and reads
 * the outcome from labels, parents and colours. Each test gets a newly started game with the
 * gallery already open. The helpers find parts by name below the topmost modal window, and Tap
 * scrolls the list to a part before touching it. Animations need time to pass, so a check of their
 * result follows a wait. Expected errors are announced to the driver before the call that reports
 * them.
 */
#include "engine/platform/Files.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"
#include "engine/window/Window.h"
#include "game/cards/items/InventoryDatabaseObject.h"
#include "game/cards/items/InventorySystem.h"
#include "game/core/testers/SROptions.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/layout/NamedProperty.h"
#include "game/ui/popups/NativeDialog.h"
#include "game/ui/tweens/TweenContainer.h"
#include "game/ui/web/NbWebEmbeddable.h"
#include "services/eventlog/EventLog.h"
#include "tests/support/NbPlayTests.h"

#include <gtest/gtest.h>

namespace {

class WidgetGalleryTest : public testing::Test {
protected:
    GameDriver game;
    void SetUp() override {
        // ElementsFollowWindowShape leaves the window in landscape, so the portrait size is set
        // again for each test, before the game starts.
        engine::Window::SetSize({1080, 1920});
        game.StartGame();
        Open();
    }
    void Open() {
        SROptions::Press("OpenWidgetGallery");
        game.Wait(1);
    }
    // The lookup is made on each call, so after Open() the same name gives the part of the new
    // window. References taken before that belong to the old one.
    engine::SceneObject& Part(const std::string& name) const { return *NbModal::Top()->object->FindDeep(name); }
    engine::RectTransform& RectOf(const std::string& name) const { return engine::RectTransform::Of(Part(name)); }
    /// Scrolls the list to this part, and returns its position.
    glm::vec2 Reach(const std::string& name) {
        auto& list = *Part("List").GetComponent<engine::ScrollView>();
        // Screen y grows upwards and position 1 is the top of the list, so a part below the
        // viewport's centre lowers the position. From 1, with 1000 to scroll and a part 250 below
        // the centre, the list goes to 0.75. Near the ends the clamp holds, and the part stays off
        // centre.
        const float below = list.Viewport().ScreenRect().Center().y - RectOf(name).ScreenRect().Center().y;
        list.SetNormalizedPosition(
            1, std::clamp(list.NormalizedPosition().y - below / list.ScrollableLength().y, 0.0f, 1.0f));
        game.PlayFrames(2);
        return NbPlayTests::PositionOf(Part(name));
    }
    void Tap(const std::string& name) {
        game.Tap(Reach(name));
        game.Wait(0.3);
    }
    std::string TextOf(const std::string& name) const {
        return Part(name).GetComponentInChildren<engine::Label>()->VisibleText();
    }
};

} // namespace

TEST_F(WidgetGalleryTest, DialogsTakeTagsAndPickersDates) {
    Tap("ThreeButtons");
    EXPECT_NE(NativeDialog::Current()->message.find("42"), std::string::npos);
    game.Wait(0.2); // at first the dialog ignores taps
    game.Tap("Box/Frame/Buttons/Neutral");
    game.PlayFrames();
    EXPECT_EQ(TextOf("Answer"), "Put off");

    Tap("Date");
    game.Tap("Box/Frame/Wheels/Second/Up");
    EXPECT_EQ(TextOf("Answer"), "2024-02-29?");
    // February 2024 ends on the 29th, so the third wheel turns over to 1 and leaves the month
    // alone. The question mark stays until Escape, which keeps the chosen date.
    game.Tap("Box/Frame/Wheels/Third/Up");
    game.PressKey(engine::Key::Escape);
    game.PlayFrames();
    EXPECT_EQ(TextOf("Answer"), "2024-02-01");

    game.ExpectError("txtYes\ttxtNo\tnoSuchTag");
    NativeDialog::OpenDialog("txtYes", "txtNo", "noSuchTag", {}, true);
    EXPECT_EQ(NativeDialog::Current()->title, "txtYes"); // either all tags are translated or none
}

TEST_F(WidgetGalleryTest, EmbeddedPageCoversItsRectangle) {
    auto& web = *Part("Web").GetComponent<NbWebEmbeddable>();
    Reach("Web");
    game.Pause(true);
    game.ExpectError("application paused");
    web.NavigateTo("http://korvane.example");
    EXPECT_EQ(web.View(), nullptr);
    game.Pause(false);

    std::string loaded;
    web.events.OnWebViewLoaded.Subscribe(&loaded, [&](WebView&, const std::string& url) { loaded = url; });
    web.NavigateTo("http://korvane.example/?to=http://b.example");
    game.PlayFrames(2);
    EXPECT_EQ(loaded, "https://korvane.example/?to=https://b.example");
    EXPECT_NEAR(game.Get<engine::RectTransform>("NbWebView/Area").ScreenRect().min.y, RectOf("Web").ScreenRect().min.y,
                1.5);
    game.Tap("NbWebView/Area/Panel/Buttons/Browser");
    // The button must log the address that the page ended up with, with https, not the one passed
    // to NavigateTo.
    EXPECT_EQ(services::EventLog::Entries().back().name, loaded);
    game.PressKey(engine::Key::Escape);
    game.Wait(1);
    EXPECT_ANY_THROW(game.Find("NbWebView"));
}

TEST_F(WidgetGalleryTest, PresetsAnimateAndCallBackOnce) {
    auto& container = *Part("Presets").GetComponent<TweenContainer>();
    const glm::vec2 rest = RectOf("Side_L").AnchoredPosition();
    int first = 0, second = 0;
    container.PlayTweens([&] { ++first; });
    game.PlayFrames(3);
    // The second run begins three frames after the first. By then the first callback has been
    // called, exactly once, and the part is at the start of its path again: with a rest of x = 0,
    // that is -300.
    container.PlayTweens([&] { ++second; });
    EXPECT_EQ(RectOf("Side_L").AnchoredPosition(), rest - glm::vec2(300, 0));
    EXPECT_EQ(std::pair(first, second), std::pair(1, 0));
    game.Wait(1);
    EXPECT_EQ(std::pair(first, second), std::pair(1, 1));
    EXPECT_EQ(RectOf("Side_L").AnchoredPosition(), rest);
    EXPECT_EQ(Part("Fade").GetComponent<engine::Image>()->color.a, 1);

    container.UndoTweens();
    game.Wait(1);
    EXPECT_FLOAT_EQ(Part("Scale").transform.LocalScale().x, 0.25f);
    EXPECT_EQ(Part("Fade").GetComponent<engine::Image>()->color.a, 0);
}

TEST_F(WidgetGalleryTest, ElementsFollowWindowShape) {
    EXPECT_EQ(RectOf("Turning").AnchorMax().x, 0.5f);
    engine::Window::SetSize({1920, 1080});
    game.Wait(0.1);
    EXPECT_EQ(Part("Turned").GetComponent<engine::CanvasGroup>()->alpha, 0);
    game.Wait(1);
    EXPECT_EQ(RectOf("Turning").AnchorMax().x, 1);
    EXPECT_EQ(Part("Turned").GetComponent<engine::CanvasGroup>()->alpha, 1);
    EXPECT_EQ(Part("Turned").GetComponent<engine::Label>()->FontSize(), 54);

    auto& grid = *Part("Carousel").Components().back();
    game.ExpectError("No such property");
    NamedProperty::Set(grid, "nothing.x", false, {});
    game.ExpectError("Invalid type");
    NamedProperty::Set(*Part("Turned").GetComponent<engine::Label>(), "text", false, {});
    EXPECT_FALSE(TextOf("Turned").empty());
}

TEST_F(WidgetGalleryTest, DraggedItemEntersZoneOrReturns) {
    const glm::vec2 from = Reach("Hammer");
    game.Drag(from, NbPlayTests::PositionOf(Part("Zone")));
    EXPECT_EQ(Part("Hammer").Parent(), &Part("Zone"));
    game.Drag(NbPlayTests::PositionOf(Part("Zone")), from + glm::vec2(0, 150));
    EXPECT_EQ(Part("Hammer").Parent(), &Part("HammerHome"));

    // Moving by taps takes two steps: one tap picks the item up, and a tap on the zone puts it
    // down. The tap on Shield in between must not make the hammer drop.
    Tap("Hammer");
    Tap("Shield"); // only one item can be picked up at a time
    EXPECT_EQ(Part("Shield").Parent(), &Part("ShieldHome"));
    Tap("Zone");
    EXPECT_EQ(Part("Hammer").Parent(), &Part("Zone"));
}

TEST_F(WidgetGalleryTest, ControlsAndOlderDisplaysWork) {
    auto& submit = *Part("Submit").GetComponent<engine::Button>();
    Tap("Field");
    game.Type("ß");
    game.PlayFrames();
    EXPECT_FALSE(submit.IsInteractable());
    game.Type("b");
    game.PlayFrames();
    EXPECT_TRUE(submit.IsInteractable());

    const std::string tip = TextOf("Tips");
    Tap("PrevTip");
    EXPECT_NE(TextOf("Tips"), tip);
    Tap("PrevTip");
    Tap("PrevTip");
    EXPECT_EQ(TextOf("Tips"), tip);

    Tap("Pinch");
    // These two are tapped where they stand, without the scrolling of Reach. Dismiss comes last
    // and must not change the answer given by ToShop.
    game.Tap(NbPlayTests::PositionOf(Part("ToShop")));
    game.Tap(NbPlayTests::PositionOf(Part("Dismiss")));
    EXPECT_EQ(TextOf("Answer"), "To the shop");
    Tap("GestureBar");
    EXPECT_EQ(engine::RectTransform::Of(*Part("BarPlace").Child(0)).Height(), 140);
    Tap("ExchangeTable");
    EXPECT_TRUE(TextOf("Answer").starts_with("By the table: Poison."));
    EXPECT_EQ(Part("Card5").Children().size(), 1);
    EXPECT_TRUE(Part("Card6").Children().empty());
}

TEST_F(WidgetGalleryTest, InventoriesKeepItems) {
    Tap("Gift");
    Tap("Gift");
    // The count is then read from a newly built window, so it must have been kept somewhere other
    // than in the old label.
    engine::Destroy(NbModal::Top()->object);
    Open();
    EXPECT_EQ(TextOf("Gift"), "3");

    engine::SceneObject& owner = *engine::SceneObject::Create("Bag");
    auto& system = *owner.AddComponent<InventorySystem<CommonInventory, InventoryDatabaseObject>>();
    system.inventory = owner.AddComponent<CommonInventory>();
    system.inventory->saveFileName = "bag";
    system.defaultItems = {{.id = 7, .amount = 2}};
    const auto file = InventoryItemDynamicDataCatalog::PathOf("bag", InventoryItemDynamicDataCatalog::Form::Binary);
    engine::WriteFile(file, "rubbish");
    // The unreadable file is deleted and the default items are used instead: 2 of item 7, which
    // make 5 with the 3 added next.
    system.Initialize();
    EXPECT_FALSE(std::filesystem::exists(file));
    system.AddItem(7, 3);
    system.AddItem(9, 1);
    game.Focus(false);
    system.inventory->SaveJSON();
    const InventoryBase::Items saved = system.inventory->GetSlotItems();
    EXPECT_EQ(saved.at(0).amount, 5);
    for (const auto load : {&InventoryBase::Load, &InventoryBase::LoadJSON}) {
        // Each load starts from an emptied inventory, so equal items can only have come from what
        // was saved.
        system.inventory->SetItems({});
        EXPECT_TRUE(((*system.inventory).*load)());
        EXPECT_EQ(system.inventory->GetSlotItems(), saved);
    }
    EXPECT_GT(system.MaxLevel, 1);
}
