// Tests events and conditions of lesson scripts.

#include "engine/core/Fields.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/ui/widgets/Slider.h"
#include "engine/window/Window.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TutorialHooks.h"
#include "game/battle/match/stakes/ChestCycle.h"
#include "game/battle/match/stakes/CoopEntries.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/screens/InventoryDisplay.h"
#include "game/cards/screens/PlayerPrefab.h"
#include "game/cards/screens/StatsWindow.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/scenes/OverrideFader.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/economy/Rewards.h"
#include "game/multiplayer/screens/ArenaPrefab.h"
#include "game/multiplayer/screens/MatchStart.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/FlagFields.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/progression/checkin/DailyCheckInRewardsHandler.h"
#include "game/progression/chests/ChestSaveContainer.h"
#include "game/quests/QuestManager.h"
#include "game/shop/offers/ShopChests.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/tutorial/lessons/NextMatchOverrides.h"
#include "game/tutorial/lessons/screens/LessonStage.h"
#include "game/tutorial/lessons/screens/MenuTutorialMessage.h"
#include "game/tutorial/lessons/screens/TutorialStart.h"
#include "game/tutorial/match/screens/DialogEffects.h"
#include "game/tutorial/match/screens/TutorialController.h"
#include "game/tutorial/match/screens/TutorialDialogController.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/shell/StandardUIController.h"
#include "tests/persistence/SavedGame.h"
#include "tests/support/ScreenCheck.h"
#include "tests/tutorial/Newcomer.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

using Lesson = MenuTutorialController;
using Condition = TutorialDB::TriggerCondition;

// Splitting at single spaces means that no parameter can itself contain a space. All parameters
// stay text here, and whoever reads an event or condition turns them into numbers or flags.
ScriptParams WordsOf(const std::string& line) {
    ScriptParams words;
    for (const std::string_view word : engine::text::Split(line, ' ')) words.emplace_back(word);
    return words;
}

// The first word names the type and the rest are parameters, so "SetTutorialBar 0.5 2 Half More"
// gives the type SetTutorialBar and the parameters 0.5, 2, Half and More. The type has to be read
// before the erase, which moves 0.5 to index 0. The enum comes from the event class, so the same
// helper serves menu lessons and match dialogs.
template <class Event> Event Scripted(const std::string& line) {
    Event event{.eventParams = WordsOf(line)};
    event.eventType = event.eventParams.template Name<decltype(event.eventType)>(0);
    event.eventParams.erase(event.eventParams.begin());
    return event;
}

class LessonEvents : public testing::Test {
protected:
    LessonEvents() {
        game.frameSeconds = 0.05;
        game.StartGame();
        game.Wait(1);
    }

    /// Replaces all lessons with one that has a single step, which only the test ends.
    static void Begin(std::initializer_list<std::string> events,
                      TutorialDB::TutorialTriggerTiming timing = {TriggerTiming::Startup}) {
        // A step that begins at Startup runs its events within Initialize, and some tests rely on
        // this by checking the result right after Begin without letting time pass. Another timing
        // leaves the step waiting until that moment is raised.
        TutorialDB::TutorialStep step{.continueAction = MenuTutorialStep::CardUpgraded, .triggerTimings = {timing}};
        for (const std::string& line : events) step.tutorialEvents.push_back(Scripted<TutorialDB::TutorialEvent>(line));
        // Each call uses the ID "lesson" again, so progress from the previous call must be reset
        // before Initialize reads it. Otherwise a lesson that has already ended would count as
        // done and its events would not run.
        Lesson::Instance()->ClearActiveTutorials();
        Lesson::StoreProgress("lesson", 0);
        Lesson::Instance()->Initialize({std::make_shared<TutorialDB>(
            TutorialDB{.name = "Lesson", .TutorialID = "lesson", .tutorialSteps = {std::move(step)}})});
    }
    // Dialog events of a match have their own enum and are applied directly, without a lesson or a
    // running step.
    static void Apply(const std::string& line) { ApplyDialogEvent(Scripted<DialogDB::TutorialEvent>(line)); }
    // Taps are of use once the button is visible and the fade between scenes is over, hence the
    // double wait. The button named Cancel in the second window is the one that gives up the
    // match: the co-op test expects the game to be over after this call.
    void SkipTheMatch() {
        game.WaitUntil([] { return Newcomer::Sees("SkipTutorial") && !OverrideFader::IsRunning(); }, 20, "the button");
        game.Tap("SkipTutorial");
        game.Wait(0.6);
        game.Tap("Buttons/Cancel");
        game.Wait(0.6);
    }

