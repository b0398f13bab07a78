#include "engine/ui/Label.h"
#include "engine/ui/widgets/Slider.h"
#include "engine/window/Window.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/stakes/ChestCycle.h"
#include "game/battle/match/stakes/MatchEntry.h"
#include "game/battle/match/stakes/MatchSetup.h"
#include "game/battle/match/stakes/Settlement.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/core/scenes/OverrideFader.h"
#include "game/core/settings/Experiments.h"
#include "game/core/settings/RemoteSettings.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/multiplayer/screens/ArenaPrefab.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/ui/framework/NbModal.h"
#include "tests/battle/screens/VisibleMatch.h"
#include "tests/support/Ads.h"
#include "tests/support/ScreenCheck.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

class DuelFromMenu : public testing::Test {
protected:
    DuelFromMenu() {
        game.StartGame();
        game.Wait(1);
    }
    static UserData& Player() { return *UserData::Instance(); }
    void WaitForScene(const std::string& scene) {
        game.WaitUntil([&] { return engine::SceneManager::ActiveName() == scene && !OverrideFader::IsRunning(); }, 40,
                       scene);
    }
    void Enter(std::string_view button = "Battle/Start") {
        game.Tap(button);
        WaitForScene("Main");
        game.WaitUntil(GameControl::IsReady);
        game.Wait(1);
    }
    void WaitForContinue() {
        game.WaitUntil([] { return VisibleMatch::Shows("Continue"); });
        game.Wait(1);
    }
    void Continue() {
        game.Tap("Continue");
        WaitForScene("StandardMenu");
    }

    GameDriver game{{.frameSeconds = 0.05}};
};

} // namespace

TEST_F(DuelFromMenu, WinIsCountedAndShownInMenu) {
    const int coins = Player().FreemiumCurrency();
    Enter();
    EXPECT_EQ(game.TextOf("Top/Row/Name"), GameController::match.opponent.name);
    const auto& deck = GameController::match.player.deck;
    for (const auto& [slot, damage] : {std::pair(2, 500.0f), {0, 300.0f}, {4, 200.0f}})
        GameControl::AddUnitTowerDamage(deck.at(slot).id, damage, true);
    GameControl::LostLife(3, false);
    EXPECT_FALSE(VisibleMatch::Shows("BuildKey"));
    game.Wait(1);
    EXPECT_EQ(game.TextOf("EndBanner"), "Victory!");
    game.Wait(2.5);
    EXPECT_EQ(game.TextOf("Sheet/Header"), "Won");
    EXPECT_FALSE(VisibleMatch::Shows("Continue")) << "a last tap of the match mustn't skip the result";
    WaitForContinue();

    const std::string trophies = std::to_string(ArenaCatalog::Current().arena[0].trophyWin);
    EXPECT_EQ(game.TextOf("Rewards/Trophies/Amount"), "+" + trophies);
    EXPECT_EQ(game.TextOf("Rewards/Coins/Amount"), "+" + std::to_string(Player().FreemiumCurrency() - coins));
    for (int slot = 1; const char* share : {"30%", "0%", "50%", "0%", "20%"})
        EXPECT_EQ(game.Find("Sheet/Ours/Deck/Slot" + std::to_string(slot++))
                      .Children()
                      .back()
                      ->GetComponentInChildren<engine::Label>()
                      ->Text(),
                  share);
    EXPECT_EQ(game.TextOf("Sheet/Best/Card"),
              "Best tower: " + Inventory::Instance()->GetPlayerInfoStatic(deck[2].id)->Name());
    EXPECT_TRUE(VisibleMatch::Shows("Sheet/Ours/Crown"));
    EXPECT_FALSE(VisibleMatch::Shows("Boost"));
    Continue();
    EXPECT_EQ(std::to_string(Player().TotalTrophies()), trophies);
    EXPECT_TRUE(VisibleMatch::ShowsText(
        std::to_string(ArenaCatalog::Current().arena[1].trophyMin - Player().TotalTrophies()) + " more"));
}

