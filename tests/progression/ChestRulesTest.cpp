#include "game/analytics/PlayerStat.h"
#include "game/battle/match/stakes/ChestCycle.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/ContentBundle.h"
#include "game/core/bundles/LoadedBundles.h"
#include "game/notifications/NotificationsManager.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/fields/FlagFields.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/progression/chests/ChestSaveContainer.h"
#include "game/progression/chests/Chests.h"
#include "game/progression/chests/FreeChests.h"
#include "game/progression/chests/GoalChests.h"
#include "services/notifications/Notifications.h"
#include "tests/cards/Collection.h"
#include "tests/persistence/SavedGame.h"
#include "tests/support/Career.h"
#include "tests/support/TextAssets.h"

#include <nlohmann/json.hpp>

using Chests::ChestType;
using enum Chests::ChestType;

namespace {

constexpr int minute = 60, hour = 3600;

ChestSaveContainer& Slots() { return *ChestSaveContainer::Instance(); }
bool Win(ChestType type) { return Slots().AddChestToChestSlot(ChestSaveContainer::CreateChestSlotInfo(type, 0)); }
void Pass(double seconds) { engine::Clock::AdvanceForTest(seconds); }

/// Returns when reminders of this type are due, in seconds from now.
std::vector<int> Notices(const std::string& type) {
    std::vector<int> times;
    for (const auto& notice : services::Notifications::Instance().Scheduled())
        if (notice.type == type)
            times.push_back(
                static_cast<int>(engine::DateTime{notice.deliveryUtcTicks}.SecondsSince(NbGameManager::GetUtcNow())));
    return times;
}

void UseCatalog(const std::string& chests, const std::string& rarities = R"({"All": 1})") {
    TextAssets::Add({{"bundles/data/chestsNew.json", chests}}); // a published catalog must contain every shipped chest
    LoadedBundles::Add("data", ContentBundle::Open(ContentBundle::Pack(
                                   "data", {{"chestsNew.json", chests},
                                            {"cardPools.json", AssetManager::LoadPoolData().value()},
                                            {"Rarity.json", R"({"cardsRarity": )" + rarities + "}"}})));
    AssetManager::onAssetBundlesLoaded();
}

class ChestRules : public Collection {
protected:
    void SetUp() override {
        Collection::SetUp();
        AssetManager::LoadAssetBundle("localization");
        engine::SceneObject::Create("Reminders")->AddComponent<NotificationsManager>()->Initialize({}, false);
        Chests::OnOpened.Subscribe(&listener, [this](const OpenedChest& chest) { opened.push_back(chest); });
    }

    engine::Subscriber listener;
    std::vector<OpenedChest> opened;
};

} // namespace

TEST_F(ChestRules, ChestsOfWinsHoldWhatTheyPromise) {
    std::set<ChestType> kinds{WoodenChest, GoalChest};
    for (int later = 0; later < 160; ++later) kinds.insert(ChestCycle::Upcoming(later));
    for (const ArenaInfo& arena : ArenaCatalog::Current().arena)
        for (const ChestType kind : kinds) {
            SCOPED_TRACE(fmt::format("{} in arena {}", engine::NameOf(kind), arena.id));
            user->SetTotalTrophyAmount(arena.trophyMin);
            const ChestInfo* chest = Chests::GetChestInfo(kind, arena.id);
            ASSERT_NE(chest, nullptr);
            EXPECT_LE(chest->gemMin, chest->gemMax);
            int promised = 0, given = 0;
            for (const ChestCards& cards : chest->cards) promised += cards.guaranteed + cards.newCards;
            for (const auto& [card, copies] : Chests::OpenChest(*chest, arena.id, true, {}).cards) given += copies;
            EXPECT_GT(promised, 0);
            EXPECT_GE(given, promised);
            EXPECT_LE(given, promised + 4);
        }
}

