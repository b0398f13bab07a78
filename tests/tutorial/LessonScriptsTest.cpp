/*
 * Builds small lessons and dialogs from one-line scripts and checks what they do to a started
 * game. Words become events, events become steps, and Begin installs the steps as the sole lesson,
 * which Initialize starts at once if its conditions allow. The tests then play the part of the
 * player: they report actions through CheckContinueAction or tap the screen, and read the stored
 * progress, the player's goods or the visible objects. Events of match dialogs skip the lesson and
 * are applied directly. The last test runs nothing and hands faulty scripts to the audit.
 */
#include "engine/core/Text.h"
#include "engine/ui/widgets/ScrollView.h"
#include "engine/window/Window.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/stakes/Settlement.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/screens/InventoryDisplay.h"
#include "game/core/bundles/CatalogCheck.h"
#include "game/core/scenes/OverrideFader.h"
#include "game/core/testers/SROptions.h"
#include "game/multiplayer/screens/MatchStart.h"
#include "game/opponents/recordings/CassettePlayer.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/progression/chests/Chests.h"
#include "game/shop/offers/ShopChests.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/tutorial/match/screens/DialogEffects.h"
#include "game/tutorial/match/screens/TutorialController.h"
#include "game/tutorial/match/screens/TutorialDialogController.h"
#include "game/tutorial/scripts/ScriptAudit.h"
#include "game/ui/framework/NbModal.h"
#include "game/ui/shell/StandardUIController.h"
#include "tests/persistence/SavedGame.h"
#include "tests/tutorial/Newcomer.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

using Lessons = MenuTutorialController;
using Action = MenuTutorialStep;
using Step = TutorialDB::TutorialStep;

/// Parses an event such as "GrantGems 5".
template <class Event> Event EventOf(const std::string& line) {
    // For "GrantGems 5" the type is GrantGems and one parameter, 5, remains. The type must be read
    // while its name is still the first word, before the erase.
    Event event;
    for (const std::string_view word : engine::text::Split(line, ' ')) event.eventParams.emplace_back(word);
    event.eventType = event.eventParams.template Name<decltype(event.eventType)>(0);
    event.eventParams.erase(event.eventParams.begin());
    return event;
}

// Without events the result is a step that merely waits for the given action. Tests adjust the
// returned step before they pass it to Begin.
Step StepOf(Action until, std::initializer_list<std::string> events = {}) {
    Step step{.continueAction = until, .triggerTimings = {{TriggerTiming::Startup}}};
    for (const std::string& line : events) step.tutorialEvents.push_back(EventOf<TutorialDB::TutorialEvent>(line));
    return step;
}

// The ID must stay the same as the one that Begin resets and Stored reads, or the tests would look
// at the progress of another lesson.
TutorialDB LessonOf(std::vector<Step> steps) {
    return {.name = "Lesson", .TutorialID = "lesson", .tutorialSteps = std::move(steps)};
}

class LessonScripts : public testing::Test {
protected:
    LessonScripts() {
        game.frameSeconds = 0.05;
        game.StartGame();
        game.Wait(1);
    }

    static void Begin(std::vector<Step> steps) {
        Lessons::Instance()->ClearActiveTutorials();
        // Progress is kept under the ID, and several tests begin more than one lesson. Without the
        // reset before Initialize, a later lesson would resume where the previous one stopped.
        Lessons::StoreProgress("lesson", 0);
        Lessons::Instance()->Initialize({std::make_shared<TutorialDB>(LessonOf(std::move(steps)))});
    }
    // Gives the index of the step at which the lesson would resume, or 999 once it is finished.
    static int Stored() { return Newcomer::Progress("lesson"); }

    GameDriver game;
};