    GameDriver game;
};

TEST_F(LessonEvents, MenuEventsOpenTheirWindows) {
    StartupCheck::showsWindows = true;
    // Each pair holds a script line and the beginning of the name of the window it should open.
    // Comparing the beginning allows for anything appended to the object's name.
    const std::pair<const char*, const char*> windows[] = {{"DisplayPopup Hello There Fine", "Popup"},
                                                           {"DailyCheckIn", "DailyCheckIn"},
                                                           {"Rate", "PanelAppRating"},
                                                           {"ShowSale sale.welcome", "SalePopup"}};
    for (const auto& [event, window] : windows) {
        SCOPED_TRACE(event);
        Begin({event});
        game.Wait(2);
        // The next lines use Top() without a check, so the test must stop here if no window is
        // open.
        ASSERT_TRUE(NbModal::ModalOpen());
        EXPECT_TRUE(NbModal::Top()->object->name.starts_with(window)) << NbModal::Top()->object->name;
        // Closing the window keeps it from being taken for the one that the next event opens. The
        // cast to a reference throws if the top modal is some other kind of object, which fails
        // the test instead of crashing it.
        dynamic_cast<NbWindow&>(*NbModal::Top()).CloseWindow();
        game.Wait(1);
    }
    StandardUIController::Instance()->OpenWindow("pass/PassWindow");
    game.Wait(1);
    Begin({"CloseBattlePass"});
    game.Wait(1);
    EXPECT_FALSE(NbModal::ModalOpen());
}

TEST_F(LessonEvents, HighlightsAndProgressLastUntilSkipped) {
    // The setting must change before the scene is loaded, because the menu decides while it is
    // being built whether it has slots. UnlockReadyEvent in the lesson below needs one.
    NbGameManager::settings.autoOpenChests = false;
    game.LoadScene("StandardMenu"); // now it has slots for chests
    game.Wait(1);
    Begin({"SetTutorialBar 0.5 2 Half More", "CustomHighlight", "UnlockReadyEvent Ready 0 100"});
    game.Wait(1);
    EXPECT_EQ(game.TextOf("Lessons/Progress/Bar"), "Half");
    // The first two parameters are the value and the maximum, so the slider stands at 0.5 / 2 =
    // 0.25. The third is the text shown at this point.
    EXPECT_FLOAT_EQ(game.Get<engine::Slider>("Lessons/Progress/Bar").Value(), 0.25f);
    EXPECT_TRUE(Newcomer::Sees("Spotlight") && Newcomer::Sees("Lessons/Message"));
    // Skipping the single step must also clear away what its events have put on the screen: the
    // spotlight, the message and the hand.
    Lesson::Instance()->SkipCurrentStep();
    game.Wait(1);
    EXPECT_FALSE(Newcomer::Sees("Spotlight") || Newcomer::Sees("Lessons/Message") || Newcomer::Hand());

    NextMatchOverrides::Instance().pvpAssetQueue = {{"DialogMain", TutorialDB::TutorialAssetTiming::Default}};
    MatchStart::StartQueuedTutorial(false);
    game.Wait(1);
    Begin({"HighlightQuickMatch"});
    game.Wait(1);
    ASSERT_TRUE(Newcomer::Hand());
    // The tap goes to the point where the hand is, not to a named button. The duel therefore
    // begins only if the hand really points at something that starts it.
    game.Tap(Newcomer::Hand()->first);
    game.WaitUntil([] { return GameControl::IsReady(); }, 20, "Orrin's duel");
}

