#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "engine/window/Window.h"
#include "game/core/NbGameManager.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/chests/Chests.h"
#include "game/shop/purchases/Purchaser.h"
#include "game/shop/sales/DailySale.h"
#include "game/ui/framework/NbButton.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/notices/AchievementToastController.h"
#include "game/ui/notices/Ticker.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/shell/StandardUIController.h"
#include "tests/support/NbPlayTests.h"
#include "tests/support/TextAssets.h"

#include <gtest/gtest.h>

using namespace NbPlayTests;

namespace {

class Popups : public testing::Test {
protected:
    GameDriver game;
    std::string heard;

    void SetUp() override { game.StartGame(); }

    /// Returns a popup that records when it is shown.
    PopupManager::Popup Note(char name) {
        return {.show = [this, name] {
            heard += name;
            StandardUIController::ShowGenericPopup({.title = LocText::Final(std::string(1, name)), .okText = "txtOk"});
        }};
    }
    void CloseAll() {
        for (int i = 0; i < 5 && NbModal::ModalOpen(); ++i) {
            game.Wait(0.5);
            ClickButtonWithText(game, "OK");
            game.Wait(0.5);
        }
    }
};

} // namespace

TEST_F(Popups, SecondTapDoesNotStartDuelBelow) {
    const auto isSearching = [] { return engine::SceneManager::FindObject("ExperienceLevel") != nullptr; };
    for (const double seconds : {0.15, 0.25, 0.35}) {
        {
            const Chests::SkipChestOpening together;
            Chests::OpenChest(*Chests::GetChestInfo(Chests::ChestType::KingChest, 4), 4, true, {});
        }
        game.Wait(1);
        const glm::vec2 place = game.PositionOf("Reward/Frame/Keys/Ok");
        game.Tap(place);
        game.Wait(seconds);
        game.Tap(place);
        game.Wait(0.5);
        EXPECT_FALSE(isSearching() || NbModal::ModalOpen()) << seconds;
        if (seconds == 0.35) game.Tap(place);
    }
    game.Wait(0.5);
    EXPECT_TRUE(isSearching()) << "the key lies over the one that starts a duel";
}

TEST_F(Popups, QuickTapsCloseWindowAndPressNothingBelow) {
    engine::Window::SetSize({540, 1170}); // in this shape, there are buttons beneath the X and beside the window
    game.Wait(0.5);
    const glm::vec2 besideWindow = game.PositionOf("Banners/Pass");
    for (const bool usesCloseButton : {true, false}) {
        for (const double pause : {0.07, 0.12, 0.25}) {
            game.Tap("Header/Avatar");
            game.Wait(1);
            const glm::vec2 place = usesCloseButton ? game.PositionOf("Records(Clone)/Frame/Close") : besideWindow;
            for (int tap = 0; tap < 4; ++tap) {
                game.Tap(place);
                game.Wait(pause);
            }
            game.Wait(0.5);
            ASSERT_FALSE(NbModal::ModalOpen()) << "with " << pause << " s between the taps";
            game.Tap(place);
            game.Wait(0.5);
            EXPECT_TRUE(NbModal::ModalOpen()) << "after a pause, the player means the button that lies here";
            game.PressKey(engine::Key::Escape);
            game.Wait(0.5);
        }
    }
}

TEST_F(Popups, QuickTapsKeepMenuListOpen) {
    const glm::vec2 more = game.PositionOf("Header/More"), beside = game.PositionOf("Battle/Start");
    game.Tap("Quests");
    game.Wait(1);
    game.Tap("QuestsWindow(Clone)/Frame/Close");
    game.Wait(0.3);
    for (int tap = 0; tap < 4; ++tap) {
        game.Tap(more);
        EXPECT_TRUE(NbModal::ModalOpen()) << "after tap " << tap;
        game.Wait(0.2);
    }
    game.Wait(0.5);
    game.Tap(beside);
    EXPECT_FALSE(NbModal::ModalOpen());
}

TEST_F(Popups, ButtonBesideXRespondsAtOnce) {
    engine::Window::SetSize({540, 1170});
    game.Wait(0.5);
    const glm::vec2 offer = game.PositionOf("Carousel/Offers");
    game.Tap("Quests");
    game.Wait(1);
    game.Tap("QuestsWindow(Clone)/Frame/Close");
    game.Wait(0.3);
    game.Tap(offer);
    game.Wait(0.5);
    EXPECT_TRUE(NbModal::ModalOpen());
}

