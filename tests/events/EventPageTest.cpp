#include "engine/core/Json.h"
#include "game/battle/match/GameControl.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/testers/SROptions.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/events/special/DraftPickGenerator.h"
#include "game/events/special/screens/DraftController.h"
#include "game/events/special/screens/SpecialEventDisplay.h"
#include "game/multiplayer/screens/CanvasFindingOpponent.h"
#include "game/opponents/library/CassetteShelf.h"
#include "game/ui/badges/BadgeSource.h"
#include "game/ui/shell/StandardUIController.h"
#include "services/network/Network.h"
#include "services/signin/SignIn.h"
#include "services/storage/FileStorage.h"
#include "tests/events/EventsGame.h"
#include "tests/opponents/recordings/Tapes.h"
#include "tests/support/CloudPlayer.h"
#include "tests/support/NbPlayTests.h"

namespace {

std::vector<int> IdsOf(const std::vector<MatchCard>& deck) {
    std::vector<int> ids;
    for (const MatchCard& card : deck) ids.push_back(card.id);
    return ids;
}

std::vector<int> IdsOf(const std::vector<RosterCard>& roster) {
    std::vector<int> ids;
    for (const RosterCard& card : roster) ids.push_back(card.card);
    return ids;
}

class EventPage : public EventsGame {
protected:
    void Enter(const std::string& card) {
        TapOnPage(card + "/Inactive/Enter");
        Answer("Play!");
    }
    void CloseReward() {
        game.Wait(2);
        game.PressKey(engine::Key::Escape);
        game.Wait(1);
    }
    void AwaitPair() {
        game.WaitUntil([&] { return game.Get<DraftController>("DraftScreen(Clone)").CanPick(); }, 3, "a pair");
    }
};

} // namespace

TEST_F(EventPage, ListsEventsAndFollowsWeek) {
    for (const char* card : {"PointEventCard", "FeatureEvent/Inactive/Enter", "DraftEvent/Inactive/Enter",
                             "MirrorEvent/Inactive/Enter", "MergeBonusEvent/Inactive/Locked"})
        EXPECT_TRUE(Shows(card)) << card;
    CheckScreen("page", "EventsPage");
    EXPECT_EQ(BadgeSource::Count("Events", BadgeKind::News), Record().EventTickets());

    TapOnPage("MergeBonusEvent/Inactive/Locked");
    EXPECT_NE(NbPlayTests::FindText("Merge Party starts in: 5d"), nullptr);
    CheckScreen("page-end", "EventsPage");
    TapOnPage("FeatureEvent/Banner/Details");
    EXPECT_NE(NbPlayTests::FindText("Win 7 matches before you lose 3"), nullptr);
    CheckScreen("details", "EventsPage");
    Answer("Got it!");

    // The week ends while the popup is open, so the player mustn't pay for last week's event.
    TapOnPage("FeatureEvent/Inactive/Enter");
    CheckScreen("entry", "EventsPage");
    MoveClockTo(engine::DateTime::Of(2026, 1, 8, 0, 0, 1));
    Answer("Play!");
    EXPECT_FALSE(Record().HasStartedEvent(EventID::Feature));
    EXPECT_TRUE(Shows("MergeBonusEvent/Inactive/Enter"));
    EXPECT_EQ(game.TextOf("FeatureEvent/Banner/Title"), "Volcano Week");
}