TEST_F(LessonEvents, CollectionEventsScrollAndBlockCards) {
    // Tries to open the window of card 0 and tells whether any window is open afterwards. It is
    // called once while the lesson runs, when the window must stay closed, and once after the step
    // has ended.
    const auto opensCard = [this] {
        StatsWindow::Open(*Inventory::Instance()->GetPlayerInfoStatic(0));
        game.Wait(1);
        return NbModal::ModalOpen();
    };
    // The tiles measured below belong to this page, so it has to be open before the lesson scrolls
    // it.
    StandardUIController::Instance()->ChangePage(StandardMenuPage::Inventory);
    game.Wait(1);
    std::vector<float> places;
    // The extra parameter 4 scrolls the list further. The same tile then stands higher on the
    // screen, and as y grows upwards, its second value must exceed the first by more than 100.
    for (const char* event : {"ScrollToCard 30", "ScrollToCard 30 4"}) {
        Begin({event});
        game.PlayFrames(2);
        const PlayerPrefab* tile = InventoryDisplay::Instance()->GetPlayerPrefab(30);
        places.push_back(engine::RectTransform::Of(tile->Owner()).ScreenRect().Center().y);
    }
    EXPECT_GT(places[1], places[0] + 100) << "two rows higher";
    EXPECT_FALSE(opensCard());
    Lesson::CheckContinueAction(MenuTutorialStep::CardUpgraded);
    EXPECT_TRUE(opensCard());
}

TEST_F(LessonEvents, OverridesCanBeSetAndCleared) {
    ChestSaveContainer& slots = *ChestSaveContainer::Instance();
    // The slots are not emptied between rounds, so the numbers are running totals: none after the
    // first event, two after the second and still two after the third. Changing the order of the
    // rows would change the expected numbers.
    for (const auto& [event, chests] :
         {std::pair("GrantGameWinChest 2", 0), {"GrantGameWinChest 2 4", 2}, {"GrantGameWinChest 2 2", 2}}) {
        Begin({event});
        EXPECT_EQ(slots.NumOccupiedSlots(), chests) << event;
    }
    // The usual price is read before the override, so that the end of the test can show that
    // clearing the override brings back exactly this price.
    const int usual = ShopChests::PriceOf(Chests::ChestType{2})->amount;
    Begin({"OverrideChestPrice 2 1", "BoostCardChance 0 100 0 false -1"});
    EXPECT_EQ(ShopChests::PriceOf(Chests::ChestType{2})->amount, 1);
    // Card 0 is a real card, which is why -1 and not 0 stands for "no boosted card" after
    // EndBoostCard.
    EXPECT_EQ(NextMatchOverrides::Instance().GetBoostedCard(), 0);
    Begin({"ClearChestPriceOverride", "EndBoostCard"});
    EXPECT_EQ(ShopChests::PriceOf(Chests::ChestType{2})->amount, usual);
    EXPECT_EQ(NextMatchOverrides::Instance().GetBoostedCard(), -1);
}

TEST_F(LessonEvents, BoostedCardComesByPurchaseAndMerge) {
    const int card = Inventory::Instance()->SelectedCards().at(3)->id;
    // With a chance of 100 the draw is no longer random, so a single purchase and three builds are
    // enough to prove the boost. A smaller number would make this test fail now and then.
    Begin({fmt::format("BoostCardChance {} 100 0 false -1", card)});
    MatchStart::StartMatchmaking(MatchType::New);
    game.WaitUntil([] { return GameControl::IsReady(); }, 30);
    TowerManager::BuyTower(true);
    EXPECT_EQ(TowerManager::GetActiveTowerList(true).back()->PlayerInfoStaticId, card);
    // The bought tower may stand on one of the nodes used next, so the board is cleared before
    // towers are built on nodes 3, 4 and 5.
    TowerManager::DestroyAllTowers(true);
    for (const int node : {3, 4, 5})
        EXPECT_EQ(TowerManager::BuildRandomTower({.isPlayer = true, .nodeId = node, .level = 1})->PlayerInfoStaticId,
                  card);
}

