#include "engine/assets/Assets.h"
#include "engine/scene/Layout.h"
#include "engine/scene/Loop.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/ScrollView.h"
#include "engine/window/Window.h"
#include "engine/window/WindowEvents.h"
#include "game/core/NbGameManager.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/IdentityFields.h"
#include "game/ui/badges/NotifiableBase.h"
#include "game/ui/framework/NbButton.h"
#include "game/ui/framework/WindowSwitch.h"
#include "game/ui/popups/NativeDialog.h"
#include "game/ui/shell/PurchaseSuccessOverlay.h"
#include "game/ui/shell/StandardMenuPageManager.h"
#include "game/ui/shell/StandardMenuPageToggle.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/widgets/ScrollRectElementCull.h"
#include "game/ui/widgets/VrScrollSnapBehaviour.h"
#include "tests/support/NbPlayTests.h"

#include <gtest/gtest.h>

using namespace NbPlayTests;
using Page = StandardMenuPage;

namespace {

class Menu : public testing::Test {
protected:
    GameDriver game;
    void SetUp() override {
        engine::Window::SetSize({1080, 1920});
        game.StartGame();
    }
    static Page CurrentPage() { return StandardUIController::Instance()->CurrentPage(); }
    VrScrollSnapBehaviour& Pager() const { return game.Get<VrScrollSnapBehaviour>("Menu/SafeArea/Pages"); }
    std::string Shown(const char* path) const {
        return game.Get<engine::Label>(std::string("Menu/SafeArea/") + path).VisibleText();
    }
};

} // namespace

TEST_F(Menu, PagesFollowSwipesAndTabs) {
    EXPECT_EQ(CurrentPage(), Page::MainMenu);
    std::vector<Page> heard;
    StandardUIController::Instance()->OnPageChanged.Subscribe(&heard, [&](Page page) { heard.push_back(page); });

    game.Drag({800, 900}, {500, 900}, 0.1); // a flick is enough
    game.Wait(1);
    EXPECT_EQ(CurrentPage(), Page::Shop);

    game.Drag({300, 900}, {700, 900}, 1); // slowly, and less than halfway
    game.Wait(2);
    EXPECT_EQ(CurrentPage(), Page::Shop);
    game.Drag({200, 900}, {900, 900}, 1);
    game.Wait(2);
    EXPECT_EQ(CurrentPage(), Page::MainMenu);

    Click(game, game.Get<StandardMenuPageToggle>("Menu/SafeArea/TabBar/SocialTab"));
    game.Wait(1);
    EXPECT_EQ(Pager().CurrentPage(), 4);
    game.Drag({800, 900}, {300, 900}, 0.1); // this is the last page
    game.Wait(1);
    EXPECT_EQ(Pager().CurrentPage(), 4);
    EXPECT_FLOAT_EQ(Pager().ScrolledPercentage(), 1);
    EXPECT_EQ(heard, (std::vector{Page::Shop, Page::MainMenu, Page::Social}));

    StandardUIController::Instance()->ChangePage(Page::MainMenu);
    game.Wait(1);
    engine::WindowEvents::Post({.kind = engine::WindowEvent::Kind::Wheel, .position = {540, 900}, .wheel = {0, -1}});
    game.Wait(0.5);
    EXPECT_FLOAT_EQ(Pager().ScrolledPercentage(), 0.25f) << "a turn of the wheel leaves no page halfway";

    // A finger can stop pages that are moving, and a new window size keeps the page.
    StandardUIController::Instance()->ChangePage(Page::Inventory);
    game.PlayFrames(6);
    game.Press({540, 900});
    game.Move({560, 900});
    game.Move({600, 900});
    const float caught = Pager().ScrolledPercentage();
    game.Wait(1);
    EXPECT_FLOAT_EQ(Pager().ScrolledPercentage(), caught);
    game.Release({600, 900});
    engine::Window::SetSize({700, 1600});
    game.Wait(2);
    EXPECT_EQ(Pager().ScrolledPercentage(), static_cast<float>(Pager().CurrentPage()) / 4);
}