TEST_F(EventPage, FeatureRunUsesItsCardsAndPaysWins) {
    constexpr int nova = 23, sniper = 40;
    Enter("FeatureEvent");
    game.Wait(0.5);
    EXPECT_NO_THROW(game.PositionOf("FeatureEvent/Active/Actions/Continue"))
        << "after \"Play!\", the button for the match must be visible";
    TapOnPage("FeatureEvent/Active/Actions/Roster");
    game.Tap(fmt::format("Choices/Card{}", sniper));
    CheckScreen("roster", "RosterWindow(Clone)");
    game.Tap("RosterWindow(Clone)/Frame/Content/Deck/Slots/Slot0");
    game.Wait(0.5);
    EXPECT_NE(NbPlayTests::FindText("You must use this tower"), nullptr);
    game.Tap("RosterWindow(Clone)/Frame/Content/Deck/Slots/Slot2");
    Answer("Done");
    const std::vector<int> deck = IdsOf(RunOf(EventID::Feature).Roster());
    EXPECT_EQ(deck.at(0), nova);
    EXPECT_EQ(deck.at(2), sniper);

    TapOnPage("FeatureEvent/Active/Actions/Continue");
    EXPECT_TRUE(RunOf(EventID::Feature).Progress()->aiOpponentProfileID.empty())
        << "a search alone must not use up an opponent";
    AwaitMatch();
    const MatchDescription& match = GameController::match;
    EXPECT_EQ(IdsOf(match.player.deck), deck);
    EXPECT_EQ(match.player.deck[2].level, 6);
    EXPECT_EQ(match.opponent.deck[0].id, nova);
    EXPECT_EQ(match.opponent.critMultiplier, 2);
    EXPECT_EQ(RunOf(EventID::Feature).Progress()->aiOpponentProfileID.size(), 1);
    const float firstStrength = match.opponent.damageFactor;
    EndMatch(MatchResult::Win);

    EXPECT_EQ(StandardUIController::Instance()->CurrentPage(), StandardMenuPage::Events);
    CheckScreen("won", "EventsPage");
    game.Tap("FeatureEvent/Active/Actions/Continue"); // the page has scrolled to this card by itself
    game.Wait(0.5);
    EXPECT_NE(NbPlayTests::FindText("claim available reward"), nullptr);
    const int coins = Record().FreemiumCurrency();
    TapOnPage("FeatureEvent/Active/Road/Way/Rows/Step0/Lane0/Tile");
    EXPECT_EQ(Record().FreemiumCurrency(), coins + 100);
    CloseReward();

    TapOnPage("FeatureEvent/Active/Actions/Continue");
    AwaitMatch();
    EXPECT_EQ(match.eventWins, 1);
    EXPECT_GT(match.opponent.damageFactor, firstStrength);
}

TEST_F(EventPage, MirrorDealsBothSidesSameNewDeck) {
    Enter("MirrorEvent");
    EXPECT_TRUE(Shows("MirrorEvent/Active/Deck/Unknown"));
    TapOnPage("MirrorEvent/Active/Actions/Continue");
    AwaitMatch();
    const std::vector<int> first = IdsOf(GameController::match.player.deck);
    EXPECT_EQ(IdsOf(GameController::match.opponent.deck), first);
    EndMatch(MatchResult::Lose);
    EXPECT_NE(IdsOf(RunOf(EventID::Mirror).Roster()), first);
    EXPECT_EQ(game.TextOf("MirrorEvent/Active/Score/Losses/Count"), "1/3");
    CheckScreen("mirror", "EventsPage");

    TapOnPage("MirrorEvent/Active/Score/Retire");
    game.Wait(0.5);
    CheckScreen("retire", "Popup/Frame");
    game.Tap(glm::vec2(540, 60)); // outside the popup
    game.PressKey(engine::Key::Escape);
    game.Wait(0.5);
    TapOnPage("MirrorEvent/Active/Score/Retire");
    game.Wait(0.5);
    game.Tap("Popup/Frame/Buttons/Ok"); // the green button
    game.Wait(0.5);
    EXPECT_EQ(game.TextOf("MirrorEvent/Active/Score/Losses/Count"), "1/3") << "the run must go on";
    TapOnPage("MirrorEvent/Active/Score/Retire");
    Answer("Yes");
    game.Wait(2);
    EXPECT_EQ(game.TextOf("MirrorEvent/Inactive/Enter"), "FREE");
}

