// Kills the game while it sells. KORVANE_SHOP_KILLS sets the number of kills.

#include "engine/core/Json.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/bundles/AssetManager.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/record/fields/ClaimFields.h"
#include "game/persistence/record/fields/PurchaseFields.h"
#include "game/persistence/record/fields/WalletFields.h"
#include "game/shop/deals/DailyDeals.h"
#include "game/shop/offers/DailyEmotes.h"
#include "game/shop/promo/PromoCodeController.h"
#include "game/shop/promo/PromoInfo.h"
#include "game/shop/purchases/IAPCatalog.h"
#include "game/shop/purchases/PurchaseRecords.h"
#include "game/shop/purchases/Purchaser.h"
#include "services/store/OrderBook.h"
#include "tests/persistence/Kills.h"
#include "tests/support/CloudPlayer.h"
#include "tests/support/RepeatCount.h"

#include <csignal>
#include <gtest/gtest.h>
#include <iostream>
#include <sys/mman.h>
#include <sys/resource.h>

using services::Store;

namespace {

void GrantWaitingOrders() {
    while (!Purchaser::Instance()->WaitingOrders().empty())
        Purchaser::Instance()->FinishPurchase(
            std::string(Purchaser::Instance()->WaitingOrders().front().record.orderId));
}

/// The orders that the store has delivered in any start. The memory is shared by all starts, and outlives them.
struct SeenOrders {
    int count = 0;
    std::array<char[32], 8000> ids;

    bool Has(const std::string& id) const {
        return std::find(ids.begin(), ids.begin() + count, id) != ids.begin() + count;
    }
    void Note(const std::string& id) {
        if (Has(id)) return;
        id.copy(ids.at(count), sizeof(ids[0]) - 1);
        std::atomic_signal_fence(std::memory_order_release);
        ++count;
    }
};

} // namespace

TEST(ShopKills, AcceptedOrdersAreGrantedExactlyOnce) {
    auto& seen = *static_cast<SeenOrders*>(
        mmap(nullptr, sizeof(SeenOrders), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
    const auto startAndCheck = [&](GameDriver& game) {
        AssetManager::LoadAssetBundle("data");
        SavedGame::LoadSaves(game);
        Store::Instance().onDelivered.Subscribe(&Player(), [&](const services::Receipt& receipt) {
            seen.Note(engine::FromJson<services::PurchaseRecord>(receipt.json).orderId);
        });
        engine::SceneObject::Create("Store")->AddComponent<Purchaser>()->Initialize();
        game.PlayFrames(4);
        GrantWaitingOrders();
        game.PlayFrames(4);

        const auto& granted = Player().userDataInfo.purchases.grantedOrderIds;
        const int orders = seen.count, startGems = UserDataInfo::ForNewPlayer().wallet.premiumCurrency;
        EXPECT_EQ(std::ssize(granted), orders);
        EXPECT_TRUE(std::ranges::all_of(granted, [&](const std::string& id) { return seen.Has(id); }));
        EXPECT_EQ(Player().PremiumCurrency(), startGems + 80 * (orders + (orders > 0)));
        EXPECT_NEAR(PurchaseRecords::GetSpentAmount(), IAPCatalog::Find("gems.1")->price * orders, 0.1);
        EXPECT_TRUE(services::OrderBook::Read().empty());
    };
    SavedGame saved;
    PlayAndKill(saved, RepeatCount("KORVANE_SHOP_KILLS", 30), startAndCheck, [](GameDriver& game, int frame, int kill) {
        if (frame == 0) Purchaser::BuyProductID("gems.1");
        // Simulates a full disk, with room for the store's short list or for nothing, but never for the record.
        if (kill % 4 == 0 && frame == kill / 4 % 5) {
            game.TolerateErrors();
            std::signal(SIGXFSZ, SIG_IGN);
            const rlimit full{kill % 8 == 0 ? 0u : 2000u, RLIM_INFINITY};
            setrlimit(RLIMIT_FSIZE, &full);
        }
        Store::Instance().AnswerDialog(true);
        GrantWaitingOrders();
    });
    std::cout << seen.count << " orders\n";
    EXPECT_GT(seen.count, 0);
    munmap(&seen, sizeof(seen));
}

TEST(ShopKills, PriceGoodsAndClaimsStayTogether) {
    constexpr int fortune = 10'000'000, firstEmote = 1000, card = 0;
    const auto dealsBought = [] { return DailyDeals::Slots().at(1).purchasedCount; };
    const auto emotesBought = [] {
        return static_cast<int>(
            std::ranges::count_if(Player().UnlockedEmotes(), [](int id) { return id >= firstEmote; }));
    };
    const auto startAndCheck = [&](GameDriver& game) {
        game.StartGame();
        AssetManager::UnloadAssetBundle("databases"); // without this database, any number is a valid emote
        AssetManager::onAssetBundlesLoaded();
        game.PlayFrames(3);
        const PlayerInfoStatic& bought = *Inventory::Instance()->GetPlayerInfoStatic(card);
        if (Player().FreemiumCurrency() < fortune / 2) { // the first start
            Player().SetFreemiumCurrency(fortune);
            Player().SetPremiumCurrency(fortune);
            Inventory::Instance()->AddCards(bought, 0, 0);
            CloudPlayer::InsertRow("promo_prod/again",
                                   engine::ToJson(PromoInfo{{true, 1, INT64_MAX, false, true}, 0, 7}));
        }
        const auto codes = std::ssize(Player().userDataInfo.claims.redeemedPromoCode);
        EXPECT_EQ(bought.CardCount(), dealsBought());
        EXPECT_EQ(Player().FreemiumCurrency(), fortune - 100 * dealsBought());
        EXPECT_EQ(Player().PremiumCurrency(), fortune - DailyEmotes::EmotePrice * emotesBought() + 7 * codes);
        PendingSaves::Finish();
    };
    SavedGame saved;
    PlayAndKill(saved, RepeatCount("KORVANE_SHOP_KILLS", 6), startAndCheck, [&](GameDriver&, int frame, int kill) {
        switch ((frame + kill) % 3) {
        case 0:
            DailyDeals::ReplaceDailyDeal(1, {card, "Common", false, 1, 100, false, true, dealsBought()});
            DailyDeals::PurchasePlayer(DailyDeals::TicketOf(1));
            break;
        case 1: DailyEmotes::Purchase(firstEmote + emotesBought()); break;
        default: PromoCodeController::RedeemCode("again");
        }
    });
}