TEST_F(Popups, BackKeyIsFinalAnswer) {
    bool isConfirmed = false;
    StandardUIController::ShowGenericPopup(
        {.title = "txtMessage", .okText = "txtOk", .onOk = [&] { isConfirmed = true; }});
    game.Wait(0.5);
    game.PressKey(engine::Key::Escape);
    ClickButtonWithText(game, "OK");
    EXPECT_FALSE(isConfirmed) << "the popup was already closing";
}

TEST_F(Popups, SecondTapDoesNotCloseThem) {
    UserData::Instance()->SetTotalTrophyAmount(1000); // newcomers can't skip a chest
    Chests::OpenChest(*Chests::GetChestInfo(Chests::ChestType::KingChest, 4), 4, true, {});
    game.Wait(1);
    const glm::vec2 skip = game.PositionOf("ChestOpening(Clone)/Skip");
    game.Tap(skip);
    game.Wait(0.3);
    game.Tap(skip);
    game.Wait(0.5);
    EXPECT_TRUE(NbModal::ModalOpen()) << "the player hasn't seen the chest's content yet";
    game.Tap(skip);
    game.Wait(0.5);
    EXPECT_FALSE(NbModal::ModalOpen());
}

TEST_F(Popups, QuickTapsSkipSeveralChests) {
    UserData::Instance()->SetTotalTrophyAmount(1000); // newcomers can't skip a chest
    for (int chest = 0; chest < 2; ++chest)
        Chests::OpenChest(*Chests::GetChestInfo(Chests::ChestType::KingChest, 4), 4, true, {});
    game.Wait(1);
    const glm::vec2 skip = game.PositionOf("ChestOpening(Clone)/Skip");
    for (int tap = 0; tap < 20; ++tap) {
        game.Tap(skip);
        game.Wait(0.3);
    }
    EXPECT_FALSE(NbModal::ModalOpen());
}

TEST_F(Popups, StayOpenAfterDoubleClick) {
    engine::Window::SetSize({540, 1170}); // like most phones
    const struct {
        const char *window, *button, *opened;
    } cases[] = {{nullptr, "Battle/Start", "FindingOpponent(Clone)/Cancel"},
                 {nullptr, "Modes/Coop", "QuickMatchPopup(Clone)"},
                 {nullptr, "Carousel/Offers", "PurchasePopup(Clone)"},
                 {nullptr, "Header/More", "Header/Options"},
                 {"menu/SettingsWindow", "Language/Choose", "LanguageSelection(Clone)"}};
    for (const auto& [window, button, opened] : cases)
        for (const double pause : {0.1, 0.25, 0.45}) {
            game.LoadScene("StandardMenu");
            if (window) StandardUIController::Instance()->OpenWindow(window);
            game.Wait(1);
            const glm::vec2 place = game.PositionOf(button);
            game.Tap(place);
            game.Wait(pause);
            game.Tap(place);
            game.Wait(0.5);
            EXPECT_NE(engine::SceneManager::FindObject(opened), nullptr) << opened << " after " << pause << " s";
        }
}

TEST_F(Popups, KeepNothingFromEarlierPopups) {
    const auto show = [](PopupContent content) { StandardUIController::ShowGenericPopup(std::move(content)); };
    const std::function<void()> hear = [this] { heard += 'c'; };
    show({.title = "txtSorry", .okText = "txtYes", .cancelText = "txtNo", .onCancel = hear, .allowedToClose = false});
    game.Wait(0.5);
    ClickButtonWithText(game, "No");
    ClickButtonWithText(game, "No"); // the popup can't be closed, so its buttons still work
    EXPECT_EQ(heard, "cc");

    // Without a cancel button, `onCancel` is never called.
    show({.title = "txtSorry", .messages = {{LocText::Final("100 % <3")}}, .onCancel = hear});
    game.Wait(0.5);
    EXPECT_EQ(FindText("No"), nullptr);
    EXPECT_NE(FindText("100 % <3"), nullptr);
    game.Tap({20, 20}); // beside the popup
    game.Wait(0.5);
    EXPECT_FALSE(NbModal::ModalOpen());
    EXPECT_EQ(heard, "cc");

    // An answer may lead to the next question.
    show({.title = "txtSorry", .okText = "txtYes", .onOk = [&] { show({.title = "txtQuitting", .okText = "txtNo"}); }});
    game.Wait(0.5);
    ClickButtonWithText(game, "Yes");
    game.Wait(0.5);
    EXPECT_NE(FindButtonWithText("No"), nullptr);
}

