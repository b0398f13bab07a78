#include "engine/core/Random.h"
#include "engine/window/Window.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/catalog/RecommendedDeckEntries.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/exchange/CardExchange.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/record/fields/HabitFields.h"
#include "game/ui/shell/StandardUIController.h"
#include "services/notifications/Notifications.h"
#include "tests/persistence/ForgetfulDisk.h"
#include "tests/persistence/SavedGame.h"
#include "tests/support/NbPlayTests.h"
#include "tests/support/RepeatCount.h"
#include "tests/support/ScreenCheck.h"

#include <csignal>
#include <gtest/gtest.h>
#include <sys/wait.h>

namespace {

constexpr int commonCopies = 25, commonCost = 20;

const PlayerInfoStatic& CardOf(int id) { return *Inventory::Instance()->GetPlayerInfoStatic(id); }

/// Returns the number of copies of all cards. Owning a card counts as its first copy.
int AllCopies() {
    int copies = 0;
    for (const PlayerInfoStatic* card : Inventory::Instance()->playerInfoStatic)
        copies += card->CardCount() + (card->IsLocked() ? 0 : 1);
    return copies;
}

/// The game begins on a Saturday. The exchange is open on Sundays.
class Exchange : public testing::Test {
protected:
    GameDriver game;
    void SetUp() override {
        engine::Window::SetSize({1080, 1920});
        game.StartGame();
        Inventory::Instance()->AddCards(CardOf(0), 60, 2);
        Inventory::Instance()->AddCards(CardOf(1), 30, 0);
        Player().SetFreemiumCurrency(100);
        game.Wait(1);
    }
    void OpenOnSunday() {
        NbGameManager::advancingDays = 1;
        StandardUIController::Instance()->OpenWindow("exchange/ExchangeWindow");
        game.Wait(0.5);
    }
    static engine::SceneObject& Part(const std::string& name) { return *NbModal::Top()->object->FindDeep(name); }
    static bool ShowsText(const std::string& text) { return NbPlayTests::FindText(text) != nullptr; }
    void Tap(std::initializer_list<const char*> names) {
        for (const char* name : names) {
            game.Tap(NbPlayTests::PositionOf(Part(name)));
            game.Wait(0.5);
        }
    }
};

} // namespace

TEST_F(Exchange, PreviewListsWhatCanBeDrawn) {
    Player().IncrementTrophyCount(1500);
    // Players who return after months find more new cards elsewhere, but not here.
    ActiveChurn treatment;
    treatment.data.cardOrigins = {"Any"};
    treatment.data.cardRarities = {"Common"};
    Player().userDataInfo.habits.churnTracker.activeChurns = {treatment};

    const CardExchange::Cards listed = CardExchange::PossibleResults({&CardOf(0), &CardOf(1)});
    std::set<const PlayerInfoStatic*> drawn;
    for (int i = 0; i < 1000; ++i) drawn.insert(ExchangeSettings::Current().GetOutputPlayer(CardOf(0), CardOf(1)));
    EXPECT_EQ(std::set(listed.begin(), listed.end()), drawn);
}

TEST_F(Exchange, TakesCopiesAndCoinsOnce) {
    OpenOnSunday();
    Tap({"Card0", "Card0", "Card0", "Card1", "Slot2", "Card0"}); // the third tap is refused, the fourth replaces a card
    game.Press(NbPlayTests::PositionOf(Part("Mystery")));
    EXPECT_EQ(Part("Possible").Children().size(), CardExchange::PossibleResults({&CardOf(0), &CardOf(1)}).size());
    EXPECT_TRUE(ShowsText("You get one of these"));
    game.Release(NbPlayTests::PositionOf(Part("Mystery")));

    const int before = AllCopies();
    Tap({"Exchange"});
    const glm::vec2 yes = NbPlayTests::PositionOf(Part("Ok"));
    game.Tap(yes);
    game.Tap(yes);
    EXPECT_EQ(std::tuple(CardOf(0).CardCount(), CardOf(0).Level(), CardOf(1).CardCount()), std::tuple(35, 2, 5));
    EXPECT_EQ(AllCopies(), before - commonCopies);
    EXPECT_EQ(Player().FreemiumCurrency(), 100 - commonCost);

    game.Wait(1);
    game.PressKey(engine::Key::Escape); // has no effect while the cards spin
    game.Wait(4);
    EXPECT_TRUE(ShowsText("EXCHANGE RESULT") && ShowsText("left: 7"));
}

TEST_F(Exchange, ChecksAgainBeforePaying) {
    using enum CardExchange::Outcome;
    const auto exchange = [](int first, int second) {
        return CardExchange::Exchange(CardOf(first), CardOf(second)).outcome;
    };
    EXPECT_EQ(exchange(0, 1), Closed);
    OpenOnSunday();
    const int copies = AllCopies();
    Tap({"Card0", "Card1", "Exchange"});
    Player().SetFreemiumCurrency(commonCost - 1);
    Tap({"Ok"});
    game.Wait(0.5);
    EXPECT_TRUE(ShowsText("Out of coins"));

    Player().SetFreemiumCurrency(100);
    EXPECT_EQ(exchange(1, 1), TooFewCopies);
    ExchangeSettings::Current().settings.exchangeOutputs = {{0, 1, {9999}}, {1, 0, {20}}};
    EXPECT_EQ(exchange(0, 1), NoResult);
    Player().SetExchangeCount(1);
    Player().SetExchangeCount(8);
    EXPECT_EQ(exchange(1, 0), NoneLeft);
    EXPECT_EQ(std::pair(AllCopies(), Player().FreemiumCurrency()), std::pair(copies, 100));

    NbGameManager::advancingDays += 7; // without restarting the game
    EXPECT_EQ(CardExchange::Exchange(CardOf(1), CardOf(0)).card, &CardOf(20));
}