TEST_F(ChestRules, CatalogFillsGapsWithLastChest) {
    UseCatalog(R"({"chestsData": [{"chestType": 2, "arena": 1, "guaranteedCardsCommon": 3, "cardChunksCommon": 1,
                                   "guaranteedCardsEpic": 2, "cardChunksEpic": 1}, {"chestType": 2, "arena": 3}],
                   "goalChestData": {"chestTarget": 0}})",
               R"({"Epic": 1})");
    EXPECT_EQ(Chests::GetChestInfo(GoldChest, 1)->arena, 1);
    EXPECT_EQ(Chests::GetChestInfo(GoldChest, 7)->arena, 3);
    EXPECT_EQ(Chests::GetChestInfo(SilverChest, 1), nullptr);
    EXPECT_EQ(Chests::GetGoalChestInfo().chestTarget, 24);
    const ChestContent content = Chests::OpenChest(*Chests::GetChestInfo(GoldChest), 0, true, {});
    ASSERT_EQ(content.cards.size(), 1u);
    EXPECT_EQ(content.cards[0].first->rarity, "Epic");
    user->AddReward(RewardLine::Chest("GoldChest", 1), RewardSource::TrophyRoad);
    EXPECT_EQ(opened.back().content.cards.size(), 1u) << "only the chest of arena 1 holds a card";

    user->SetPremiumCurrency(100);
    Win(SilverChest);
    Slots().OpenWaitingChests();
    EXPECT_FALSE(Slots().PurchaseChest(0));
    EXPECT_TRUE(Slots().ChestInSlot(0, SilverChest)) << "the chest must wait for a catalog that contains it";
    EXPECT_EQ(Slots().ChestUnlocksToday(), 0);
    EXPECT_EQ(user->PremiumCurrency(), 100);

    EXPECT_EQ(Chests::GetChestNameFromType(LegendaryDealChestIII), "Legendary Deal Chest III");
    EXPECT_EQ(Chests::GetChestNameFromType(Lv10BallistaChest), "Lv10Ballista Chest");
    EXPECT_EQ(Chests::ParseChestType("TutorialLightningChest"), ChestType{100});
    EXPECT_FALSE(Chests::ParseChestType("goldchest"));
}

TEST_F(ChestRules, NamedGoodsAreGivenOnce) {
    const int tickets = user->EventTickets(), gems = user->PremiumCurrency();
    Chests::OpenChest({.eventTickets = 2, .emotes = {8}, .bonusEmotes = {8, 9}}, 0, true, {}, {}, 3);
    EXPECT_EQ(user->EventTickets(), tickets + 2);
    EXPECT_EQ(std::ranges::count(user->UnlockedEmotes(), 9), 1);
    EXPECT_EQ(user->PremiumCurrency(), gems) << "an emote that is named twice is no duplicate";
    EXPECT_EQ(user->TotalChests(), 3);
    EXPECT_TRUE(opened.back().skipsReveal);

    ChestSlotInfo special = ChestSaveContainer::CreateChestSlotInfo(WoodenChest, 0);
    special.specialCardGrantId = LockedCard("Legendary").id;
    special.specialCardGrantQuantity = 1;
    Slots().AddChestToChestSlot(special);
    Win(WoodenChest);
    Slots().OpenChest(0, true);
    EXPECT_EQ(opened.back().content.specialCards, std::vector{special.specialCardGrantId});
    Slots().OpenChest(1, true);
    EXPECT_TRUE(opened.back().content.specialCards.empty());
}

TEST_F(ChestRules, FourADayOpenByThemselves) {
    Pass(NbGameManager::GetUtcNow().Midnight().AddDays(1).SecondsSince(NbGameManager::GetUtcNow()) - 10);
    std::vector<int> emptySlots;
    PlayerStat::onSendPlayerStat.Subscribe(&listener, [&](const PlayerStat& stat, const std::string&) {
        if (stat.type == "get_chest") emptySlots.push_back(stat.grantBalance);
    });
    ChestCycle::DetermineAndGrantReward(0);
    Slots().OpenWaitingChests();
    EXPECT_FALSE(opened.at(0).skipsReveal);

    for (int win = 0; win < 5; ++win) EXPECT_EQ(ChestCycle::DetermineAndGrantReward(0).slotsFull, win == 4);
    EXPECT_EQ(emptySlots, (std::vector{3, 3, 2, 1, 0}));
    Slots().OpenWaitingChests();
    ASSERT_EQ(opened.size(), 4u);
    EXPECT_TRUE(opened.back().skipsReveal);
    EXPECT_TRUE(Slots().ChestInSlot(3));
    Pass(9);
    EXPECT_TRUE(ChestCycle::DetermineAndGrantReward(0).slotsFull);
    Pass(1);
    EXPECT_TRUE(Slots().CanClaimMoreChests());
    Slots().OpenWaitingChests();
    EXPECT_TRUE(Slots().IsEmpty());
    EXPECT_FALSE(opened.back().skipsReveal);
}