TEST_F(Popups, MovingFingerPressesNoButton) {
    StandardUIController::ShowGenericPopup(
        {.title = "txtSorry", .okText = "txtYes", .onOk = [this] { heard += 'y'; }, .allowedToClose = false});
    game.Wait(0.5);
    const glm::vec2 button = PositionOf(*FindButtonWithText("Yes")->object);
    const float unit = static_cast<float>(engine::Window::Size().x) / 1080;
    for (const float units : {60.0f, 40.0f}) {
        game.Press(button);
        game.Move(button + glm::vec2(units * unit, 0));
        game.PlayFrames();
        game.Move(button);
        game.Release(button);
        game.PlayFrames();
        EXPECT_EQ(heard, units > 50 ? "" : "y");
    }
}

TEST_F(Popups, ComeInOrderOfPriority) {
    using Type = PopupType;
    const struct {
        std::vector<Type> asked;
        const char* shown;
    } cases[] = {{{Type::Tips, Type::Rate, Type::Profile}, "210"},
                 {{Type::Tips, Type::Records, Type::Rate}, "1"},
                 {{Type::DailyCheckIn, Type::Custom}, "1"},
                 {{Type::Rate, Type::Rate}, "0"}};
    for (const auto& each : cases) {
        heard.clear();
        for (std::size_t i = 0; i < each.asked.size(); ++i)
            PopupManager::Show(each.asked[i], Note(static_cast<char>('0' + i)));
        game.PlayFrames(2);
        CloseAll();
        EXPECT_EQ(heard, each.shown);
    }
}

TEST_F(Popups, ContinueAfterOneFails) {
    game.ExpectError("broken");
    PopupManager::Show(PopupType::Profile, {.show = [] { throw std::runtime_error("broken"); }});
    PopupManager::Show(PopupType::Rate, {.show = [] {}}); // decides to show nothing
    PopupManager::Show(PopupType::Tips, Note('t'));
    game.PlayFrames(2);
    EXPECT_EQ(heard, "t");
    CloseAll();

    engine::SceneObject* chest = engine::SceneObject::Create("Chest");
    PopupManager::blocker = chest->AddComponent<NbModal>();
    PopupManager::Show(PopupType::Tips, Note('x'));
    game.PlayFrames(2);
    engine::Destroy(chest); // this also unblocks other popups
    PopupManager::Show(PopupType::Tips, Note('y'));
    game.PlayFrames(2);
    EXPECT_EQ(heard, "ty");
    CloseAll();

    PopupManager::Show(PopupType::Tips, Note('x'));
    engine::SceneObject& menu = game.Find("Menu");
    menu.SetActive(false);
    game.PlayFrames(2);
    menu.SetActive(true);
    PopupManager::Show(PopupType::Tips, Note('z'));
    game.PlayFrames(2);
    EXPECT_EQ(heard, "tyz");
}

TEST_F(Popups, EveryTypeIsOpenedByButtons) {
    game.WaitUntil(&Purchaser::IsInitialized, 30, "the store");
    UserData::Instance()->IncrementTrophyCount(400);
    UserData::Instance()->CheckCurrentArena();
    DailySale::Instance().Wake();
    const auto sale = DailySale::Instance().OfferSale();
    ASSERT_TRUE(sale);
    DailySale::Instance().AddSale(*sale);
    NbGameManager::settings.remotePopup.isActive = true;
    const std::pair<PopupType, const char*> cases[] = {{PopupType::Tips, "TipsWindow"},
                                                       {PopupType::PointEvent, "PointEventWindow"},
                                                       {PopupType::RemoteConfig, "Popup"},
                                                       {PopupType::SupportChest, "Popup"},
                                                       {PopupType::DailyCheckIn, "DailyCheckIn"},
                                                       {PopupType::ExistingSale, "SalePopup"},
                                                       {PopupType::Records, "Records"},
                                                       {PopupType::SeasonEnd, "Popup"},
                                                       {PopupType::NewSeasonDetails, "NewSeason"},
                                                       {PopupType::Profile, "SettingsWindow"},
                                                       {PopupType::Rate, "PanelAppRating"}};
    for (const auto& [type, window] : cases) {
        const std::string name = "Ask" + std::to_string(static_cast<int>(type));
        TextAssets::Add(
            {{"layouts/" + name + ".xml",
              fmt::format(
                  R"xml(<object name="{}"> <SpawnPopup/> <Button on.click="SpawnPopup.Popup({})"/> </object>)xml", name,
                  static_cast<int>(type))}});
        engine::Instantiate(engine::Layout::Template(name))->GetComponent<engine::Button>()->onClick();
        game.Wait(1);
        ASSERT_TRUE(NbModal::ModalOpen()) << name;
        EXPECT_TRUE(NbModal::Top()->object->name.starts_with(window))
            << name << " opens " << NbModal::Top()->object->name;
        for (int windows = 0; windows < 5 && NbModal::ModalOpen(); ++windows) {
            game.PressKey(engine::Key::Escape);
            game.Wait(1);
        }
    }
}

