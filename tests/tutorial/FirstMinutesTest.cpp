#include "engine/core/Json.h"
#include "engine/window/Window.h"
#include "game/accounts/FirebaseAuthenticator.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TutorialHooks.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/core/scenes/OverrideFader.h"
#include "game/core/testers/SROptions.h"
#include "game/device/AudioManager.h"
#include "game/multiplayer/screens/Arena.h"
#include "game/multiplayer/screens/MatchStart.h"
#include "game/opponents/recordings/CassettePlayer.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/FlagFields.h"
#include "game/persistence/record/fields/TutorialProgress.h"
#include "game/persistence/transfer/SavedProgress.h"
#include "game/progression/chests/ChestSaveContainer.h"
#include "game/quests/QuestManager.h"
#include "game/social/names/NameChoice.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/tutorial/lessons/screens/ChestFlow.h"
#include "game/tutorial/match/screens/TutorialController.h"
#include "game/tutorial/match/screens/TutorialDialogController.h"
#include "game/tutorial/scripts/ScriptedRecording.h"
#include "game/ui/coach/PointingHand.h"
#include "game/ui/framework/NbModal.h"
#include "game/ui/shell/StandardUIController.h"
#include "tests/persistence/SavedGame.h"
#include "tests/support/MatchDriver.h"
#include "tests/support/RepeatCount.h"
#include "tests/tutorial/Newcomer.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

constexpr int flameCard = 0, sparkCard = 5, infernoCard = 20, firstQuest = 9001;

int DialogLine() {
    return TutorialController::Available() ? TutorialController::Instance()->Dialog().CurrentLine() : -1;
}
bool HasHadAllLessons() { return Newcomer::Progress("tut3complete") == TutorialProgress::done; }
bool MenuIsOpen() { return MenuTutorialController::IsInMenu() && !OverrideFader::IsRunning(); }

void SkipTheDialog(GameDriver& game) {
    game.WaitUntil([] { return Newcomer::Sees("SkipTutorial") && !OverrideFader::IsRunning(); }, 20, "the skip button");
    game.Tap("SkipTutorial");
    game.Wait(0.6);
    game.Tap("Buttons/Cancel");
    game.Wait(0.6);
}

void GoToFirstLesson(GameDriver& game, Newcomer& newcomer) {
    SkipTheDialog(game);
    newcomer.FollowUntil([] { return MenuIsOpen() && Newcomer::Sees("LessonSettings"); }, 60, "the first lesson");
}