TEST_F(LessonEvents, MatchEventsControlTheDialog) {
    MatchStart::StartMatchmaking(MatchType::Tutorial2);
    game.WaitUntil([] { return GameControl::IsReady() && !OverrideFader::IsRunning(); }, 20);
    const DialogDB::CharacterDialog line{.dialog = "Hello"};
    TutorialDialogController& dialog = TutorialController::Instance()->Dialog();
    // Both switches are turned off before the dialog starts, so its first line already appears
    // without the two buttons.
    Apply("AllowLineSkipping False");
    Apply("SkipButtonStatus False");
    dialog.StartDialog({.DialogID = "dialog", .characterDialog = {line, line}});
    game.Wait(0.2);
    EXPECT_FALSE(Newcomer::Sees("Hurry") || Newcomer::Sees("SkipTutorial"));
    // Line skipping is off, so the first line has to run to its end by itself before the Advance
    // button can be tapped.
    game.Wait(2);
    Apply("AllowLineSkipping True");
    Apply("SkipButtonStatus True");
    game.Tap("Advance");
    game.Wait(0.2);
    // Lines count from 0, so 1 is the second and last line of this dialog.
    EXPECT_EQ(dialog.CurrentLine(), 1);
    EXPECT_TRUE(Newcomer::Sees("SkipTutorial"));
    // Hurry completes the line that is still being written, and Advance takes its place. The short
    // wait matters: after 0.3 seconds Advance can't be there merely because the line ended in its
    // own time, for which the first line was given 2 seconds.
    game.Tap("Hurry");
    game.Wait(0.3);
    EXPECT_TRUE(Newcomer::Sees("Advance"));

    Apply("PreventGameEnd");
    // The same call is made twice, with only AllowGameEnd between them. This shows that the event
    // blocked the first call and not some other state of the match.
    GameControl::EndGame();
    EXPECT_FALSE(GameControl::IsGameOver());
    Apply("AllowGameEnd");
    GameControl::EndGame();
    EXPECT_TRUE(GameControl::IsGameOver());
}

TEST_F(LessonEvents, LessonsWaitForTheirMoment) {
    const auto startDuel = [] {
        ArenaPrefab::StartGameWithArenaInfo(ArenaCatalog::Current().arena.at(0), MatchType::Multiplayer);
    };
    // The popup is closed as part of the action, so the next round starts from a menu without
    // windows. The long wait gives the popup time to show its reward before it is closed.
    const auto winTicket = [this] {
        StandardUIController::ShowRewardPopup({.goods = {RewardLine::Tickets(1)}});
        game.Wait(3);
        dynamic_cast<NbWindow&>(*NbModal::Top()).CloseWindow();
        game.Wait(1);
    };
    const auto winChest = [] { ChestCycle::DetermineAndGrantReward(0); };
    // The position is read once, before any round. The round that asks for position + 5 wins a
    // chest as well, so a chest has already been won when the round with position + 1 begins.
    // These two rows must keep their order.
    const int position = UserData::Instance()->CurrentChest();
    struct Moment {
        TriggerTiming timing;
        std::string params;
        std::function<void()> happens;
        bool begins;
    };
    // The last two rows differ just in their final parameter: with -1 the lesson stays asleep and
    // with 0 it begins. The row before them shows that a duel doesn't start a lesson meant for
    // MultiplayerCoop.
    const Moment moments[] = {{TriggerTiming::TicketEarned, "", winTicket, true},
                              {TriggerTiming::DetermineReward, std::to_string(position + 5), winChest, false},
                              {TriggerTiming::DetermineReward, std::to_string(position + 1), winChest, true},
                              {TriggerTiming::StartMatchmaking, "MultiplayerCoop -1 -1", startDuel, false},
                              {TriggerTiming::StartMatchmaking, "Multiplayer 60 -1", startDuel, false},
                              {TriggerTiming::StartMatchmaking, "Multiplayer 60 0", startDuel, true}};
    for (const Moment& moment : moments) {
        SCOPED_TRACE(moment.params);
        Begin({}, {moment.timing, WordsOf(moment.params)});
        // The lesson must still be asleep before the moment comes. Without this check, a lesson
        // that starts too early would pass in the rows that expect it to begin.
        ASSERT_FALSE(Lesson::TutorialRunning());
        moment.happens();
        EXPECT_EQ(Lesson::TutorialRunning(), moment.begins);
    }
}

