/*
 * Tests windows and dialogs on a bare screen object with a canvas, without starting the game
 * itself. Objects are created inactive or set up by hand, then activated, and the tests look at
 * which of them stay open, close or get destroyed. Several checks come directly after a call, with
 * no frame in between, because the effect must be immediate.
 */
#include "engine/core/Json.h"
#include "engine/scene/Layout.h"
#include "engine/ui/Canvas.h"
#include "game/ui/elements/RandomCardIcon.h"
#include "game/ui/framework/AndroidBackButtonHandler.h"
#include "game/ui/framework/NbDialogMono.h"
#include "game/ui/framework/NbWindow.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

using engine::Ref;
using engine::SceneObject;

namespace {

class Windows : public testing::Test {
protected:
    // Stands before `screen` because members are initialized in this order, so the driver exists
    // when the object is created.
    GameDriver game;
    SceneObject* screen = SceneObject::Create("Screen");
    void SetUp() override { screen->AddComponent<engine::Canvas>(); }

    /// Creates a window that the test can still change before it opens.
    NbWindow& Prepare() {
        SceneObject* object = engine::InstantiateInactive(engine::Layout::Template("ui/Window"), screen);
        return *object->GetComponent<NbWindow>();
    }
};

} // namespace

TEST_F(Windows, OpenAndCloseAtOnceWithoutAnimation) {
    NbWindow& window = Prepare();
    // Without animations, opening finishes inside SetActive and closing inside CloseWindow. That
    // is why no frames are played in this test.
    window.animateOnEnable = window.animateOnClose = false;
    // Keeps the object alive after closing, or `window` would dangle in the second round.
    window.destroyOnClose = false;
    bool isOpen = false;
    window.OnFinishOpen.Subscribe(&window, std::function<void()>([&] { isOpen = true; }));
    for (int time = 0; time < 2; ++time) { // a closed window can be opened again
        isOpen = false;
        window.object->SetActive(true);
        EXPECT_TRUE(isOpen && window.IsTopModal());
        EXPECT_EQ(window.windowRect->transform.LocalScale().x, window.endScale);
        window.CloseWindow();
        EXPECT_FALSE(window.object->IsActive() || NbModal::ModalOpen());
    }
}

TEST_F(Windows, SecondOfAKindClosesItself) {
    const auto open = [this](const char* name) {
        NbWindow& window = Prepare();
        window.allowOnlyOneInstance = true;
        // The name tells the kinds apart, so it must be set before the window is activated: two
        // "News" clash, while "Offers" may open beside them.
        window.object->name = name;
        window.object->SetActive(true);
        // A Ref rather than a reference, because the window may already have closed itself by now.
        return Ref<NbWindow>(&window);
    };
    const Ref<NbWindow> first = open("News"), second = open("News"), other = open("Offers");
    EXPECT_TRUE(first && other);
    EXPECT_FALSE(second);
}

TEST_F(Windows, PanelsCloseOneByOneWithBackKey) {
    screen->AddComponent<AndroidBackButtonHandler>();
    std::vector<NbDialogMono*> panels;
    for (const char* name : {"first", "second", "third"})
        panels.push_back(SceneObject::Create(name, screen)->AddComponent<NbDialogMono>());
    game.PlayFrames();
    panels[1]->object->SetActive(false); // as if its own button had closed it, while the third is still open
    const auto open = [&] { return std::pair(panels[0]->object->IsActive(), panels[2]->object->IsActive()); };
    // The last panel goes first. The next key press must skip the second panel, which is already
    // closed, and reach the first instead of being wasted.
    game.PressKey(engine::Key::Escape);
    EXPECT_EQ(open(), std::pair(true, false));
    game.PressKey(engine::Key::Escape);
    EXPECT_EQ(open(), std::pair(false, false));
    EXPECT_FALSE(AndroidBackButtonHandler::HasActiveDialogs());
}

TEST_F(Windows, HiddenCardShowsBackOfItsRarity) {
    SceneObject* object = SceneObject::Create("Reward", screen);
    for (const char* name : {"common", "rare", "epic", "legendary"}) SceneObject::Create(name, object);
    RandomCardIcon& icon = *object->AddComponent<RandomCardIcon>();
    engine::JsonReader fields(
        R"({"commonCard": "common", "rareCard": "rare", "epicCard": "epic", "legendaryCard": "legendary"})");
    // Stands in for the loading of a layout: the names in the fields become the child objects
    // created above. This has to happen before Describe reads them.
    fields.ResolveReferences(
        [&](engine::AnyRef ref, const std::string& name) { ref.set(ref.ref, object->Find(name)); });
    icon.Describe(fields.Root());

    // Upper and lower case make no difference, and an unknown rarity shows no card at all. One
    // icon goes through all cases, so each step also has to hide the card before it.
    const std::pair<const char*, std::string> cases[] = {{"epic", "epic"}, {"Common", "common"}, {"Mythical", ""}};
    for (const auto& [rarity, expected] : cases) {
        icon.SetCardRarity(rarity);
        std::string shown;
        // Joins the names of all visible cards, so a card left over from the case before would
        // give "commonepic" instead of "common".
        for (const SceneObject* card : object->Children())
            if (card->IsActive()) shown += card->name;
        EXPECT_EQ(shown, expected) << rarity;
    }
}