TEST(FirstMinutes, HandsLeadToTheWholeMenu) {
    GameDriver game;
    Newcomer newcomer(game);
    game.WaitUntil([] { return !MenuTutorialController::IsInMenu() || !Newcomer::Sees("Loading"); });
    EXPECT_FALSE(MenuTutorialController::IsInMenu()) << "the loading screen hides the menu";

    newcomer.FollowUntil([] { return DialogLine() == 1; }, 20, "Orrin's first words");
    EXPECT_TRUE(AudioManager::IsMusicPlaying("Duel_Lanterns"));
    newcomer.FollowUntil([] { return DialogLine() == 7; }, 90, "Orrin's board");
    ASSERT_NE(TowerManager::GetTowerOnNode(true, 8), nullptr);
    EXPECT_EQ(TowerManager::GetTowerOnNode(true, 8)->PlayerInfoStaticId, sparkCard);
    EXPECT_EQ(TowerUpgrades::LevelOfSlot(true, 4), 1);
    newcomer.FollowUntil(GameControl::IsGameOver, 90, "the end of Orrin's duel");
    EXPECT_EQ(GameControl::GetLife(false), 0);
    EXPECT_EQ(Player().TotalTrophies(), 30);

    newcomer.FollowUntil(MenuIsOpen, 30, "the first menu");
    for (const char* later : {"ShopTab", "EventsTab", "Modes/Coop", "Modes/Friend", "Stage/Road", "Banners"})
        EXPECT_FALSE(Newcomer::Sees(later)) << later;
    newcomer.winsRealDuels = false;
    newcomer.secondsToThink = 4; // no lesson may give up on a slow player
    newcomer.FollowUntil(Newcomer::IsInRealDuel, 180, "the second duel");
    EXPECT_EQ(Inventory::Instance()->GetPlayerLevel(flameCard), 1);
    EXPECT_TRUE(NameChoice::HasChosenName());
    EXPECT_TRUE(CassettePlayer::UseAndReady());
    EXPECT_LE(std::exchange(newcomer.guidedTaps, 0), 10);

    GameControl::EndGame(MatchResult::Win);
    newcomer.FollowUntil(Newcomer::IsInRealDuel, 240, "the third duel");
    EXPECT_TRUE(Player().HasReceivedReward(1));
    EXPECT_LE(std::exchange(newcomer.guidedTaps, 0), 10);
    TowerManager::BuyTower(true);
    EXPECT_EQ(TowerManager::GetActiveTowerList(true).front()->PlayerInfoStaticId, infernoCard);

    GameControl::EndGame(MatchResult::Win);
    newcomer.FollowUntil([] { return HasHadAllLessons() && !NbModal::ModalOpen(); }, 240, "the whole menu");
    newcomer.secondsToThink = 0.5;
    EXPECT_LE(newcomer.guidedTaps, 10);
    for (const char* part : {"ShopTab", "EventsTab", "Modes/Coop", "Modes/Friend", "Stage/Road", "Banners"})
        EXPECT_TRUE(Newcomer::Sees(part)) << part;
    EXPECT_FALSE(MenuTutorialController::TutorialRunning());

    // The player's first co-op match is with Orrin.
    game.Wait(1);
    game.Tap("Modes/Coop");
    newcomer.FollowUntil(GameControl::IsGameOver, 180, "the end of the co-op lesson");
    EXPECT_EQ(GameController::match.type, MatchType::CoopTutorial);

    EXPECT_GT(PlayerPrefsHandler::GoalTarget(), 0);
    EXPECT_EQ(PlayerPrefsHandler::CoopTutorialComplete.Get(), 1);

    // Orrin's duel can be replayed, but brings nothing.
    newcomer.FollowUntil(MenuIsOpen, 30, "the menu");
    newcomer.FollowUntil([] { return !NbModal::ModalOpen(); }, 30, "the home page");
    const std::tuple before(Player().TotalTrophies(), Player().FreemiumCurrency(), Player().CurrentChest());
    StandardUIController::Instance()->OpenWindow("menu/SettingsWindow");
    game.Wait(0.6);
    game.Tap("ReplayDuel");
    SkipTheDialog(game);
    EXPECT_TRUE(GameControl::HasPlayerWon());
    EXPECT_EQ(std::tuple(Player().TotalTrophies(), Player().FreemiumCurrency(), Player().CurrentChest()), before);
}

TEST(FirstMinutes, ConstantTapsLeadThroughAllLessons) {
    GameDriver game;
    engine::Window::SetSize({400, 1100}); // here, the X of a card's window appears over the card
    Newcomer newcomer(game);
    game.frameSeconds = 1.0 / 60;
    newcomer.secondsToThink = 0.067; // ten taps a second
    newcomer.neverStopsTapping = true;
    newcomer.winsRealDuels = false;
    newcomer.FollowUntil(Newcomer::IsInRealDuel, 240, "the second duel");
    EXPECT_EQ(Inventory::Instance()->GetPlayerLevel(flameCard), 1) << "the lesson only asks for one upgrade";
    GameControl::EndGame(MatchResult::Win);
    newcomer.FollowUntil(Newcomer::IsInRealDuel, 240, "the third duel");
    TowerManager::BuyTower(true);
    EXPECT_EQ(TowerManager::GetActiveTowerList(true).front()->PlayerInfoStaticId, infernoCard) << "a step was skipped";
    GameControl::EndGame(MatchResult::Win);
    newcomer.FollowUntil(HasHadAllLessons, 240, "the last lesson");
}