TEST_F(Menu, TabsFollowPagesAfterBeingHidden) {
    engine::SceneObject& menu = game.Find("Menu");
    menu.SetActive(false);
    game.PlayFrames(2);
    menu.SetActive(true);
    game.Drag({800, 900}, {500, 900}, 0.1);
    game.Wait(1);
    EXPECT_EQ(CurrentPage(), Page::Shop);
    EXPECT_TRUE(game.Get<StandardMenuPageToggle>("Menu/SafeArea/TabBar/ShopTab").IsOn());
    EXPECT_EQ(game.Get<engine::Label>("Menu/SafeArea/TabBar/ShopTab/Title").color.a, 1);
}

TEST_F(Menu, ListScrollsAndLeavesSidewaysSwipes) {
    engine::SceneObject& page = game.Find("Menu/SafeArea/Pages/PageRow/HomePage");
    engine::SceneObject* list = engine::Instantiate(engine::Layout::Template("ui/List"), &page);
    std::vector<const ScrollRectElementCull*> rows;
    for (int i = 0; i < 30; ++i) {
        engine::SceneObject* row =
            engine::Instantiate(engine::Layout::Template("menu/SettingsRow"), list->Find("Content"));
        rows.push_back(row->AddComponent<ScrollRectElementCull>());
    }
    game.PlayFrames(2);
    auto& view = *list->GetComponent<engine::ScrollView>();
    EXPECT_TRUE(rows.front()->IsVisible() && !rows.back()->IsVisible());
    game.Drag({500, 1200}, {520, 800}, 0.3);
    game.Wait(0.5);
    const float scrolled = view.NormalizedPosition().y;
    EXPECT_LT(scrolled, 0.95f);
    EXPECT_EQ(CurrentPage(), Page::MainMenu);
    game.Drag({800, 1000}, {400, 1100}, 0.1);
    game.Wait(1);
    EXPECT_EQ(CurrentPage(), Page::Shop);
    EXPECT_NEAR(view.NormalizedPosition().y, scrolled, 0.1f);
    view.SetNormalizedPosition(1, 0);
    game.PlayFrames(2);
    EXPECT_TRUE(!rows.front()->IsVisible() && rows.back()->IsVisible());
    StandardUIController::Instance()->ChangePage(Page::MainMenu);
    EXPECT_NEAR(view.NormalizedPosition().y, 0, 0.001) << "only the shop and the collection should return to their top";
}

TEST_F(Menu, OpensOnRequestedPage) {
    engine::Time::SetScale(0); // as in a paused match
    StandardMenuPageManager::QueuePageChange(Page::Events);
    for (const Page page : {Page::Events, Page::MainMenu}) {
        game.LoadScene("StandardMenu");
        EXPECT_EQ(CurrentPage(), page);
    }
    EXPECT_EQ(engine::Time::Scale(), 1);
}