TEST_F(LessonScripts, StepEndsOnceAndCheckpointIsKept) {
    Step slow = StepOf(Action::CardSelected, {"GrantGems 1"}), marked = StepOf(Action::CardSelected);
    // For one second after its action the first step is still ending. The second CardSelected
    // below falls into this gap, and the next step waits for the same action, so a step that
    // accepted it too early would be skipped.
    slow.continueDelay = 1;
    slow.tutorialEvents[0].requiredAction = Action::ShopClicked;
    slow.tutorialEvents[0].requiredActionCount = 2;
    marked.TutorialCheckpoint = true;
    marked.cancelAction = Action::HomeClicked;
    const int gems = Player().PremiumCurrency();
    Begin({slow, marked, StepOf(Action::Tap)});

    // The event needs two shop clicks: the first grants nothing, the second grants the gem and the
    // third doesn't grant another.
    for (const int expected : {0, 1, 1}) {
        Lessons::CheckContinueAction(Action::ShopClicked);
        EXPECT_EQ(Player().PremiumCurrency() - gems, expected);
    }
    Lessons::CheckContinueAction(Action::CardSelected);
    Lessons::CheckContinueAction(Action::CardSelected); // a double tap doesn't skip a step
    game.Wait(3);
    // HomeClicked is the cancel action of the second step, so the lesson stops. Its progress
    // remains 1, the index of the step marked as a checkpoint.
    Lessons::CheckContinueAction(Action::HomeClicked);
    EXPECT_FALSE(Lessons::TutorialRunning());
    EXPECT_EQ(Stored(), 1);

    // Raising the timing again resumes at step 1 and not at step 0. CardSelected ends that step,
    // and the tap on the screen ends the last one, which completes the lesson.
    Lessons::Raise(TriggerTiming::Startup);
    Lessons::CheckContinueAction(Action::CardSelected);
    game.Tap(glm::vec2(1, 1));
    EXPECT_EQ(Stored(), 999);
    EXPECT_FALSE(Lessons::TutorialRunning());
}

TEST_F(LessonScripts, LastFailedConditionChoosesStep) {
    using enum TutorialDB::TriggerCondition;
    Step failing = StepOf(Action::Tap), waiting = StepOf(Action::Tap);
    // The number after the parameters is the step to go to if the condition fails. Wins "1" fails
    // and points to step 1, then BlockTutorial fails and points to step 2. The two conditions
    // after it hold, so the last failure decides and the lesson goes on at step 2.
    failing.triggerConditions = {{Wins, {{"1"}}, 1}, {BlockTutorial, {}, 2}, {CoinRange, {{"0", "9999"}}, 1}, {Wins}};
    Begin({failing, waiting, waiting});
    EXPECT_EQ(Stored(), 2);
    EXPECT_TRUE(Lessons::TutorialRunning());

    Step back = failing;
    back.triggerConditions = {{BlockTutorial, {}, 1}};
    // Step 0 leads to step 2, step 2 back to step 1, and step 1 to step 2 again. The lesson has to
    // notice the circle and give up, or Begin would never return.
    Begin({failing, failing, back});
    EXPECT_FALSE(Lessons::TutorialRunning());
}