TEST(FirstMinutes, HandsWinOrrinsDuel) {
    GameDriver game;
    Newcomer newcomer(game);
    for (int duel = 0; duel < RepeatCount("KORVANE_ORRINS_DUELS", 2); ++duel) {
        game.WaitUntil([] { return DialogLine() == 0; });
        newcomer.FollowUntil(GameControl::IsGameOver, 180, "the end");
        EXPECT_TRUE(GameControl::HasPlayerWon());
        EXPECT_EQ(GameControl::GetLife(false), 0) << "seed " << GameController::match.seed;
        MatchStart::StartMatchmaking(MatchType::Tutorial2);
    }
}

TEST(FirstMinutes, RandomTapsCannotLoseOrrinsDuel) {
    GameDriver game;
    Newcomer newcomer(game);
    engine::Random chance(1);
    for (int duel = 0; duel < RepeatCount("KORVANE_WILD_DUELS", 2); ++duel) {
        game.WaitUntil([] { return DialogLine() == 0; });
        const auto isOverAfterFumbling = [&] {
            for (int i = 0; i < 4 && !GameControl::IsGameOver(); ++i) newcomer.Fumble(chance);
            return GameControl::IsGameOver();
        };
        newcomer.FollowUntil(isOverAfterFumbling, 300, "the end");
        EXPECT_TRUE(GameControl::HasPlayerWon()) << duel;
        MatchStart::StartMatchmaking(MatchType::Tutorial2);
    }
}

TEST(FirstMinutes, WaitingCannotLoseAndSkippingPays) {
    GameDriver game;
    Newcomer newcomer(game);
    game.WaitUntil([] { return DialogLine() == 1; }, 20);
    game.Wait(60);
    EXPECT_EQ(GameControl::GetLife(true), 0);
    EXPECT_FALSE(GameControl::IsGameOver());
    EXPECT_EQ(SpawnManager::GetCurrentWaveIndex(), 0) << "no wave comes by itself";
    game.Tap(Newcomer::Hand().value().first);
    EXPECT_THROW(game.Tap("Deck/Card1"), std::runtime_error);

    SkipTheDialog(game);
    EXPECT_TRUE(GameControl::HasPlayerWon());
    EXPECT_EQ(Player().TotalTrophies(), 30);
    game.WaitUntil([] { return Newcomer::Sees("Reason"); }, 10, "the result");
    EXPECT_EQ(game.TextOf("Sheet/Reason"), "") << "no creep took a heart";
    EXPECT_FALSE(Newcomer::Sees("Praise"));
    newcomer.FollowUntil([] { return Newcomer::Progress("upgradeLesson") > 1; }, 90, "the first lesson");
}

TEST(FirstMinutes, LessonSurvivesSettingsAndNewMenu) {
    GameDriver game;
    Newcomer newcomer(game);
    GoToFirstLesson(game, newcomer);
    game.Tap("LessonSettings");
    game.Wait(0.6);
    EXPECT_FALSE(Newcomer::Hand());
    game.Tap("Frame/Close");
    game.Wait(0.6);
    EXPECT_TRUE(Newcomer::Hand());

    game.LoadScene("StandardMenu"); // as after a change of language
    game.Wait(1);
    EXPECT_TRUE(Newcomer::Hand());

    MenuTutorialController::Instance()->SkipAllTutorials();
    game.Wait(2);
    newcomer.FollowUntil([] { return !NbModal::ModalOpen(); }, 20, "the home page");
    EXPECT_FALSE(Newcomer::Hand());
    game.Tap("ShopTab");
}

TEST(FirstMinutes, NamedPlayersAreNotAskedForAName) {
    GameDriver game;
    Newcomer newcomer(game);
    GoToFirstLesson(game, newcomer);
    game.Tap("LessonSettings");
    game.Wait(0.6);
    game.Tap("Name/Confirm");
    game.Wait(1);
    ASSERT_TRUE(NameChoice::HasChosenName() && !NbModal::ModalOpen());
    newcomer.winsRealDuels = false;
    newcomer.onSight = [] { EXPECT_FALSE(Newcomer::Sees("NameField")); };
    newcomer.FollowUntil(Newcomer::IsInRealDuel, 120, "the second duel");
}

