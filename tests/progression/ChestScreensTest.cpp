#include "engine/ui/Label.h"
#include "engine/window/Window.h"
#include "game/battle/match/GameControl.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/core/scenes/OverrideFader.h"
#include "game/cosmetics/CosmeticResources.h"
#include "game/device/AudioManager.h"
#include "game/multiplayer/screens/MatchStart.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/prefs/TimePref.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaInfo.h"
#include "game/progression/arenas/screens/MiniArenaWindow.h"
#include "game/progression/chests/ChestSaveContainer.h"
#include "game/progression/chests/Chests.h"
#include "game/progression/chests/screens/ChestPurchaseWindow.h"
#include "game/progression/chests/screens/MiniChestWindow.h"
#include "game/progression/chests/screens/home/ChestMenuSlot.h"
#include "game/progression/chests/screens/opening/ChestOpenContainer.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/rewards/RewardPopup.h"
#include "tests/persistence/SavedGame.h"
#include "tests/support/Ads.h"
#include "tests/support/NbPlayTests.h"
#include "tests/support/ScreenCheck.h"

#include <gtest/gtest.h>

using enum Chests::ChestType;
using engine::SceneManager;

namespace {

class ChestScreens : public testing::Test {
protected:
    ChestScreens() {
        game.StartGame();
        game.Wait(1);
    }
    static UserData& Player() { return *UserData::Instance(); }
    static ChestSaveContainer& Slots() { return *ChestSaveContainer::Instance(); }
    static const PlayerInfoStatic& Card(int id) { return *Inventory::Instance()->GetPlayerInfoStatic(id); }
    static const PlayerInfoStatic& Legendary() {
        return **std::ranges::find(Inventory::Instance()->playerInfoStatic, "Legendary", &PlayerInfoStatic::rarity);
    }
    static bool ShowsText(std::string_view text) { return NbPlayTests::FindText(text) != nullptr; }
    static ChestOpenContainer* Opening() { return SceneManager::FindFirst<ChestOpenContainer>(); }

    void WaitForChest() {
        game.WaitUntil([] { return Opening() != nullptr && Opening()->WaitsForTap(); }, 10, "the chest");
    }
    void TapScreen() { game.Tap(glm::vec2(engine::Window::Size()) / 2.0f); }
    void NextItem() {
        TapScreen();
        WaitForChest();
    }
    void Press(std::string_view path) {
        game.Tap(path);
        game.Wait(0.6);
    }
    void Confirm() {
        game.Wait(1);
        EXPECT_EQ(game.TextOf("Reward/Frame/Ribbon"), "CHEST REWARDS");
        Press("Reward/Frame/Keys/Ok");
    }
    void TapThrough() {
        WaitForChest();
        for (int frame = 0; frame < 500 && Opening() != nullptr; ++frame) TapScreen();
        Confirm();
    }
    void UseSlots(std::initializer_list<Chests::ChestType> chests) {
        NbGameManager::settings.autoOpenChests = false;
        for (const auto type : chests) Slots().AddChestToChestSlot(ChestSaveContainer::CreateChestSlotInfo(type, 0));
        game.LoadScene("StandardMenu");
        game.Wait(1);
    }

    GameDriver game{{.frameSeconds = 0.05}};
};

} // namespace