TEST_F(DuelFromMenu, WinAnnouncesNewArena) {
    Player().SetTotalTrophyAmount(80);
    Enter();
    GameControl::LostLife(3, false);
    WaitForContinue();
    EXPECT_TRUE(game.TextOf("Sheet/Reason").starts_with("Creeps took their last heart"));
    EXPECT_EQ(game.TextOf("Sheet/Road/Label"), "Tinker's Ford reached!");
    EXPECT_FLOAT_EQ(game.Get<engine::Slider>("Sheet/Road").Value(), 1);
}

TEST_F(DuelFromMenu, LoserGetsAdvice) {
    struct Loser {
        int towers, upgrades, hammers;
        bool hasSupports;
        const char* advice;
    };
    for (const Loser& loser : {Loser{0, 0, 0, true, "Build more towers"},
                               {5, 0, 700, true, "Three of your five cards should attack."},
                               {5, 19, 700, false, "You had 700 hammers left"},
                               {5, 19, 699, false, "Merge twins"},
                               {5, 20, 700, false, "Merge twins"}}) {
        Enter();
        if (loser.hasSupports)
            for (int slot = 0; const int support : {1, 35, 54}) GameController::match.player.deck[slot++].id = support;
        VisibleMatch::SetHammers(1000);
        for (int tower = 0; tower < loser.towers; ++tower) TowerManager::BuyTower(true);
        for (int upgrade = 0; upgrade < loser.upgrades; ++upgrade) TowerUpgrades::Repeat(true, upgrade % 5);
        VisibleMatch::SetHammers(loser.hammers);
        GameControl::LostLife(3, true);
        WaitForContinue();
        EXPECT_TRUE(game.TextOf("Lesson/Text").starts_with(loser.advice)) << game.TextOf("Lesson/Text");
        Continue();
    }
}

TEST_F(DuelFromMenu, LostConnectionIsNamedAsReason) {
    Enter();
    GameControl::EndGame(MatchResult::Lose);
    WaitForContinue();
    EXPECT_EQ(game.TextOf("Reason"), "The connection with the Server has been lost");
}

TEST_F(DuelFromMenu, OnlyYesSurrenders) {
    Player().SetTotalTrophyAmount(150);
    Enter();
    const auto ask = [&] {
        game.Tap("Surrender");
        game.Wait(0.6);
        EXPECT_TRUE(VisibleMatch::ShowsText("it will count as a loss"));
    };
    ask();
    game.Tap(glm::vec2(5, 5));
    game.PressKey(engine::Key::Escape);
    game.Wait(0.6);
    if (VisibleMatch::Shows("Popup")) game.Tap("Popup/Frame/Buttons/Ok");
    game.Wait(0.6);
    EXPECT_FALSE(GameControl::IsGameOver());
    ask();
    NbPlayTests::ClickButtonWithText(game, "Yes");
    WaitForContinue();
    EXPECT_EQ(game.TextOf("Sheet/Header"), "Lost");
    EXPECT_EQ(game.TextOf("Reason"), "You surrendered.");
    EXPECT_LT(Player().TotalTrophies(), 150);
    EXPECT_EQ(game.TextOf("Rewards/Trophies/Amount"), std::to_string(Player().TotalTrophies() - 150));
    Continue();
}

TEST_F(DuelFromMenu, BackKeyTakesOneStepAtATime) {
    const auto back = [&] {
        game.PressKey(engine::Key::Escape);
        game.Wait(0.6);
    };
    Enter();
    game.WaitUntil(GameControl::HasGameStarted);
    game.Tap("EmoteKey");
    back();
    EXPECT_FALSE(VisibleMatch::Shows("EmotePanel"));
    EXPECT_FALSE(VisibleMatch::ShowsText("Surrender?"));
    back();
    EXPECT_TRUE(VisibleMatch::ShowsText("Surrender?"));
    back();
    EXPECT_FALSE(VisibleMatch::ShowsText("Surrender?"));
    EXPECT_FALSE(GameControl::IsGameOver());

    GameControl::LostLife(3, true);
    WaitForContinue();
    EXPECT_TRUE(VisibleMatch::ShowsText("Build more towers")) << "no towers were built";
    back();
    WaitForScene("StandardMenu");
}