TEST_F(EventPage, MirrorFindsRecordingWithSameCards) {
    Enter("MirrorEvent");
    const std::vector<int> cards = IdsOf(RunOf(EventID::Mirror).Roster());
    CassetteMetadata played = Tapes::About("mirrored");
    std::ranges::copy(cards, played.CardIds.begin());
    const auto shelf = CassetteShelf::Of({.type = MatchType::SpecialEvent, .eventId = EventID::Mirror});
    CloudPlayer::InsertRow(shelf.MetadatasPath(true) + "/mirrored", engine::ToJson(played));
    services::FileStorage::Instance().Upload(shelf.RecordingsPath("mirrored"), "3#1,Delete tower:3", {}, {});

    TapOnPage("MirrorEvent/Active/Actions/Continue");
    AwaitMatch();
    const MatchDescription& match = GameController::match;
    ASSERT_NE(match.opponent.recording, nullptr);
    for (const MatchCard& card : match.player.deck) EXPECT_EQ(match.opponent.FindCard(card.id)->level, card.level);
}

TEST_F(EventPage, DraftIsFiveChoicesThenBattle) {
    Enter("DraftEvent");
    TapOnPage("DraftEvent/Active/Actions/Start");
    std::vector<std::string> wanted;
    for (const char* side : {"Table/Left", "Table/Right", "Table/Left"}) {
        AwaitPair();
        wanted.push_back(game.TextOf(std::string(side) + "/Name"));
        CheckScreen("draft", "DraftScreen(Clone)");
        const glm::vec2 place = game.PositionOf(side);
        game.Tap(place);
        game.Tap(place); // a second tap picks nothing
    }
    AwaitPair(); // if the time runs out while the player reads about a card, they get that card
    wanted.push_back(game.TextOf("Table/Right/Name"));
    game.Tap("Table/Right/Info");
    game.Wait(11);
    CheckScreen("draft-details", "DraftScreen(Clone)");
    game.Wait(5);
    EXPECT_EQ(game.TextOf("DraftScreen(Clone)/Step"), "Card 5 of 5");
    AwaitMatch();

    const std::vector<MatchCard>& deck = GameController::match.player.deck;
    ASSERT_EQ(deck.size(), 5);
    for (std::size_t i = 0; i < wanted.size(); ++i)
        EXPECT_EQ(Inventory::Instance()->GetPlayerInfoStatic(deck[i].id)->Name(), wanted[i]);
    const auto epic = std::ranges::find(Inventory::Instance()->playerInfoStatic, "Epic", &PlayerInfoStatic::rarity);
    EXPECT_EQ(DraftPickGenerator::AsDrafted(**epic).level, DraftsData::Current().epicLevel);
}

TEST_F(EventPage, QuickTapsDraftCards) {
    Enter("DraftEvent");
    TapOnPage("DraftEvent/Active/Actions/Start");
    AwaitPair();
    const glm::vec2 place = game.PositionOf("Table/Left");
    for (int tap = 0; tap < 30; ++tap) {
        game.Tap(place);
        game.Wait(0.2);
    }
    EXPECT_EQ(engine::SceneManager::FindObject("DraftScreen(Clone)/Step"), nullptr) << "later taps were ignored";
}

TEST_F(EventPage, AbandonedDraftCompletesDeckOnce) {
    Enter("DraftEvent");
    TapOnPage("DraftEvent/Active/Actions/Start");
    AwaitPair();
    game.Tap("Table/Left");
    game.Pause(true);
    const std::vector<int> deck = IdsOf(RunOf(EventID::Draft).Roster());
    EXPECT_EQ(deck.size(), 5);
    game.Pause(false);
    AwaitMatch();
    EXPECT_EQ(IdsOf(GameController::match.player.deck), deck);
}

TEST_F(EventPage, SignedInPlayersDraftIsStoredHidden) {
    services::SignIn::Instance().SignInAnonymously({});
    Enter("DraftEvent");
    TapOnPage("DraftEvent/Active/Actions/Start");
    EXPECT_EQ(RunOf(EventID::Draft).Roster().size(), 5);
    EXPECT_TRUE(Shows("DraftEvent/Active/Deck/Unknown"));
}