TEST_F(LessonEvents, ConditionsCheckThePlayer) {
    using enum Condition;
    // Asks the conditions directly, without a lesson, and names the condition and its parameters
    // when an answer is wrong.
    const auto expect = [](std::initializer_list<std::tuple<Condition, const char*, bool>> cases) {
        for (const auto& [condition, params, holds] : cases) {
            // An empty string must become an empty parameter list and not a list with one empty
            // word, since conditions such as Wins treat a missing parameter differently from a
            // given one.
            const TutorialDB::TutorialTriggerCondition asked{condition, *params ? WordsOf(params) : ScriptParams()};
            EXPECT_EQ(asked.Holds(), holds) << engine::NameOf(condition) << " " << params;
        }
    };
    NbGameManager::settings.autoOpenChests = false;
    QuestManager& quests = *QuestManager::Instance();
    const int coins = UserData::Instance()->FreemiumCurrency();
    // With 500 coins, for example, these are "500 500" and "501 99999". The first holds and the
    // second fails, which shows that both limits of the range belong to it. The strings must
    // outlive the call below, because the table keeps pointers into them.
    const std::string exactly = fmt::format("{0} {0}", coins), more = fmt::format("{} 99999", coins + 1);
    // A player who has just started is at zero: ArenaRange "0 0" and TrophyRange "0 10" hold,
    // while "1 9" and "1 10" fail. Several rows return with the opposite answer in the second
    // table, after the player has received something.
    expect({{FirstLaunch, "", true},
            {CanUpgrade, "", false},
            {NeverUpgraded, "", true},
            {TutorialQuestComplete, "", false},
            {NoQuestsRedeemed, "", true},
            {SpecificPlayerLocked, "20 0 0", true},
            {SpecificPlayerLocked, "0 0 0", false},
            {SpecificPlayerLocked, "0 1 9", false},
            {ArenaRange, "0 0", true},
            {ArenaRange, "1 9", false},
            {TrophyRange, "0 10", true},
            {TrophyRange, "1 10", false},
            {Wins, "1", false},
            {Wins, "", true}, // without a number, this condition holds
            {SpecificPlayerRoster, "0 true -1", true},
            {SpecificPlayerRoster, "0 true 4", false},
            {SpecificPlayerRoster, "20 false -1", true},
            {HasChests, "", false},
            {ChestInSlot, "0 100", false},
            {CanClaimArenaReward, "-1", false},
            {CanClaimArenaReward, "1", true},
            {NoArenaRewardClaimed, "", true},
            {CanClaimDailyCheckIn, "", true},
            {PlayerUpgradable, "0", false},
            {SpecificQuestComplete, "-1 -1", true},
            {SpecificQuestComplete, "9001 -1", false},
            {PlayerIsLevel, "0 0", true},
            {PlayerIsLevel, "0 1", false},
            {CoinRange, exactly.c_str(), true},
            {CoinRange, more.c_str(), false}});

    // Five copies of card 0 and 1000 coins make the card upgradable, which turns CanUpgrade and
    // PlayerUpgradable from false to true. The chest granted next stays in its slot because
    // automatic opening was switched off above.
    Rewards::GrantSilently({RewardLine::Card(0, 5), RewardLine::Coins(1000)});
    ChestCycle::DetermineAndGrantReward(0);
    DailyCheckInRewardsHandler::RequestReward(DailyCheckInRewardsHandler::Gifts().at(0).Id());
    PlayerPrefsHandler::SkipQuestTutorial.Set(1);
    // Both quests are added with progress 1 of 1, so they are complete at once and no match has to
    // be won.
    for (const QuestCategory category : {QuestCategory::Tutorial, QuestCategory::Main})
        quests.AddCustomQuest({.tracking = category == QuestCategory::Main ? 9001 : 9002,
                               .category = category,
                               .type = QuestType::WinPVPGame,
                               .target = 1,
                               .progress = 1});
    expect({{CanUpgrade, "", true},
            {PlayerUpgradable, "0", true},
            {SpecificPlayerLocked, "0 1 9", true},
            {HasChests, "", true},
            {ChestInSlot, "0 100", true},
            {TutorialQuestComplete, "", true},
            {NoQuestsRedeemed, "", false}});

    // The first parameter says whether to drop a queued recording, and the second whether the condition then holds.
    auto& recordings = NextMatchOverrides::Instance().recordingQueue;
    // With "false true" the recording stays, so the queue isn't empty and the condition fails in
    // spite of the second word. In the other two rows the recording is dropped and the second word
    // alone gives the answer.
    for (const auto& [params, holds, left] :
         {std::tuple("false true", false, 1u), {"true false", false, 0u}, {"true true", true, 0u}}) {
        // Asking this condition can change the queue, so it is filled anew in each round and asked
        // just once before its size is checked.
        recordings = {{"GentleDuel", "GentleDuelMetadata"}};
        expect({{CassetteQueueEmpty, params, holds}});
        EXPECT_EQ(recordings.size(), left) << params;
    }
}