TEST_F(DuelFromMenu, IdlePlayerLosesAndLearnsWhy) {
    Enter();
    GameControl::LostLife(2, true);
    VisibleMatch::SetHammers(700);
    game.Tap("Surrender"); // opens a dialog, which the end of the match closes
    game.WaitUntil(GameControl::IsGameOver, 120);
    WaitForContinue();
    EXPECT_TRUE(VisibleMatch::ShowsText("Creeps took your last heart after"));
    EXPECT_TRUE(VisibleMatch::ShowsText("hammers left"));
    Continue();
}

TEST_F(DuelFromMenu, PlayAgainTakesNewStakeOnce) {
    Experiments::Apply({{.experiment = "A", .stringname = "enablePlayAgain"}}, [](const std::string&) { return "1"; });
    Player().SetTotalTrophyAmount(150); // beyond the first arena, where a loss is free
    Enter();
    GameControl::LostLife(3, false);
    game.WaitUntil([] { return VisibleMatch::Shows("PlayAgain"); });
    game.Tap("PlayAgain"); // ignored, because it was meant for the results
    EXPECT_FALSE(MatchEntry::IsRunning());
    game.Wait(1);
    EXPECT_TRUE(VisibleMatch::Shows("Theirs/Portrait/Flag"));
    EXPECT_FALSE(VisibleMatch::Shows("Ours/Portrait/Flag"));
    const int afterWin = Player().TotalTrophies(), loss = GameController::match.arena.trophyLose;
    game.Tap("PlayAgain");
    game.WaitUntil([] { return GameControl::IsReady() && !GameControl::IsGameOver(); }, 20);
    EXPECT_EQ(Player().TotalTrophies(), afterWin + loss);
    EXPECT_EQ(GameController::match.player.trophies, afterWin);
    game.WaitUntil([] { return !TowerManager::GetActiveTowerList(false).empty(); }, 20, "the new bot's first tower");

    GameControl::LostLife(3, false);
    EXPECT_EQ(Player().WinStreak(), 2);
    EXPECT_EQ(Player().TotalTrophies(), afterWin + Settlement::Last().trophyChange);
}

TEST_F(DuelFromMenu, QuickTapsOnContinueDontStartDuel) {
    Enter();
    engine::Window::SetSize({540, 1170}); // in this shape, "Continue" lies over the button that starts a duel
    GameControl::LostLife(3, true);
    WaitForContinue();
    const glm::vec2 place = game.PositionOf("Continue");
    for (int tap = 0; tap < 30; ++tap) {
        game.Tap(place);
        game.Wait(0.1);
    }
    EXPECT_EQ(engine::SceneManager::ActiveName(), "StandardMenu");
    EXPECT_FALSE(NbModal::ModalOpen());
    game.Wait(0.5);
    game.Tap(place);
    EXPECT_TRUE(NbModal::ModalOpen()) << "after a pause, the player wants another duel";
}

TEST_F(DuelFromMenu, MissingOpponentCostsNothing) {
    Player().SetTotalTrophyAmount(150);
    MatchSetup::CreateOpponent(MatchType::New);
    GameController::match.opponent.deck.pop_back();
    MatchEntry::StartGame();
    WaitForScene("Main");
    EXPECT_TRUE(VisibleMatch::ShowsText("Opponent Never Joined!"));
    NbPlayTests::ClickButtonWithText(game, "End Game");
    WaitForScene("StandardMenu");
    EXPECT_EQ(Player().TotalTrophies(), 150);
}

TEST_F(DuelFromMenu, WinSaysWhyItBringsNoChest) {
    NbGameManager::settings.dailyChestUnlocks = 0;
    Enter();
    GameControl::LostLife(3, false);
    WaitForContinue();
    EXPECT_EQ(game.TextOf("Rewards/Chest/Caption"), "Daily Limit");
}