TEST_F(ChestScreens, ChestOfWonDuelOpensInMenu) {
    MatchStart::StartMatchmaking(MatchType::New);
    game.WaitUntil(
        [] {
            return TDCore::GameControl::Available() && TDCore::GameControl::IsReady() && !OverrideFader::IsRunning();
        },
        60);
    TDCore::GameControl::LostLife(3, false);
    game.Wait(8);
    EXPECT_EQ(game.TextOf("Rewards/Chest/Caption"), "Lightning Chest");
    const int coins = Player().FreemiumCurrency();
    game.Tap("Continue");
    WaitForChest();
    EXPECT_TRUE(ShowsText("Tap to open"));
    EXPECT_FALSE(ShowsText("Skip")) << "not in the first arena";
    EXPECT_EQ(FileLoad::LoadString(FileType::Inventory), Inventory::Instance()->GetInventoryJson());
    EXPECT_FALSE(Inventory::Instance()->NewCards().empty());

    NextItem();
    EXPECT_EQ(game.TextOf("Item/Amount"), std::to_string(Player().FreemiumCurrency() - coins) + " \uFFFC");
    TapThrough();
    EXPECT_FALSE(NbModal::ModalOpen());
    EXPECT_TRUE(game.Find("FlyIns/Freemium").IsActive());
    EXPECT_TRUE(game.Find("Today/Row").Child(0)->Find("Claimed")->IsActive());
    EXPECT_FALSE(game.Find("Today/Row").Child(1)->Find("Claimed")->IsActive());
}

TEST_F(ChestScreens, EachTapShowsOneItem) {
    Chests::OpenChest(
        {.goldMin = 120, .specialCardGrantId = {Legendary().id, 0}, .specialCardGrantQuantity = {1, 2}, .emotes = {8}},
        0, true, {});
    TapScreen();
    WaitForChest();
    EXPECT_TRUE(ShowsText("Tap to open")) << "a tap while the chest falls must do nothing";
    EXPECT_THROW(game.Find("FlyIns/Freemium"), std::runtime_error);
    game.Wait(6.2);
    EXPECT_TRUE(game.Find("Finger").IsActive());

    TapScreen();
    NextItem();
    EXPECT_EQ(game.TextOf("Item/Amount"), "120 \uFFFC");
    EXPECT_EQ(game.TextOf("Left/Label"), "3");
    NextItem();
    EXPECT_EQ(game.TextOf("Item/Amount"), CosmeticResources::GetEmote(8)->GetCosmeticName());
    std::vector<std::string> heard;
    engine::Subscriber ear;
    AudioManager::onEffectPlayedE.Subscribe(&ear,
                                            [&](const engine::Sound& sound, float) { heard.push_back(sound.Name()); });
    NextItem();
    game.Wait(1);
    EXPECT_EQ(heard, std::vector<std::string>{"Sounds/Chest_DuplicateCardUpgradeAvailable"});
    EXPECT_TRUE(ShowsText("2x " + Card(0).Name()));
    EXPECT_TRUE(ShowsText("Ready to upgrade"));

    TapScreen();
    game.Wait(1.2);
    EXPECT_FALSE(ShowsText("1x " + Legendary().Name())) << "a legendary card must be announced first";
    NextItem();
    EXPECT_TRUE(ShowsText("1x " + Legendary().Name()));
    EXPECT_TRUE(ShowsText("New"));
    EXPECT_EQ(game.TextOf("Facts/About"), Legendary().Description3());
    TapScreen();
    Confirm();
    EXPECT_EQ(Opening(), nullptr);
}

TEST_F(ChestScreens, SkippedChestListsAllItems) {
    Player().SetTotalTrophyAmount(100);
    bool wasShown = false;
    PopupManager::Show(PopupType::Rate, {[&] { wasShown = true; }});
    Chests::OpenChest({.goldMin = 777}, 0, true, {});
    Chests::OpenChest({.chestType = GiantChest, .goldMin = 1}, 0, true, {});
    game.Wait(1);
    Press("Skip");
    EXPECT_TRUE(ShowsText("777"));
    EXPECT_FALSE(wasShown) << "other popups must wait for the chest";
    EXPECT_EQ(Opening(), nullptr);
    Confirm();
    WaitForChest();
    EXPECT_TRUE(ShowsText("Giant Chest"));
    Press("Skip");
    Confirm();
    EXPECT_TRUE(wasShown);
}