TEST_F(LessonScripts, ArrangeOneMatchAndOneChest) {
    // An Automatic step needs no action from the player, so its events have all taken effect when
    // Begin returns.
    Step arranging =
        StepOf(Action::Automatic,
               {"QueueOpponent Ben 77 -1 -1 3 true 5 1 3 0 2 0 1 0 0 0", "OverrideEconomyGrant 7 11",
                "OverrideTrophyLoss -3", "OverrideGameWinChest 2", "SetMinTrophies 50", "BonusCardsInChest 23_45 2_3",
                "SetCoopTickets 4", "OverrideChestPrice 2 1", "SetPlayerPref seen Int 3"});
    Begin({arranging});
    EXPECT_EQ(ShopChests::PriceOf(Chests::ChestType{2})->amount, 1);
    // SetCoopTickets gives 4 and the preference "seen" is 3, which makes 7.
    EXPECT_EQ(PlayerPrefsHandler::GoalTarget() + NbPrefs::GetInt("seen"), 7);
    // The lesson adds three copies of card 45 to one chest. One copy unlocks the card and two
    // remain. The second chest shows that the bonus is used up, since three more copies would make
    // five.
    for (int chest = 0; chest < 2; ++chest)
        Chests::OpenChest(*Chests::GetChestInfo(Chests::ChestType{100}), 0, true, {});
    EXPECT_EQ(Inventory::Instance()->GetPlayerCopies(45), 2); // another copy unlocked the card

    for (const bool isArranged : {true, false}) {
        MatchStart::StartMatchmaking(MatchType::New);
        game.WaitUntil(GameControl::IsGamePlaying, 60);
        const MatchSide& opponent = GameController::match.opponent;
        EXPECT_EQ(opponent.name == "Ben" && opponent.trophies == 77 && opponent.arena == 2 && opponent.deck[0].id == 5,
                  isArranged);
        // The trophies are raised to 50, and the arranged loss of 3 is taken when the match
        // starts, which leaves 47. The win returns the 3 and adds 7, so the second match is played
        // with 57.
        EXPECT_EQ(Player().TotalTrophies(), isArranged ? 47 : 57);
        GameControl::EndGame(MatchResult::Win);
        EXPECT_EQ(Settlement::Last().trophyWin, isArranged ? 7 : 40);
        // The overrides last for one match: the second brings the regular 40 trophies and a chest
        // of type 100.
        EXPECT_EQ(Settlement::Last().chest.chestType, Chests::ChestType{isArranged ? 2 : 100});
    }
}

TEST_F(LessonScripts, EveryHighlightFindsItsTarget) {
    // Each inner list forms one step whose events run in order. Tabs and scrolling come first, so
    // that the target is in place when the last event looks for it.
    const std::vector<std::vector<std::string>> lights{{"HighlightCoop"},
                                                       {"HighlightCoopChest"},
                                                       {"HighlightTrophyRoad"},
                                                       {"HighlightMainMenuSlot"},
                                                       {"HighlightEvents"},
                                                       {"HighlightTab 4"},
                                                       {"ShowTab 2", "HighlightCard 3"},
                                                       {"ShowTab 1", "ScrollShop 2 true", "HighlightShopChest 1"}};
    for (const auto& events : lights) {
        SCOPED_TRACE(events.back());
        Step step = StepOf(Action::CardUpgraded);
        step.VisualStep = true;
        for (const std::string& line : events) step.tutorialEvents.push_back(EventOf<TutorialDB::TutorialEvent>(line));
        Begin({step});
        game.Wait(1.5);
        // The position of the hand is read next, so the test must stop here if there is no hand.
        ASSERT_TRUE(Newcomer::Hand() && Newcomer::Sees("Spotlight/Dark/Hole"));
        const glm::vec2 place = Newcomer::Hand()->first;
        // A target can exist and still lie outside the visible part of the page, where a hand
        // would help nobody.
        EXPECT_TRUE(place.x > 0 && place.x < engine::Window::Size().x && place.y > 0 &&
                    place.y < engine::Window::Size().y);
        Lessons::CheckContinueAction(Action::CardUpgraded);
        EXPECT_FALSE(Newcomer::Hand() || Newcomer::Sees("Spotlight"));
    }
}

TEST_F(LessonScripts, BrokenLessonLeavesNoDarkness) {
    const auto beginWith = [](const char* event) {
        Step lost = StepOf(Action::CardUpgraded, {event});
        lost.VisualStep = true;
        Begin({lost});
    };
    // The darkness covers the menu at first, and the tap throws because it can't reach the tab.
    // Within the next three seconds the lesson must give up and free the screen, so that the same
    // tap succeeds.
    beginWith("CustomHighlight"); // without a target to highlight
    game.Wait(1);
    EXPECT_THROW(game.Tap("ShopTab"), std::runtime_error);
    game.Wait(3);
    game.Tap("ShopTab");

    // The error has to be announced before the event that causes it. No card window is open, so
    // the highlight finds no button and the lesson ends at once.
    game.ExpectError("No card window");
    beginWith("HighlightUpgradeButton");
    EXPECT_FALSE(Lessons::TutorialRunning());
}