TEST_F(DuelFromMenu, AdBoostsWinOnceIfWatched) {
    Player().SetTotalTrophyAmount(400);
    Player().SetWinStreak(5);
    NbGameManager::settings.additionalTrophiesForWinStreak = true;
    ChestCycle::putIntoSlot = [](auto, int) { return false; };
    Enter();
    GameControl::LostLife(3, false);
    WaitForContinue();
    const auto shownTrophies = [&] {
        return std::stoi(game.TextOf("Rewards/Trophies/Amount")) + std::stoi(game.TextOf("Rewards/Streak/Amount"));
    };
    const int plain = Player().TotalTrophies() - 400;
    EXPECT_EQ(shownTrophies(), plain);
    EXPECT_EQ(game.TextOf("Rewards/Chest/Caption"), "Slots Full");

    game.Tap("Boost");
    Ads::Leave(game);
    EXPECT_EQ(Player().TotalTrophies(), 400 + plain);
    game.Tap("Boost");
    Ads::Watch(game);
    game.Wait(3);
    EXPECT_GT(shownTrophies(), plain);
    EXPECT_EQ(shownTrophies(), Player().TotalTrophies() - 400);
    EXPECT_EQ(game.TextOf("Rewards/Gems/Amount"), "+1");
    EXPECT_FALSE(VisibleMatch::Shows("Boost"));
}

TEST_F(DuelFromMenu, DisabledCardOrMissingCoinsPreventStart) {
    const auto deck = Inventory::Instance()->SelectedCards();
    NbGameManager::settings.disabledPlayerStaticInfoIDs = {999, deck[3]->id, deck[1]->id};
    game.Tap("Battle/Start");
    game.Wait(0.5);
    EXPECT_TRUE(VisibleMatch::ShowsText(deck[3]->Name() + " is temporarily disabled"));
    NbGameManager::settings.disabledPlayerStaticInfoIDs.clear();

    ArenaInfo dear = ArenaCatalog::Current().arena[0];
    dear.betAmount = Player().FreemiumCurrency() + 1;
    game.Get<ArenaPrefab>("Stage").SetArenaPrefabInfo(dear);
    game.Tap("Battle/Start");
    game.Wait(0.6);
    EXPECT_TRUE(VisibleMatch::Shows("Popup"));
    EXPECT_FALSE(OverrideFader::IsRunning());
    game.PressKey(engine::Key::Escape);
    game.Wait(0.6);
    Player().AddFreemiumCurrency(1);
    Enter();
    EXPECT_EQ(Player().FreemiumCurrency(), 0);
}

TEST_F(DuelFromMenu, ArenaListOffersEarlierArenas) {
    const auto& arenas = ArenaCatalog::Current().arena;
    Player().SetTotalTrophyAmount(arenas[3].trophyMin - 150);
    game.Tap("Stage/Arena/Island");
    game.Wait(1);
    EXPECT_EQ(game.TextOf("Arena3/Facts/Locked"), "WIN 150 MORE");
    EXPECT_FALSE(VisibleMatch::Shows("Arena3/Facts/Open"));
    game.Drag("Arena2", {0, 300}, 1);
    game.Wait(2);
    Enter("Arena1/Facts/Open/Start");
    EXPECT_EQ(GameController::match.arena.id, 1);
}

TEST_F(DuelFromMenu, EveryScreenFitsFingersAndLanguages) {
    ScreenCheck check;
    Player().SetNickname("Wolfgang Amadeus");
    Player().SetTotalTrophyAmount(8888);
    game.frameSeconds = 0.2;
    for (const LocalizedLanguage& language : std::vector(LocalizationManager::Languages())) {
        LocalizationManager::SetLocalizedLanguage(language.languageCode);
        game.Wait(2);
        const auto look = [&] {
            game.Wait(1);
            check.CheckScreen(language.languageName);
        };
        game.Tap("Stage/Arena/Island");
        look();
        game.PressKey(engine::Key::Escape);
        game.Wait(1);
        Enter();
        game.WaitUntil([] { return SpawnManager::Instance()->bosses.roll.Elapsed() > 3; });
        look();
        game.WaitUntil(GameControl::HasGameStarted);
        VisibleMatch::SetHammers(12345);
        game.Tap("Deck/Card1");
        look();
        GameControl::AddUnitTowerDamage(GameController::match.player.deck[0].id, 12'345'678, true);
        GameControl::LostLife(3, true);
        WaitForContinue();
        look();
        Continue();
    }
    for (const std::string& fault : check.faults) ADD_FAILURE() << fault;
}