TEST_F(EventPage, QuittingOnlyLosesOnceOpponentIsShown) {
    Enter("FeatureEvent");
    const auto search = [&]() -> CanvasFindingOpponent& {
        return game.Get<CanvasFindingOpponent>("FindingOpponent(Clone)");
    };
    TapOnPage("FeatureEvent/Active/Actions/Continue");
    search().CancelMatchmaking();
    game.Wait(2);
    EXPECT_EQ(StandardUIController::Instance()->CurrentPage(), StandardMenuPage::Events);
    EXPECT_EQ(Record().SpecialEventLoses(EventID::Feature), 0);

    TapOnPage("FeatureEvent/Active/Actions/Continue");
    game.WaitUntil([] { return NbPlayTests::FindText(LocText("txtOpponentFound").Get()) != nullptr; }, 60,
                   "the opponent");
    CheckScreen("opponent", "EventsPage");
    search().OnAppQuit();
    EXPECT_EQ(Record().SpecialEventLoses(EventID::Feature), 1);
}

TEST_F(EventPage, RoadScrollsSideways) {
    Enter("FeatureEvent");
    const std::string first = "FeatureEvent/Active/Road/Way/Rows/Step0",
                      third = "FeatureEvent/Active/Road/Way/Rows/Step2";
    TapOnPage(first + "/Lane0/Tile");
    const auto placeOfFirst = [&] { return NbPlayTests::PositionOf(game.Find(first)); };
    const glm::vec2 before = placeOfFirst();
    game.Drag(third, {-90, 0}, 1);
    game.Wait(1);
    EXPECT_LT(placeOfFirst().x, before.x - 50);
    EXPECT_EQ(placeOfFirst().y, before.y);
    game.Drag(third, {0, -90}, 1);
    EXPECT_LT(placeOfFirst().y, before.y - 50);
    EXPECT_EQ(StandardUIController::Instance()->CurrentPage(), StandardMenuPage::Events);
}

TEST_F(EventPage, DraftRewardWaitsThroughRefusedClaim) {
    services::SignIn::Instance().SignInAnonymously({}); // only players with an account need a connection
    Enter("DraftEvent");
    for (const bool isWon : {true, true, false, false, false})
        SROptions::Press(isWon ? "SpecialEventWin" : "SpecialEventLose");
    const int coins = Record().FreemiumCurrency();
    TapOnPage("DraftEvent/Active/Actions/Finish");
    CheckScreen("end-reward", "EventsPage");
    services::Network::kind = services::Network::Kind::None;
    EXPECT_FALSE(RunOf(EventID::Draft).Close());
    EXPECT_TRUE(RunOf(EventID::Draft).Exists());

    services::Network::kind = services::Network::Kind::Wifi;
    game.LoadScene("StandardMenu");
    game.Wait(1);
    game.Tap("TabBar/EventsTab");
    game.Wait(1);
    TapOnPage("DraftEvent/Active/Actions/Finish");
    Answer("Claim");
    EXPECT_EQ(Record().FreemiumCurrency(), coins + 250);
    CloseReward();
    CheckScreen("farewell", "EventsPage");
    game.Wait(2);
    EXPECT_TRUE(Shows("DraftEvent/Inactive/Enter"));
}

TEST_F(EventPage, WonDraftEndsWithChest) {
    Enter("DraftEvent");
    for (int win = 0; win < 7; ++win) Count(EventID::Draft, true);
    game.Wait(2);
    TapOnPage("DraftEvent/Active/Actions/Finish");
    CheckScreen("draft-won", "EventsPage");
    Answer("Claim");
    EXPECT_EQ(Record().EventTickets(), 1);
    for (int tap = 0; tap < 60 && NbModal::ModalOpen(); ++tap) {
        game.Tap(glm::vec2(270, 100));
        game.Wait(0.5);
    }
    game.Wait(0.5);
    EXPECT_EQ(game.TextOf("DraftEvent/Active/Farewell/Title"), "Champion!");
    CheckScreen("champion", "EventsPage");
    game.Wait(3);
    EXPECT_TRUE(game.TextOf("DraftEvent/Inactive/Enter").starts_with("1 ")) << "the chest contained a ticket";
}