TEST(FirstMinutes, ExperiencedPlayersGetNoLessons) {
    SavedGame saved;
    saved.Play([](GameDriver&) {
        Player().SetLossCount(1);
        Player().SaveUserData(true);
    });
    saved.PlayFromFirstFrame([](GameDriver& game) {
        Newcomer veteran(game);
        game.Wait(3);
        EXPECT_TRUE(MenuIsOpen() && Newcomer::Sees("ShopTab") && HasHadAllLessons());
        EXPECT_FALSE(Newcomer::Hand());
        EXPECT_EQ(Player().TotalTrophies(), 0);
        EXPECT_FALSE(Inventory::Instance()->IsPlayerUnlocked(infernoCard));
    });
}

TEST(FirstMinutes, RecordFromElsewhereEndsLessons) {
    GameDriver game;
    Newcomer newcomer(game);
    GoToFirstLesson(game, newcomer);
    for (const bool hasPlayed : {true, false}) {
        // Neither record says that any lesson has begun.
        Player().userDataInfo.flags.tutorialProgress = {};
        const std::string record =
            hasPlayed ? Player().GetUserDataJson() : engine::ToJson(UserDataInfo::ForNewPlayer());
        SavedProgress other{{{FileType::Save, record}}};
        other.saveFiles.emplace();
        other.Adopt();
        if (!hasPlayed) FirebaseAuthenticator::OnAllUserDataDeleted();
        game.LoadScene("StandardMenu");
        game.Wait(3);
        EXPECT_TRUE(MenuIsOpen() && Newcomer::Sees("ShopTab") && HasHadAllLessons()) << hasPlayed;
        EXPECT_FALSE(Newcomer::Hand() || MenuTutorialController::TutorialRunning());
    }
}

TEST(FirstMinutes, BeginnersWinSecondDuelNineTimesInTen) {
    MatchDriver match;
    match.game.StartGame();
    const int duels = RepeatCount("KORVANE_SECOND_DUELS", 10);
    int wins = 0, withBoss = 0;
    for (int seed = 1; seed <= duels; ++seed) {
        MatchDescription duel = MatchDriver::Duel(seed);
        duel.player.driver = "BeginnerDriver";
        duel.opponent.driver = "GoapManager";
        CassettePlayer::SetRecording(duel.opponent, LoadScriptedRecording("GentleDuel", "GentleDuelMetadata"));
        match.Start(duel);
        TutorialHooks::recordingFromQueue = true;
        wins += match.PlayToEnd() == MatchResult::Win;
        withBoss += SpawnManager::IsBossWave() || SpawnManager::GetBossRound() > 0;
    }
    EXPECT_GE(10 * wins, 9 * duels) << "run record-seeds --tutorial to renew the recording";
    EXPECT_GE(10 * withBoss, 8 * duels) << "the opponent should last until the first boss";
    fmt::print("The beginner has won {} of {}, and met a boss in {}\n", wins, duels, withBoss);
}