TEST_F(Popups, RequestsToHiddenMenuBlockNoOthers) {
    engine::SceneObject& menu = game.Find("Menu");
    menu.SetActive(false);
    PopupManager::Show(PopupType::Tips, Note('x'));
    game.PlayFrames(2);
    menu.SetActive(true);
    PopupManager::Show(PopupType::Rate, Note('r'));
    game.PlayFrames(2);
    EXPECT_EQ(heard, "r");
}

TEST_F(Popups, ToastsWaitForEachOther) {
    ToasterManager::Toast("txtYes");
    ToasterManager::Toast("txtNo");
    ToasterManager::Toast("txtNo");
    ToasterManager::Toast(LocText::Final("third"));
    const double seconds = ToasterManager::secondsShown;
    for (const char* text : {"Yes", "No", "third"}) {
        game.Wait(seconds / 2);
        EXPECT_NE(FindText(text), nullptr) << text;
        game.Wait(seconds / 2);
    }
    game.PlayFrames(2);
    EXPECT_EQ(FindText("third"), nullptr);
}

TEST_F(Popups, ToastNeverCoversTappedPlace) {
    const glm::vec2 screen = engine::Window::Size();
    for (const float height : {0.26f, 0.49f, 0.51f, 0.74f}) {
        const glm::vec2 finger(screen.x / 2, screen.y * height);
        game.Drag(finger + glm::vec2(0, 60), finger); // a drag presses no button
        ToasterManager::Toast("txtNo");
        game.Wait(1);
        EXPECT_GT(std::abs(game.Get<engine::RectTransform>("Toast").ScreenRect().Center().y - (screen.y - finger.y)),
                  screen.y / 5);
        game.Wait(ToasterManager::secondsShown);
    }
}

TEST_F(Popups, AchievementToastsAreLimited) {
    for (int i = 0; i < 9; ++i)
        AchievementToastController::Send(LocText::Final("Hooray"), 1); // one is shown, three wait, the rest is dropped
    int arrivals = 0;
    for (int step = 0, wasShown = false; step < 200; ++step) {
        game.Wait(0.05);
        const bool isShown = FindText("Hooray") != nullptr;
        arrivals += isShown && !wasShown;
        wasShown = isShown;
    }
    EXPECT_EQ(arrivals, 4);
}

TEST_F(Popups, AchievementToastsTakeTapsOnlyIfWanted) {
    std::string tapped;
    const auto tap = [&](const char* text) {
        AchievementToastController::Send(LocText::Final(text), 1);
        game.Wait(1);
        game.Tap(PositionOf(*FindText(text)->object));
        game.Wait(2);
    };
    tap("unheard");
    AchievementToastController::onClicked.Subscribe(&game, [&](const std::string& text) { tapped += text; });
    tap("heard");
    EXPECT_EQ(tapped, "heard");
}

TEST_F(Popups, NewTickerLineReplacesOldOne) {
    Ticker::Show(LocText::Final("first"), 2);
    game.Wait(1);
    Ticker::Show(LocText::Final("second"), 2);
    game.Wait(1.5);
    EXPECT_EQ(FindText("first"), nullptr);
    EXPECT_NE(FindText("second"), nullptr);
    game.Wait(1);
    EXPECT_EQ(FindText("second"), nullptr);
}