TEST_F(LessonScripts, KeepTheirPageAndWindow) {
    Step step = StepOf(Action::CardUpgraded);
    step.VisualStep = true;
    Begin({step});
    // The same gestures are made twice. During the lesson the swipe must not turn the page and the
    // tap must not close the window; after the step has ended, both must work.
    for (const bool isLesson : {true, false}) {
        game.Drag({800, 900}, {300, 900}, 0.1);
        game.Wait(1);
        EXPECT_EQ(StandardUIController::Instance()->CurrentPage() == StandardMenuPage::MainMenu, isLesson);
        StandardUIController::Instance()->OpenWindow("menu/UpdateNotes");
        game.Wait(0.5);
        game.Tap({20, 20}); // beside the window
        game.Wait(0.5);
        EXPECT_EQ(NbModal::ModalOpen(), isLesson);
        // The lesson keeps the window open, so it is destroyed directly. Left in place, it would
        // cover the menu in the second round.
        if (NbModal::ModalOpen()) engine::Destroy(NbModal::Top()->object);
        Lessons::CheckContinueAction(Action::CardUpgraded);
    }
}

TEST_F(LessonScripts, KeepTheirCardInView) {
    // Opens the collection and returns its scroll position, where y is close to 1 at the top of
    // the list.
    const auto showCollection = [this] {
        StandardUIController::Instance()->ChangePage(StandardMenuPage::Inventory);
        game.Wait(1);
        return InventoryDisplay::Instance()->object->GetComponentInChildren<engine::ScrollView>()->NormalizedPosition();
    };
    showCollection();
    const int lastCard = Inventory::Instance()->playerInfoStatic.back()->id;
    Begin({StepOf(Action::CardUpgraded, {"ScrollToCard " + std::to_string(lastCard)})});
    game.Wait(1);
    // Opening the page again normally starts at the top. While the lesson runs, the list must stay
    // scrolled down to its last card, and once the step has ended it starts at the top again.
    EXPECT_LT(showCollection().y, 0.99f);
    Lessons::CheckContinueAction(Action::CardUpgraded);
    EXPECT_GT(showCollection().y, 0.99f);
}

TEST_F(LessonScripts, HideTips) {
    Begin({StepOf(Action::CardUpgraded)});
    SROptions::Press("ShowTips");
    game.PlayFrames(2);
    EXPECT_FALSE(NbModal::ModalOpen());
}

TEST_F(LessonScripts, DialogChangesBothBoards) {
    MatchStart::StartMatchmaking(MatchType::Tutorial2);
    game.WaitUntil([] { return GameControl::IsReady() && !OverrideFader::IsRunning(); });
    // The match's own dialog is ended first, so that its events don't mix with those applied here.
    TutorialController::Instance()->Dialog().Finish();
    const auto apply = [](std::initializer_list<std::string> lines) {
        for (const std::string& line : lines) ApplyDialogEvent(EventOf<DialogDB::TutorialEvent>(line));
    };
    apply({"SetHammers 300", "BuildTower True 0 3 2 20", "BuildTower True 0 4 2 0", "MergeTower True 3 4 1 9 0",
           "PurchaseUpgrade True 1 0", "PurchaseUpgrade False 2 10", "BuildTower False 2 5 1 0",
           "DeleteTower False 5"});
    // The player's towers on nodes 3 and 4 merge into one on node 9, and the opponent's tower on
    // node 5 is deleted, so a single tower remains. The next line uses it without a check.
    ASSERT_EQ(TowerManager::GetActiveTowerList().size(), 1u);
    EXPECT_EQ(TowerManager::GetTowerOnNode(true, 9)->level, 2);
    EXPECT_EQ(RscManager::GetRscAmount(true), 180);
    EXPECT_EQ(RscManager::GetRscAmount(false), 80);
    EXPECT_EQ(TowerUpgrades::LevelOfSlot(false, 2), 1);

    game.ExpectError("Invalid number of cards");
    // Six cards are refused with the announced error, while two are accepted, so the deck shows
    // two. Clearing the towers here means that those found on the opponent's side at the end were
    // built after the recording had started.
    apply({"SetCardInventory 0 1 2 3 5 6", "SetCardInventory 5 0", "OpponentNickname Ben 12 2", "ClearTowers"});
    EXPECT_EQ(game.Find("Bottom/Deck").Children().size(), 2u);
    EXPECT_EQ(game.TextOf("Top/Row/Name"), "Ben");

    apply({"PlayCassette GentleDuel GentleDuelMetadata", "StartGame True"});
    game.WaitUntil([] { return SpawnManager::GetCurrentWaveIndex() >= 2; }, 60, "regular waves");
    EXPECT_FALSE(TowerManager::GetActiveTowerList(false).empty());
}