TEST_F(Exchange, ShopCountsDownAndOpensAtMidnight) {
    const auto reminders = [] {
        return std::ranges::count(services::Notifications::Instance().Scheduled(), "ExchangeOpen",
                                  &services::Notice::type);
    };
    engine::SceneObject& entry = *StandardUIController::Instance()->OpenWindow("exchange/ShopEntry");
    game.Wait(0.5);
    EXPECT_TRUE(ShowsText("Starts In"));
    EXPECT_EQ(reminders(), 1);
    game.Tap(NbPlayTests::PositionOf(entry));
    game.Wait(0.5);
    EXPECT_TRUE(ShowsText("same Rarity"));
    game.Tap(glm::vec2(10, 10));

    engine::Clock::AdvanceForTest(16 * 3600);
    game.Wait(2);
    EXPECT_TRUE(ShowsText("Finishes In"));
    EXPECT_EQ(reminders(), 0);
    game.Tap(NbPlayTests::PositionOf(entry));
    game.Wait(0.5);
    EXPECT_TRUE(ShowsText("Exchangeable Towers"));
}

TEST_F(Exchange, FitsInEveryLanguage) {
    game.frameSeconds = 0.1;
    ScreenCheck check;
    for (const LocalizedLanguage& language : std::vector(LocalizationManager::Languages())) {
        LocalizationManager::SetLocalizedLanguage(language.languageCode);
        game.Wait(2);
        OpenOnSunday();
        Tap({"Card0"});
        check.CheckScreen(language.languageName, NbModal::Top()->object);
    }
    for (const std::string& fault : check.faults) ADD_FAILURE() << fault;
}

TEST(ExchangeSettings, AbsurdOnesAreReplaced) {
    for (const char* text :
         {"", "null", "{", R"({"exchangeDayOfWeek": 7})", R"({"exchangeInputs": [{"rarity": "Mythic", "count": 1}]})",
          R"({"exchangeInputs": [{"rarity": "Rare", "count": -5}]})", R"({"exchangeOutputs": [{"playersOut": []}]})"})
        EXPECT_EQ(ExchangeSettings(text).settings.exchangeInputs, ExchangeSettingsCatalog::BuiltIn().exchangeInputs)
            << text;
    EXPECT_FALSE(ExchangeSettings("{}").settings.exchangeEnabled);
}

/// `KORVANE_KILLS` sets the number of kills.
TEST(ExchangeKills, LoseAndGainNothing) {
    const int kills = RepeatCount("KORVANE_KILLS", 10);
    constexpr int coins = 1'000'000, copies = 400'000;
    const auto load = [](GameDriver& played) {
        SavedGame::LoadSaves(played);
        Inventory::Instance()->ReloadInventory();
        ExchangeSettings::Current().settings = {
            true, 6, 99'999, {{"Common", 0, commonCopies, commonCost}}, {{0, 1, {2, 5, 9}}}};
    };
    SavedGame game;
    game.PlayFromFirstFrame([&](GameDriver& played) {
        load(played);
        Player().SetFreemiumCurrency(coins);
        for (const int card : {0, 1}) Inventory::Instance()->AddCards(CardOf(card), copies, 0);
        Player().SetPremiumCurrency(AllCopies()); // stores this number for the later starts
    });
    const ForgetfulDisk disk(game.File(""));
    engine::Random random(RepeatCount("KORVANE_SEED", 3));
    for (int kill = 0; kill <= kills; ++kill) { // the last start only checks
        const int flush = random.Range(1, 30);
        const pid_t process = game.Start([&](GameDriver& played) {
            load(played);
            const int made = Player().ExchangeCount();
            EXPECT_EQ(Player().FreemiumCurrency(), coins - made * commonCost);
            EXPECT_EQ(CardOf(0).CardCount(), copies - made * commonCopies);
            EXPECT_EQ(AllCopies(), Player().PremiumCurrency() - made * commonCopies);
            EXPECT_TRUE(kill < kills || made > 0);
            if (testing::Test::HasFailure()) return;
            if (kill == kills) raise(SIGKILL);
            ForgetfulDisk::KillBeforeFlush(flush);
            while (CardExchange::Exchange(CardOf(0), CardOf(1)).outcome == CardExchange::Outcome::Done) {
                played.PlayFrames();
                PendingSaves::Finish();
            }
        });
        int status = 0;
        waitpid(process, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) << "start " << kill << " failed, see above";
        if (kill % 2 == 0) disk.CutPower(random);
    }
}

TEST(RecommendedDecks, FitPlayersArena) {
    const RecommendedDeckEntries decks{{{.arena = 1}, {.arena = 2}, {.arena = 3}}};
    for (const auto& [arena, shown] : std::map<int, std::vector<int>>{{0, {}}, {2, {2, 1}}, {4, {3}}, {6, {3}}}) {
        std::vector<int> arenas;
        for (const auto* deck : decks.ForArena(arena)) arenas.push_back(deck->arena);
        EXPECT_EQ(arenas, shown) << arena;
    }
}

TEST_F(Exchange, CollectionLeadsToDecksForArena) {
    game.Tap("InventoryTab");
    game.Wait(1);
    game.Tap("Deck/Recommended");
    game.Wait(0.5);
    EXPECT_EQ(Part("List").Find("Content")->Children().size(), 3);
    EXPECT_TRUE(ShowsText("of 5"));
}