TEST_F(LessonEvents, ProgressOfOldVersionsIsKept) {
    const char* const ids[] = {"tut3complete", "rosterTutComplete", "draftTutComplete", "coopTutComplete"};
    FlagFields& flags = UserData::Instance()->userDataInfo.flags;
    // A stored progress of 999 marks a finished lesson, so this counts how many of the four are
    // done.
    const auto done = [&] {
        return std::ranges::count_if(ids, [](const char* id) { return Newcomer::Progress(id) == 999; });
    };
    flags.tutorialProgress = {};
    NbPrefs::SetInt("coopTutComplete", 1);
    // Version 5.7 must come first, because finished lessons stay finished: it carries nothing
    // over, and then 5.6 turns the one old preference, coopTutComplete, into a finished lesson.
    // The conversion happens in Initialize even when there are no lessons.
    for (const auto& [version, expected] : {std::pair(5.7f, 0), {5.6f, 1}}) {
        NbPrefs::SetFloat("versionPlayed", version);
        Lesson::Instance()->Initialize({});
        EXPECT_EQ(done(), expected) << version;
    }
    // The count starts at 1, left from the loop above, and 5.7 keeps it. An account record of 5.6
    // marks all four lessons as done, whereas the local path above converted just the one whose
    // preference was set.
    for (const auto& [version, expected] : {std::pair(5.7f, 1), {5.6f, 4}}) { // a record from another device
        flags.versionPlayed = version;
        Lesson::CheckLegacyTutorialsOnSignIn();
        EXPECT_EQ(done(), expected) << version;
    }
}

TEST_F(LessonEvents, CoopLessonReturnsOnlyItsEntry) {
    const int entries = CoopEntries::Count();
    // Marks the lesson as not yet done, so that the later check for 1 shows that skipping it has
    // set the value.
    PlayerPrefsHandler::CoopTutorialComplete.Set(0);
    MatchStart::StartMatchmaking(MatchType::CoopTutorial);
    SkipTheMatch();
    EXPECT_TRUE(GameControl::IsGameOver() && !GameControl::HasPlayerWon());
    EXPECT_EQ(CoopEntries::Count(), entries);
    EXPECT_EQ(PlayerPrefsHandler::CoopTutorialComplete.Get(), 1);

    game.LoadScene("StandardMenu");
    game.Wait(1);
    // Takes away as many entries as there are, leaving 0. A replay that used up an entry or gave
    // one back without having taken it would then show in the count.
    CoopEntries::IncreaseCoopCount(-entries);
    const int tickets = PlayerPrefsHandler::GoalTarget();
    TutorialStart::Replay(true);
    SkipTheMatch();
    EXPECT_EQ(CoopEntries::Count(), 0) << "the replay should need no entry";
    EXPECT_EQ(PlayerPrefsHandler::GoalTarget(), tickets);
}