TEST_F(EventPage, LostRunIsRetriedOnceAndEntriesCost) {
    Record().SetEventTickets(1);
    Record().SetPremiumCurrency(59);
    const auto lose = [&] {
        for (int i = 0; i < 3; ++i) Count(EventID::Feature, false);
        TapOnPage("FeatureEvent/Active/Actions/Finish");
    };
    Enter("FeatureEvent");
    lose();
    CheckScreen("retry", "EventsPage");
    Answer("Continue?");
    EXPECT_EQ(RunOf(EventID::Feature).Retry(), EventRun::Purchase::Refused) << "a second tap";
    EXPECT_EQ(Record().PremiumCurrency(), 39);
    lose();
    game.Wait(2);

    Enter("FeatureEvent");
    EXPECT_EQ(RunOf(EventID::Feature).Enter(), EventRun::Purchase::Refused) << "a second tap";
    EXPECT_EQ(Record().EventTickets(), 0);
    lose();
    Answer("Abandon");
    game.Wait(2);

    EXPECT_EQ(RunOf(EventID::Feature).Enter(), EventRun::Purchase::Unaffordable);
    Record().SetPremiumCurrency(40);
    Enter("FeatureEvent");
    EXPECT_EQ(Record().PremiumCurrency(), 0);
    EXPECT_FALSE(Shows("FeatureEvent/Active/Score/Retire")) << "the last entry can still be retried";
    Count(EventID::Feature, true);
    for (int i = 0; i < 3; ++i) Count(EventID::Feature, false);
    EXPECT_FALSE(RunOf(EventID::Feature).Close()) << "the reward of the win hasn't been claimed";
    EXPECT_TRUE(Shows("FeatureEvent/Active/Actions/Retry"));
    EXPECT_FALSE(Shows("FeatureEvent/Active/Actions/Finish"));
}

TEST_F(EventPage, LockedEventNamesArenaOrStart) {
    Record().SetEventTickets(0);
    SpecialEventInfo event = RunOf(EventID::MergeBonus).Info();
    event.arenaUnlock = 4;
    auto& card = game.Get<SpecialEventDisplay>("MergeBonusEvent");
    card.SetEventDisplay(event);
    TapOnPage("MergeBonusEvent/Inactive/Locked");
    EXPECT_EQ(game.TextOf("MergeBonusEvent/Inactive/Locked/Arena/Number"), "5");
    EXPECT_NE(NbPlayTests::FindText("Unlocked at Arena 5"), nullptr);
    EXPECT_EQ(NbPlayTests::FindText("starts in:"), nullptr);
    CheckScreen("arena-locked", "EventsPage");
    Record().SetEventTickets(1);
    TapOnPage("MergeBonusEvent/Inactive/Locked");
    game.WaitUntil([] { return NbPlayTests::FindText("Merge Party starts in:") != nullptr; }, 5, "the next toast");
}

TEST_F(EventPage, TestersDealPresetOrLastDeck) {
    RunOf(EventID::Mirror).Enter();
    SROptions::Set("SpecialEventID", "Mirror");
    const auto presets = RunOf(EventID::Mirror).Info().eventRosters;
    for (const int preset : {1, 0, 1}) {
        SROptions::Set("PresetRoster", preset);
        SROptions::Press("ChangePresetRoster");
        EXPECT_EQ(IdsOf(RunOf(EventID::Mirror).Roster()), presets.at(preset).ids);
    }
    GameController::match.player.deck = {{.id = 1, .level = 3}, {.id = 2}, {.id = 3}, {.id = 4}, {.id = 5}};
    SROptions::Press("TakeSavedMatchup");
    EXPECT_EQ(IdsOf(RunOf(EventID::Mirror).Roster()), (std::vector{1, 2, 3, 4, 5}));
    EXPECT_EQ(RunOf(EventID::Mirror).Roster()[0].level, 3);
}

TEST_F(EventPage, FitsInEveryLanguage) {
    RunOf(EventID::Feature).Enter();
    for (const std::string language : {"DE", "HI", "ZH"}) {
        LocalizationManager::SetLocalizedLanguage(language);
        game.Wait(3);
        game.Tap("TabBar/EventsTab");
        game.Wait(1);
        TapOnPage("MergeBonusEvent/Inactive/Locked");
        CheckScreen("page-" + language, "EventsPage");
        TapOnPage("FeatureEvent/Active/Road/Way/Rows/Step1/Lane0/Tile");
        CheckScreen("run-" + language, "EventsPage");
    }
}