TEST_F(LessonScripts, CheckRefusesBlockingMistakes) {
    // In the loop case these two stand at steps 1 and 2. The first sends the lesson to 2 and the
    // second back to 1, and BlockTutorial never holds, so neither can begin.
    Step first = StepOf(Action::Tap), second = first, unreachable = first;
    first.triggerConditions = {{TutorialDB::TriggerCondition::BlockTutorial, {}, 2}};
    second.triggerConditions = {{TutorialDB::TriggerCondition::BlockTutorial, {}, 1}};
    unreachable.triggerTimings.clear();
    // Each script is paired with a part of the message it must cause. Further mistakes in the same
    // script don't matter.
    const std::pair<std::vector<Step>, const char*> cases[] = {
        {{StepOf(Action::Tap, {"ScrollToCard 9999"})}, "no such card"},
        {{StepOf(Action::Tap, {"GrantGems many"})}, "many"},
        {{StepOf(Action::Tap, {"GrantGems"})}, "takes 1 to 1"},
        {{StepOf(Action::Tap, {"RunTutorialAsset Nothing OnMenu"})}, "no script Nothing"},
        {{StepOf(Action::Tap, {"QueueCassette Nothing Else"})}, "no text"},
        {{StepOf(Action::Tap, {"DisplayMessage Hello"})}, "is missing"},
        {{StepOf(Action::Tap, {"DisplayMessage Hello", "DisplayMessage Again"})}, "two texts"},
        {{StepOf(Action::Tap, {"99"})}, "unknown number"},
        {{StepOf(Action::UnlockReady)}, "no action can end it"},
        {{unreachable}, "no timing"},
        {{StepOf(Action::Tap), first, second}, "form a loop"}};
    // Works for lessons and dialogs alike. Each script gets a new CatalogCheck, so a mistake found
    // in one can't be credited to another.
    const auto refuses = [](const auto& script, const char* why) {
        CatalogCheck check;
        ScriptAudit(check).Audit(script);
        return std::ranges::any_of(check.mistakes,
                                   [why](const std::string& each) { return each.find(why) != std::string::npos; });
    };
    for (const auto& [steps, why] : cases) EXPECT_TRUE(refuses(LessonOf(steps), why)) << why;

    // One line holds two mistakes: it names a node that doesn't exist, and since nobody speaks and
    // the merge can't happen, the player has no way to go on.
    const DialogDB dialog{
        .DialogID = "dialog",
        .characterDialog = {{.character = Characters::Blank,
                             .tutorialEvents = {EventOf<DialogDB::TutorialEvent>("EnableMerge 3_15")}}}};
    EXPECT_TRUE(refuses(dialog, "no such node") && refuses(dialog, "no action can end it"));
}

} // namespace