/// Lines of the menu and of matches are shown in the same kind of bubble.
TEST_F(LessonEvents, MessagesFitInEveryLanguage) {
    // Receives the shipped list of lessons: Describe ties the JSON field "names" to the member of
    // the same name.
    struct Lessons {
        std::vector<std::string> names;
        void Describe(engine::Fields& f) { f("names", names); }
    };
    NbGameManager::settings.tutorialList = 0;
    const auto shipped = engine::FromJson<Lessons>(*AssetManager::LoadTutorialList());
    ScreenCheck check;
    // The loop runs over a copy of the languages, so switching the language inside it can't
    // disturb the iteration.
    for (const LocalizedLanguage& language : std::vector(LocalizationManager::Languages())) {
        LocalizationManager::SetLocalizedLanguage(language.languageCode);
        game.Wait(3);
        std::vector<LocText> lines;
        for (const std::string& name : shipped.names) {
            const TutorialDB lesson = TutorialDB::Read(name, *AssetManager::LoadTutorialDB(name));
            // A text is found under the event's tag followed by its slot, so a tag "Intro" would
            // be looked up as Intro0, Intro1 and Intro2. Slots without a text are passed over.
            for (const auto& step : lesson.tutorialSteps)
                for (const auto& event : step.tutorialEvents)
                    for (int slot = 0; slot < 3; ++slot)
                        if (LocalizationManager::HasText(event.eventTag + std::to_string(slot), XMLDatabase::Tutorial))
                            lines.push_back(event.Text(slot));
        }
        for (const char* name : {DialogDB::mainTutorial, DialogDB::coopTutorial}) {
            const DialogDB dialog = DialogDB::Load(name).value();
            // Lines spoken by Characters::Blank are left out, and the rest join the menu's texts.
            for (int line = 0; line < std::ssize(dialog.characterDialog); ++line)
                if (dialog.characterDialog[line].character != Characters::Blank) lines.push_back(dialog.TextOf(line));
        }
        // With hardly any lines collected, the loops below would find nothing wrong and the test
        // would pass without having checked much.
        ASSERT_GT(lines.size(), 30u);
        // The sizes cover a small upright screen, a wide one and a tall one. Their widths differ,
        // so the width is enough to tell them apart in a report.
        for (const glm::ivec2 size : {glm::ivec2(320, 480), glm::ivec2(1280, 720), glm::ivec2(540, 960)}) {
            engine::Window::SetSize(size);
            for (const LocText& line : lines) {
                LessonStage::Instance()->Message().Show(line);
                game.PlayFrames(2);
                check.CheckScreen(fmt::format("{} at {}", language.languageCode, size.x),
                                  &game.Find("Lessons/Message"));
            }
        }
    }
    // Faults are gathered over all languages and sizes and reported at the end, so the first one
    // doesn't hide the others.
    for (const std::string& fault : check.faults) ADD_FAILURE() << fault;
}

TEST_F(LessonEvents, MatchWithoutResultLeadsToOrrin) {
    MatchStart::StartMatchmaking(MatchType::New);
    game.WaitUntil(GameControl::IsGamePlaying, 60);
    GameControl::EndGame(MatchResult::None);
    game.WaitUntil([] { return Newcomer::Sees("WayOn"); }, 20, "the way on");
    game.Wait(0.5);
    game.Tap("WayOn");
    // Available() is asked first, so the match is looked at only when there is one. The type is
    // needed too, because it distinguishes the new match from the one of type New that has just
    // ended.
    game.WaitUntil([] { return GameControl::Available() && GameController::match.type == MatchType::Tutorial2; }, 30,
                   "Orrin's duel");
}

} // namespace