TEST_F(ChestRules, OpeningNowGetsCheaperOverTime) {
    Win(MagicalChest);
    EXPECT_EQ(Slots().Slot(0).GetCostToOpen(), 72);
    Slots().StartCountdown(0);
    for (const auto& [left, gems] : {std::pair(12 * hour, 52),
                                     {3 * hour, 16},
                                     {61 * minute, 9},
                                     {hour, 8},
                                     {15 * minute + 1, 4},
                                     {14 * minute, 2},
                                     {0, 1},
                                     {-hour, 1}}) {
        Pass(Slots().Slot(0).TimeRemainingInSeconds() - left);
        EXPECT_EQ(Slots().Slot(0).GetCostToOpen(), gems) << left << " s";
    }
}

TEST_F(ChestRules, QueueClosesGapOfBoughtChest) {
    for (int i = 0; i < 4; ++i) Win(SilverChest);
    Slots().StartCountdown(0);
    Slots().StartCountdown(1);
    EXPECT_FALSE(Slots().Slot(1).inCountdown) << "one at a time";
    Pass(2 * hour);
    for (const int slot : {1, 2, 3}) Slots().QueueChest(slot);
    EXPECT_EQ(Slots().Slot(3).inQueue, 2);
    EXPECT_EQ(Notices("ChestUnlock"), (std::vector{hour, 4 * hour, 7 * hour, 10 * hour}));

    user->SetPremiumCurrency(31);
    EXPECT_FALSE(Slots().PurchaseChest(2));
    user->SetPremiumCurrency(40);
    EXPECT_TRUE(Slots().PurchaseChest(2));
    EXPECT_FALSE(Slots().PurchaseChest(2));
    EXPECT_EQ(Notices("ChestUnlock"), (std::vector{hour, 4 * hour, 7 * hour}));
    EXPECT_TRUE(Slots().PurchaseChest(0));
    EXPECT_EQ(Notices("ChestUnlock"), (std::vector{3 * hour, 6 * hour}));
    EXPECT_EQ(user->PremiumCurrency(), 0) << "chests that are bought must not contain gems";
}

TEST_F(ChestRules, ReminderComesOnlyForForgottenChest) {
    const auto leave = [&] {
        game.Focus(true);
        game.Focus(false);
        return Notices("ChestReminder").size();
    };
    EXPECT_TRUE(Slots().IsEmpty());
    EXPECT_EQ(leave(), 0u);
    Win(WoodenChest);
    EXPECT_EQ(leave(), 1u);
    EXPECT_EQ(leave(), 1u);
    Win(WoodenChest);
    Slots().OpenChest(0, true);
    EXPECT_EQ(Notices("ChestReminder").size(), 1u) << "one chest is left";
    Slots().OpenChest(1, true);
    EXPECT_TRUE(Notices("ChestReminder").empty()) << "no reminder may stay after the last chest was opened";
    Win(WoodenChest);
    Slots().StartCountdown(0);
    EXPECT_EQ(leave(), 0u);
    EXPECT_TRUE(Notices("ChestUnlock").empty()) << "five seconds need no reminder";
}

TEST_F(ChestRules, StoredSlotsKeepTheirFormat) {
    FileSave::Save(FileType::Chests,
                   R"({"slots": [{}, {"slotId": 1, "chestId": 12, "arenaId": 2, "timeToOpen": 1}, {}, {}]})");
    ChestSaveContainer::Instance();
    game.Focus(false);
    Win(PlatinumChest);
    const nlohmann::json slots = nlohmann::json::parse(FileLoad::LoadString(FileType::Chests).value())["slots"];
    EXPECT_EQ(slots[0]["chestId"], 3);
    EXPECT_EQ(slots[0]["costToOpen"], 52);
    EXPECT_EQ(slots[1]["timeToOpen"], 24 * hour);
    EXPECT_EQ(slots[1]["loadedFromSave"], true);
    EXPECT_EQ(slots[2]["chestId"], -1);
}

TEST_F(ChestRules, TicketsBuyGoalChests) {
    UseCatalog(R"({"chestsData": [{"chestType": 5, "goldMin": 7, "gemMin": 3}],
                   "goalChestData": {"chestTarget": 20, "chestCooldown": 24}})");
    user->userDataInfo.flags.goalTarget = 1; // from now on the record counts, not the prefs
    PlayerPrefsHandler::SetGoalTarget(500);
    EXPECT_EQ(GoalChests::GetMaxChests(), 10);
    PlayerPrefsHandler::SetGoalTarget(50);
    EXPECT_FALSE(GoalChests::Redeem(3));
    EXPECT_EQ(GoalChests::SecondsOfRest(), 0);
    Slots().OpenWaitingChests();
    EXPECT_EQ(GoalChests::Tickets(), 10);
    EXPECT_EQ(opened.at(0).content.coins, 14);
    EXPECT_EQ(opened.at(0).content.gems, 6);
    Pass(2 * hour);
    EXPECT_EQ(GoalChests::SecondsOfRest(), 22 * hour);
    Pass(22 * hour);
    EXPECT_EQ(GoalChests::SecondsOfRest(), 0);
}

