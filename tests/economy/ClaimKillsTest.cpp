// Kills the game while it pays rewards, sells and upgrades. KORVANE_CLAIM_KILLS sets the number of kills.

#include "engine/core/Json.h"
#include "engine/platform/Files.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/settings/Deployment.h"
#include "game/liveops/grants/PushGrants.h"
#include "game/pass/BattlePass.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/fields/ClaimFields.h"
#include "game/persistence/record/fields/PassFields.h"
#include "game/progression/checkin/DailyCheckInRewardsHandler.h"
#include "game/progression/chests/Chests.h"
#include "game/progression/chests/FreeChests.h"
#include "game/progression/road/ArenaRoadData.h"
#include "game/shop/deals/DailyDeals.h"
#include "game/shop/offers/CurrencyXcCatalog.h"
#include "services/cloud/CloudClient.h"
#include "tests/persistence/Kills.h"
#include "tests/quests/Questing.h"
#include "tests/support/CloudPlayer.h"
#include "tests/support/RepeatCount.h"

#include <fstream>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace {

struct Way {
    const char* name;
    bool (*take)();
};
/// Ways to get goods, each completed within one frame. Goods that can only be had once are first made available again.
const Way ways[] = {
    {"a quest's reward",
     [] {
         std::erase_if(Questing::Quests().Tracker().activeQuests, [](const ActiveQuest& quest) {
             return quest.redeemed && quest.questCategory == QuestCategory::Special;
         });
         const auto quest = Questing::Hold(QuestType::WatchAd, 1, [](ActiveQuest& held) { held.SetProgress(1); });
         return Questing::Quests().RedeemQuest(quest().questID).has_value();
     }},
    {"the pass's rewards",
     [] {
         Player().userDataInfo.pass.battlePassFreeProgress.clear();
         Player().userDataInfo.pass.battlePassPremiumProgress.clear();
         return BattlePass::ClaimAll() > 0;
     }},
    {"a tier of the pass", [] { return BattlePass::PurchaseUnlockTier(); }},
    {"the day's gift",
     [] {
         Player().ResetDailyCheckinRewardProgress();
         return DailyCheckInRewardsHandler::RequestReward(DailyCheckInRewardsHandler::Gifts().at(0).uniqueID);
     }},
    {"the road's rewards",
     [] {
         Player().userDataInfo.claims.trophyRewardsProgress.clear();
         return ArenaRoadData::Current().ClaimAll() > 0;
     }},
    {"new deals and their gift",
     [] {
         DailyDeals::ResetDailyDealRefreshes();
         return DailyDeals::RefreshDealsCoins() && DailyDeals::ClaimGift(DailyDeals::TicketOf(0), true);
     }},
    {"coins for gems", [] { return CurrencyXcCatalog::Current().entries.at(0).Purchase(); }},
    {"a chest for gems",
     [] { return Chests::PurchaseChest(*Chests::GetChestInfo(Chests::ChestType::GoldChest), 10, false); }},
    {"the free chest",
     [] {
         NbPrefs::SetInt("numFreeChests", 1);
         return FreeChests().Open();
     }},
    {"a card's upgrade",
     [] {
         Inventory& cards = *Inventory::Instance();
         const PlayerInfoStatic& card =
             **std::ranges::find_if(cards.playerInfoStatic, [](const auto* each) { return !each->IsMaxLevel(); });
         cards.AddCards(card, card.GetUpgradeCardCost(), 0);
         return cards.UpgradePlayer(card);
     }},
    {"a grant's arrival",
     [] {
         PushGrants::Take({.from = Deployment::Text("push/backendChannel"),
                           .data = {{"coins", "50"}, {"cardID", "3"}, {"cardIDPayout", "4"}}});
         return !PushGrants::Waiting().empty();
     }},
    {"a grant",
     [] {
         PushGrants::Collect();
         return PushGrants::Waiting().empty();
     }},
};