/// All runs but the last are cut short, and some actions are random. The last run must finish the lessons.
TEST(FirstMinutes, CrashesDontStopLessonsOrRepeatGifts) {
    for (int seed = 0; seed < RepeatCount("KORVANE_NEWCOMERS", 2); ++seed) {
        SCOPED_TRACE(seed);
        const bool chestsOpenByThemselves = seed % 2 == 0;
        const auto openChestOrDuel = [](GameDriver& game, Newcomer& newcomer) { // between lessons no hand shows the way
            if (!MenuIsOpen() || NbModal::ModalOpen() || MenuTutorialController::TutorialRunning()) return;
            if (!ChestSaveContainer::Instance()->IsEmpty()) ChestSaveContainer::Instance()->OpenChest(0, true);
            else if (!HasHadAllLessons()) MatchStart::StartMatchmaking(MatchType::New);
            game.Wait(1);
            newcomer.Act();
        };
        SavedGame saved;
        constexpr int kills = 5;
        for (int start = 0; start <= kills; ++start)
            saved.PlayFromFirstFrame(
                [&](GameDriver& game) {
                    engine::Random chance(static_cast<std::uint32_t>(100 * seed + start));
                    Newcomer newcomer(game, chestsOpenByThemselves);
                    if (Player().WinCount() == 0) SkipTheDialog(game);
                    const auto act = [&] {
                        if (MenuTutorialController::VisualTutorialRunning() && !NbModal::ModalOpen() &&
                            chance.Range(0, 2) == 0)
                            newcomer.Fumble(chance);
                        else newcomer.Act();
                        openChestOrDuel(game, newcomer);
                    };
                    for (int left = start < kills ? chance.Range(3, 45) : 900; left > 0 && !HasHadAllLessons(); --left)
                        act();
                    if (start < kills) return;

                    EXPECT_TRUE(HasHadAllLessons()) << engine::ToJson(Player().userDataInfo.flags.tutorialProgress);
                    EXPECT_EQ(std::ranges::count(QuestManager::Instance()->Tracker().activeQuests, firstQuest,
                                                 &Quest::trackingID),
                              1);
                    EXPECT_TRUE(Inventory::Instance()->IsPlayerUnlocked(infernoCard));
                },
                SavedGame::End::Crash);
    }
}

TEST(TestersLessons, FirstChestLeadsToPlayButton) {
    GameDriver game;
    Newcomer tester(game);
    MenuTutorialController::Instance()->SkipAllTutorials();
    game.Wait(4);
    game.LoadScene("StandardMenu");
    game.WaitUntil(MenuIsOpen);
    SROptions::Press("PlayFirstChestTutorial");
    game.WaitUntil(GameControl::IsGamePlaying, 30, "waves that begin by themselves");
    GameControl::EndGame(MatchResult::Win);
    const auto isAt = [](ChestFTUEState state) {
        return [state] { return ChestFlow::Available() && ChestFlow::Instance()->ChestFTUECurrentState() == state; };
    };
    tester.FollowUntil(isAt(ChestFTUEState::RosterClicked), 90, "the new card");
    EXPECT_GE(Inventory::Instance()->GetPlayerCopies(flameCard), 4);
    tester.Act();
    game.Wait(0.6);
    game.Tap("Content/Slots/Slot1");
    tester.FollowUntil(isAt(ChestFTUEState::PlayClicked), 20, "the play button");
    Arena::Instance()->ShowArenaScreen();
    game.Wait(1);
    const engine::Rect start = engine::RectTransform::Of(*game.Find("Arena0").FindDeep("Start")).ScreenRect();
    EXPECT_TRUE(std::ranges::any_of(engine::SceneManager::FindAll<PointingHand>(), [&](const PointingHand* hand) {
        return hand->IsShown() && hand->Places() && start.Contains(hand->Places()->first);
    }));
}

TEST(TestersLessons, TestDialogPlaysThroughPauses) {
    GameDriver game;
    Newcomer tester(game);
    SkipTheDialog(game);
    MenuTutorialController::Instance()->SkipAllTutorials();
    game.LoadScene("StandardMenu");
    SROptions::Press("PlayTestDialog");
    game.WaitUntil([] { return DialogLine() == 0; });
    tester.FollowUntil(GameControl::IsGamePaused, 30, "a pause");
    tester.FollowUntil(GameControl::IsGameOver, 120, "the end");
    EXPECT_EQ(Newcomer::Progress("testDialog"), TutorialProgress::done);
}

TEST(Tips, TurnPageByPage) {
    GameDriver game;
    game.StartGame();
    game.Wait(1);
    SROptions::Press("ShowTips");
    game.Wait(0.6);
    EXPECT_FALSE(Newcomer::Sees("Frame/Previous"));
    for (int page = 1; page < 5; ++page) {
        game.Tap("Frame/Next");
        game.Wait(0.6);
    }
    EXPECT_FALSE(Newcomer::Sees("Frame/Next"));
    game.Tap("Frame/Done");
    game.Wait(0.6);
    EXPECT_FALSE(NbModal::ModalOpen());
}

} // namespace