TEST_F(ChestRules, FreeChestComesEveryFourHours) {
    const FreeChests free;
    Pass(100 * hour);
    EXPECT_TRUE(free.Open());
    EXPECT_EQ(Notices("ChestFree"), std::vector{4 * hour});
    Pass(4 * hour - 1);
    EXPECT_EQ(free.Accrue(), 1);
    EXPECT_FALSE(free.Open());
    Pass(100 * hour);
    free.Accrue();
    free.Accrue();
    EXPECT_EQ(free.NumFreeChests(), 1);

    NbGameManager::vipEnabled = true;
    EXPECT_FALSE(free.Open());
    FreeChests::isVip = true;
    EXPECT_FALSE(FreeChests::NeedsPass());
    FreeChests::isVip = false;
    user->UnlockBattlePass(true);
    EXPECT_TRUE(free.Open());
}

/// Chests from wins and from tickets are earned and opened, frame after frame, until the game is killed.
TEST(Chests, AreNeitherLostNorDoubledByKills) {
    const char* wanted = std::getenv("KORVANE_KILLS");
    const int kills = wanted != nullptr ? std::atoi(wanted) : 8;
    constexpr int coinsInAChest = 10, copiesInAChest = 2;
    const auto loadAndCheck = [&](GameDriver& game) {
        SavedGame::LoadSaves(game);
        AssetManager::LoadAssetBundle("data");
        Inventory::Instance()->ReloadInventory();
        const std::string holds = R"("goldMin": 10, "specialCardGrantId": [0], "specialCardGrantQuantity": [2]})";
        UseCatalog(R"({"chestsData": [{"chestType": 1, )" + holds + R"(, {"chestType": 5, )" + holds + "]}");
        NbGameManager::settings.dailyChestUnlocks = INT32_MAX;
        const UserData& player = *UserData::Instance();
        const int opened = player.TotalChests(), won = player.WinCount(), ticketsWon = player.LossCount();
        EXPECT_EQ(opened + Slots().NumOccupiedSlots() + GoalChests::RedeemableChests(), won + ticketsWon);
        EXPECT_EQ(player.FreemiumCurrency(), 100 + opened * coinsInAChest);
        EXPECT_EQ(Inventory::Instance()->GetPlayerInfoStatic(0)->CardCount(), opened * copiesInAChest);
    };
    const auto play = [&](GameDriver& game) {
        loadAndCheck(game);
        if (testing::Test::HasFailure()) return;
        for (UserData& player = *UserData::Instance();; game.PlayFrames()) {
            if (Win(SilverChest)) player.SetWinCount(player.WinCount() + 1);
            game.PlayFrames();
            PlayerPrefsHandler::SetGoalTarget(GoalChests::Tickets() + Chests::GetGoalChestInfo().chestTarget);
            player.SetLossCount(player.LossCount() + 1);
            game.PlayFrames();
            SavedGame::NoteStep();
            Slots().OpenWaitingChests();
            // Some chests must be on the disk, however slow it is.
            if (player.TotalChests() < 4) PendingSaves::Finish();
            SavedGame::NoteStep();
        }
    };
    SavedGame game;
    for (int kill = 0; kill < kills; ++kill) game.PlayUntilKilled(play, 2 + 5 * (kill % 16));
    game.PlayFromFirstFrame([&](GameDriver& last) {
        loadAndCheck(last);
        EXPECT_GT(UserData::Instance()->TotalChests(), 0);
    });
}

TEST(Career, WinningHalfAllowsSteadyUpgrades) {
    GameDriver game;
    game.StartGame();
    const std::vector<Career::Step> steps = Career::Play(100, 8);
    constexpr int stretch = 10;
    for (auto first = steps.begin(); first != steps.end(); first += stretch) {
        float lead = 0;
        std::size_t upgrades = 0;
        for (const Career::Step& step : std::span(first, stretch)) {
            lead += (step.deckLevel - step.botLevel) / stretch;
            upgrades += step.upgrades.size();
        }
        EXPECT_GE(upgrades, 3u) << "from match " << first - steps.begin();
        EXPECT_NEAR(lead, 0.5, 1.2) << "from match " << first - steps.begin();
    }
}