TEST_F(Menu, HeaderFollowsPlayersRecord) {
    UserData& player = *UserData::Instance();
    player.SetFreemiumCurrency(1'234'567);
    player.SetPremiumCurrency(123'456);
    player.SetNickname("<b>Ada");
    player.SetTotalTrophyAmount(310);
    game.Wait(1);
    EXPECT_EQ(Shown("Header/Coins/Amount"), "1.23M");
    EXPECT_EQ(Shown("Header/Gems/Amount"), "123.5K");
    EXPECT_EQ(Shown("Header/Name"), player.Nickname()); // tags in a name are shown as text
    EXPECT_EQ(Shown("Header/Standing/Trophies"), "310");
    EXPECT_EQ(Shown("Header/Standing/Arena"), "Arena 3");
    EXPECT_EQ(Shown("Pages/PageRow/HomePage/Stage/Road/Progress/Label"),
              LocText("txtNextArena", {"290", LocText("txtArena3Name").Get()}).Get());
}

TEST_F(Menu, EscapeClosesTopWindowThenOffersToQuit) {
    PlayerPrefsHandler::TutorialTwoComplete.Set(1); // newcomers can't close the settings with Escape
    UserData::Instance()->userDataInfo.identity = {.nickname = "Mara", .firebaseUniqueId = "Mara"};
    Click(game, game.Get<NbButton>("Menu/SafeArea/Header/More"));
    game.Wait(0.5);
    ClickButtonWithText(game, "Settings");
    game.Wait(0.5);
    ClickButtonWithText(game, "English");
    game.Wait(0.5);
    EXPECT_EQ(FindText("Settings"), nullptr);
    ASSERT_NE(FindText("Deutsch"), nullptr);
    StandardUIController::Instance()->OpenWindow("menu/SettingsWindow");
    game.PressKey(engine::Key::Escape); // the window is still opening
    game.Wait(0.5);
    EXPECT_NE(FindText("Settings"), nullptr);
    for (const char* closes : {"Settings", "Deutsch"}) {
        game.PressKey(engine::Key::Escape);
        game.Wait(0.5);
        EXPECT_EQ(FindText(closes), nullptr);
    }
    game.PressKey(engine::Key::Escape);
    game.Wait(0.5);
    ASSERT_NE(FindText("Do you want to quit"), nullptr);
    ClickButtonWithText(game, "No");
    game.Wait(0.5);
    EXPECT_EQ(FindText("Do you want to quit"), nullptr);
    EXPECT_FALSE(engine::Loop::IsQuitting());
}

TEST_F(Menu, BackKeyIsIgnoredBelowDialogs) {
    NativeDialog::OpenDialog("Thank you", "We are glad.", "OK");
    NativeDialog::OpenDialog("Out of date", "There is a new version.", "Update", [] {});
    for (int press = 0; press < 3; ++press) {
        game.PlayFrames(2);
        game.PressKey(engine::Key::Escape);
        game.Wait(0.5);
    }
    EXPECT_FALSE(NbModal::ModalOpen());
    ASSERT_NE(NativeDialog::Current(), nullptr);
    EXPECT_EQ(NativeDialog::Current()->title, "Out of date")
        << "a notice needs no answer, so the back key should close it";
}

TEST(MenuHeader, ShowsAvailableWindows) {
    class Leaderboard : public engine::AssetSource {
    public:
        bool Has(const std::string& path) const override { return path == "layouts/menu/Leaderboard.xml"; }
        std::optional<std::string> Read(const std::string& path) const override {
            return Has(path) ? std::optional<std::string>(R"(<object name="Leaderboard"/>)") : std::nullopt;
        }
        std::vector<std::string> List() const override { return {}; }
    };
    GameDriver game;
    engine::Assets::Add(std::make_shared<Leaderboard>());
    const WindowSwitch noPromoCodes("menu/PromoCodes", [] { return false; });
    game.StartGame();
    NbGameManager::settings.dailyCheckInEnabled = false; // its gift would light the badge
    const engine::SceneObject& badge = *game.Find("Menu/SafeArea/Header/More").Find("MoreNews");
    NotifiableBase::SetNotification(NotifyOption::UpdateNotes, false);
    NotifiableBase::SetNotification(NotifyOption::PromoCodes); // promo codes are switched off
    EXPECT_FALSE(badge.IsActive());
    NotifiableBase::SetNotification(NotifyOption::Leaderboard);
    EXPECT_TRUE(badge.IsActive());
    Click(game, game.Get<NbButton>("Menu/SafeArea/Header/More"));
    game.PlayFrames(2);
    EXPECT_NE(FindText("Settings"), nullptr);
    EXPECT_EQ(FindText("Promo codes"), nullptr);
    ClickButtonWithText(game, "Leaderboard");
    EXPECT_NE(game.Find("Menu/SafeArea/Windows").Find("Leaderboard(Clone)"), nullptr);
    EXPECT_EQ(FindText("Settings"), nullptr); // the list has closed again
    for (const bool withKey : {true, false}) {
        Click(game, game.Get<NbButton>("Menu/SafeArea/Header/More"));
        if (withKey) game.PressKey(engine::Key::Escape);
        else game.Tap({100, 1000});
        game.PlayFrames(2);
        EXPECT_EQ(FindText("Settings"), nullptr);
    }
}

TEST_F(Menu, PurchaseIsGrantedWhenItsWindowCloses) {
    int first = 0, second = 0;
    PurchaseSuccessOverlay::Show([&] { ++first; });
    PurchaseSuccessOverlay::Show([&] { ++second; });
    game.Wait(0.5);
    EXPECT_EQ(first + second, 0);
    ClickButtonWithText(game, "Got it");
    game.Wait(0.5);
    EXPECT_EQ(first + second, 1);
    game.PressKey(engine::Key::Escape);
    EXPECT_EQ(first + second, 2);
    PurchaseSuccessOverlay::Show([&] { ++first; });
    game.LoadScene("StandardMenu");
    EXPECT_EQ(first + second, 2) << "this order waits for the next menu";
}
