#include "engine/ui/widgets/Toggle.h"
#include "engine/window/Window.h"
#include "game/ui/shell/MenuTutorialInterface.h"
#include "game/ui/shell/StandardUIController.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

TEST(MenuLessons, LockHighlightAndReportTaps) {
    using Press = MenuTutorialInterface::Press;
    GameDriver game;
    engine::Window::SetSize({1080, 1920});
    game.StartGame();
    game.Wait(1);
    MenuTutorialInterface& menu = *MenuTutorialInterface::Instance();
    std::vector<Press> heard;
    MenuTutorialInterface::OnPressed.Subscribe(&heard, [&](Press press) { heard.push_back(press); });
    const auto tap = [&](const std::string& path) {
        game.Tap("Menu/SafeArea/" + path);
        game.Wait(1);
    };

    game.Get<engine::Toggle>("Menu/SafeArea/TabBar/EventsTab").SetInteractable(false);
    menu.LockNavBarButtons();
    menu.LockNavBarButtons(0);
    tap("TabBar/ShopTab");
    game.Drag({800, 900}, {300, 900}, 0.1);
    tap("TabBar/InventoryTab");
    game.Drag({800, 1300}, {300, 1300}, 0.1); // on a list, which passes the drag on to the pages
    game.Wait(1);
    EXPECT_EQ(heard, std::vector{Press::RosterClicked});
    menu.UnlockNavBarButtons();
    tap("TabBar/EventsTab"); // still locked, as it was before
    tap("TabBar/HomeTab");
    EXPECT_EQ(heard, (std::vector{Press::RosterClicked, Press::HomeClicked}));

    menu.ControlMainMenuTopBar(false);
    EXPECT_ANY_THROW(game.Find("Menu/SafeArea/Header/More"));
    tap("Header/OnlySettings");
    ASSERT_TRUE(NbModal::ModalOpen());
    menu.HighlightTransform(game.Find("Menu/SafeArea/Header/Coins"), true);
    game.Wait(1);
    const std::string close = NbModal::Top()->object->Find("Frame/Close")->Path();
    EXPECT_ANY_THROW(game.Tap(close)); // the dark overlay covers the window
    menu.EndHighlights();
    game.Tap(close);
    game.Wait(1);

    menu.HighlightCoopButton(true);
    menu.SetActiveFingerPoint(MenuTutorialInterface::Finger::Coop, true);
    menu.SetActiveUpgradeFtueAcceptPanel(true);
    menu.SetTutorialBarProgress(1, 3, "txtCoop", "txtCoopNote");
    game.Wait(1);
    EXPECT_ANY_THROW(game.Tap("Menu/SafeArea/TabBar/ShopTab"));
    tap("Pages/PageRow/HomePage/Modes/Coop");
    EXPECT_EQ(heard.back(), Press::CoopButtonClicked);
}