TEST_F(ChestScreens, SlotsUnlockByTimeAdsAndGems) {
    UseSlots({SilverChest, GoldChest, WoodenChest, SilverChest});
    Press("Battle/Start");
    EXPECT_TRUE(ShowsText("Chest Slots Full!"));
    NbPlayTests::ClickButtonWithText(game, "No");
    game.Wait(0.6);

    Press("Won/Slots/Slot1");
    EXPECT_TRUE(ShowsText("Epic: 8% Chance"));
    EXPECT_FALSE(ShowsText("Open now"));
    Press("StartUnlock");
    EXPECT_TRUE(ShowsText("2h, 59m"));

    Player().SetPremiumCurrency(47);
    Press("Won/Slots/Slot2");
    EXPECT_EQ(game.TextOf("OpenNow/Label/Price"), "\uFFFC 48");
    EXPECT_FALSE(ShowsText("Unlock next"));
    Press("OpenNow");
    EXPECT_TRUE(Slots().ChestInSlot(1));
    game.Tap(glm::vec2(3, 3));
    game.Wait(0.6);
    Player().SetPremiumCurrency(100);
    auto& window = *SceneManager::FindFirst<ChestPurchaseWindow>();
    game.Tap("OpenNow");
    window.PurchaseChest();
    EXPECT_EQ(Player().PremiumCurrency(), 52) << "a second press must not cost anything";
    TapThrough();

    Ads::MakeInstant(game);
    Press("Won/Slots/Slot1");
    Press("SpeedUp");
    EXPECT_EQ(game.TextOf("Unlock/Time"), "2h, 29m");
    EXPECT_EQ(game.TextOf("OpenNow/Label/Price"), "\uFFFC 14");
    engine::Clock::AdvanceForTest(3 * 3600);
    game.Wait(0.6);
    EXPECT_FALSE(NbModal::ModalOpen()) << "the window of a chest that is ready closes";
    Press("Won/Slots/Slot1");
    TapThrough();

    Player().UnlockBattlePass(true);
    Press("Won/Slots/Slot4");
    Press("StartUnlock");
    Press("Won/Slots/Slot3");
    Press("Queue");
    EXPECT_GT(Slots().Slot(2).TimeRemainingInSeconds(), Slots().Slot(3).TimeRemainingInSeconds());
    EXPECT_TRUE(game.Find("Won/Slots/Slot1").Children().empty());
}

TEST_F(ChestScreens, FreeGoalAndSoldChestsOpenByTaps) {
    Press("FreeChest");
    TapThrough();
    EXPECT_EQ(game.TextOf("FreeChest/Strip/Caption"), "Next: 3h, 59m");

    const int target = Chests::GetGoalChestInfo().chestTarget;
    PlayerPrefsHandler::SetGoalTarget(3 * target + 1);
    Press("LeftRail/GoalChest");
    Press("OpenOne");
    TapThrough();
    EXPECT_TRUE(ShowsText("OPEN x2"));
    Press("OpenAll");
    Confirm();
    EXPECT_EQ(Player().TotalChests(), 4);
    EXPECT_EQ(game.TextOf("Goal/Tickets"), fmt::format("1/{}", target));
    EXPECT_THROW(game.Find("OpenOne"), std::runtime_error);
    game.PressKey(engine::Key::Escape);
    game.Wait(0.6);

    Player().SetPremiumCurrency(90);
    ChestPurchaseWindow::Open().Initialize(*Chests::GetChestInfo(KingChest), 80, true);
    game.Wait(0.6);
    Press("Keys/Buy");
    TapThrough();
    EXPECT_EQ(Player().PremiumCurrency(), 10);
}