/// Returns a summary of the player's goods and claims.
std::string ProgressSummary() {
    std::string all;
    const auto record = nlohmann::json::parse(engine::ToJson(Player().userDataInfo));
    for (const char* field : {"freemiumCurrency", "premiumCurrency", "eventTickets", "experiencePoints", "totalChests",
                              "trophyRewardsProgress", "dailyCheckInProgress", "battlePassPoints",
                              "battlePassFreeProgress", "battlePassPremiumProgress"})
        all += fmt::format("{} {}\n", field, record.at(field).dump());
    for (const PlayerInfoStatic* card : Inventory::Instance()->playerInfoStatic)
        if (!card->IsLocked()) all += fmt::format("card {}: {} + {}\n", card->id, card->Level(), card->CardCount());
    for (const ActiveQuest& quest : Questing::Held(QuestCategory::Special))
        all += fmt::format("quest {}: {}\n", quest.questID, quest.redeemed);
    for (const DailyPlayerDynamic& deal : DailyDeals::Slots())
        all += fmt::format("deal {} {}: {}\n", deal.playerClass, deal.id, deal.purchasedCount);
    return all +
           fmt::format("{} free chests, {} goods wait\n", FreeChests().NumFreeChests(), PushGrants::Waiting().size());
}

int Steps() { return NbPrefs::GetInt("steps"); }

} // namespace

TEST(ClaimKills, PriceGoodsAndClaimStayTogether) {
    SavedGame saved;
    // What the player had after each step, and the number of steps that are known to be on the disk. These notes
    // outlive the game.
    const auto noteOf = [&](const std::string& step) { return saved.File("note-" + step); };
    const auto write = [&](const std::string& step, const std::string& text) { std::ofstream(noteOf(step)) << text; };
    const auto read = [&](const std::string& step) { return engine::ReadFile(noteOf(step)).bytes; };

    const auto startAndCheck = [&](GameDriver& game) {
        game.StartGame();
        game.PlayFrames(3);
        if (Steps() == 0) {
            Player().SetFreemiumCurrency(1'000'000'000);
            Player().SetPremiumCurrency(1'000'000'000);
            Player().SetTotalTrophyAmount(3000);
            Player().UnlockBattlePass(true);
            Player().UnlockPlusTiers(10);
        } else {
            EXPECT_EQ(ProgressSummary(), read(std::to_string(Steps()))) << ways[Steps() % std::size(ways)].name;
        }
        EXPECT_GE(Steps(), std::atoi(read("stored").c_str()));
    };
    PlayAndKill(saved, RepeatCount("KORVANE_CLAIM_KILLS", 8), startAndCheck, [&](GameDriver& game, int frame, int) {
        const int step = Steps() + 1;
        NbPrefs::SetInt("steps", step);
        const auto& way = ways[step % std::size(ways)];
        EXPECT_TRUE(way.take()) << way.name;
        const std::string has = ProgressSummary();
        write(std::to_string(step), has);
        game.PlayFrames(2);
        EXPECT_EQ(ProgressSummary(), has) << way.name << " must take only one frame";
        if (frame % 3 == 0 && PendingSaves::Finish()) write("stored", std::to_string(step));
    });
    saved.PlayFromFirstFrame([](GameDriver& game) {
        game.StartGame();
        std::cout << Steps() << " steps\n";
        EXPECT_GT(Steps(), 0);
    });
}

TEST(ClaimKills, BackendGrantsArriveOnce) {
    constexpr int coins = 7;
    SavedGame saved;
    const auto startAndCheck = [&](GameDriver& game) {
        const int sent = std::atoi(engine::ReadFile(saved.File("sent")).bytes.c_str());
        game.StartGame();
        if (sent == 0) Player().SetFreemiumCurrency(0);
        const auto arrived = [] { return Player().FreemiumCurrency() + PushGrants::Waiting().Coins(); };
        game.WaitUntil([&] { return arrived() >= sent * coins; }, 30, "the grants");
        game.Wait(0.2);
        EXPECT_EQ(arrived(), sent * coins);
        PendingSaves::Finish();
        CloudPlayer::InsertRow(fmt::format("inbox/{}/{:013}-0", Player().PhotonUserID(), sent),
                               fmt::format(R"({{"from": "{}", "data": {{"coins": "{}"}}}})",
                                           Deployment::Text("push/backendChannel"), coins));
        std::ofstream(saved.File("sent")) << sent + 1;
    };
    PlayAndKill(saved, RepeatCount("KORVANE_CLAIM_KILLS", 6), startAndCheck, [](GameDriver&, int frame, int) {
        if (frame == 0) services::CloudClient::Instance().Reconnect(); // delivers waiting grants at once
        PushGrants::Collect();
    });
}