TEST_F(ChestScreens, BubblesListContents) {
    ChestInfo chest{.goldMin = 5, .goldMax = 9, .specialCardGrantId = {0}, .specialCardGrantQuantity = {1}};
    chest.cards[0].guaranteed = 3;
    chest.cards[3].extraCardChance = 0.1f;
    using Lines = std::vector<std::string>;
    EXPECT_EQ(MiniChestWindow::Lines(chest, false), (Lines{"<sprite=1> 5 - 9", "<sprite=10> x3", "<sprite=9> x0-1"}));
    EXPECT_EQ(MiniChestWindow::Lines(chest, true), (Lines{"<sprite=1> 5 - 9", "<sprite=10> x2", "<sprite=9> x0-1",
                                                          Card(0).RarityIconString() + " x1 " + Card(0).Name()}));

    game.Tap(NbPlayTests::PositionOf(*game.Find("Today/Row").Child(0)));
    game.Wait(1);
    EXPECT_TRUE(ShowsText("Lightning Chest"));
    game.Tap(glm::vec2(3, 500));
    EXPECT_FALSE(ShowsText("Lightning Chest"));

    ArenaInfo arena;
    arena.coinGrantWinMin = arena.coinGrantWinMax = 15;
    arena.trophyWin = 30, arena.trophyLose = -8;
    MiniArenaWindow::Show(arena, game.Find("Battle"));
    EXPECT_EQ(game.TextOf("MiniArenaWindow(Clone)"), "\uFFFC 15 Per Win\nx20 Daily\n\uFFFC+30   \uFFFC-8");
}

TEST_F(ChestScreens, PlainTimerUsesItsPrefs) {
    auto& timer = *game.Find("Today/Invitation").AddComponent<ChestMenuSlot>();
    timer.timerText = timer.GetComponent<engine::Label>();
    timer.minutesToWait = 90;
    NbPrefs::SetInt("chestMenu0", 1);
    TimePref{"timeToOpen0"} = NbGameManager::GetUtcNow();
    game.Wait(1);
    EXPECT_TRUE(ShowsText("Next: 1h, 29m"));
    engine::Clock::AdvanceForTest(90 * 60);
    game.PlayFrames();
    EXPECT_TRUE(timer.readyToOpen);
}

TEST_F(ChestScreens, FitFingersAndEveryLanguage) {
    ScreenCheck check;
    Player().SetTotalTrophyAmount(7000);
    PlayerPrefsHandler::SetGoalTarget(888);
    UseSlots({MagicalChest, LegendaryChest});
    for (const LocalizedLanguage& language : std::vector(LocalizationManager::Languages())) {
        LocalizationManager::SetLocalizedLanguage(language.languageCode);
        game.Wait(1.5);
        for (const char* key : {"Won/Slots/Slot1", "Won/Slots/Slot2", "LeftRail/GoalChest"}) {
            Press(key);
            check.CheckScreen(language.languageName);
            engine::Destroy(NbModal::Top()->object);
        }
        Slots().StartCountdown(0);

        Chests::OpenChest({.chestType = LegendaryChest}, 0, true, {});
        WaitForChest();
        game.Wait(0.6);
        check.CheckScreen(language.languageName);
        // The description of every card must fit.
        for (const PlayerInfoStatic* card : Inventory::Instance()->playerInfoStatic) {
            game.Find("Item").Find("Facts")->SetActive(true);
            game.Find("Facts/About/Text").GetComponent<engine::Label>()->SetText(card->Description3());
            game.Wait(card->id == 0 ? 0.6 : game.frameSeconds);
            check.CheckScreen(language.languageName);
        }
    }
    for (const std::string& fault : check.faults) ADD_FAILURE() << fault;
}

TEST(WonChest, OpensInFirstMenuAfterKill) {
    SavedGame saved;
    saved.PlayFromFirstFrame([](GameDriver& game) {
        game.StartGame();
        MenuTutorialController::Instance()->SkipAllTutorials();
        ChestSaveContainer::Instance()->AddChestToChestSlot(
            ChestSaveContainer::CreateChestSlotInfo(Chests::ChestType::SilverChest, 0));
        game.Wait(1);
    });
    saved.PlayFromFirstFrame([](GameDriver& game) {
        game.StartGame();
        game.WaitUntil([] { return engine::SceneManager::FindFirst<ChestOpenContainer>() != nullptr; }, 10);
    });
}
