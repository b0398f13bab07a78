#include "engine/assets/Assets.h"
#include "engine/core/Json.h"
#include "engine/ui/Image.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/pass/BattlePass.h"
#include "game/pass/screens/PassWindows.h"
#include "game/persistence/record/fields/ClaimFields.h"
#include "game/persistence/transfer/SavedProgress.h"
#include "game/progression/chests/Chests.h"
#include "game/shop/deals/DailyDeals.h"
#include "game/shop/offers/ShopChests.h"
#include "game/shop/promo/PromoCodeController.h"
#include "game/shop/promo/PromoInfo.h"
#include "game/shop/purchases/IAPCatalog.h"
#include "game/shop/purchases/Purchaser.h"
#include "game/shop/sales/DailySale.h"
#include "game/shop/sales/SaleRules.h"
#include "game/shop/shelves/screens/ShopController.h"
#include "game/ui/kit/PlayerRow.h"
#include "services/store/OrderBook.h"
#include "tests/persistence/SavedGame.h"
#include "tests/published/PublishedMenu.h"
#include "tests/shop/Shopping.h"
#include "tests/support/CloudPlayer.h"

using nlohmann::json;
using services::Store;
using enum Chests::ChestType;

namespace {

void OpenShop(GameDriver& game) {
    game.StartGame();
    game.WaitUntil(&Purchaser::IsInitialized, 10, "the store");
}

/// Changes the shop's published content while the game is open.
class PublishedShop : public PublishedMenu {
public:
    void SetUp() override {
        PublishedMenu::SetUp();
        game.WaitUntil(&Purchaser::IsInitialized, 10, "the store");
        Player().IncrementTrophyCount(1000);
        newCard = static_cast<int>(Inventory::Instance()->playerInfoStatic.size());
    }

    static void ChangeProduct(const std::string& id, const json& change) {
        Change("IapData", [&](json& catalog) {
            for (json& item : catalog["iapData"])
                if (item["productID"] == id) item.update(change);
        });
    }
    static void ChangeChest(Chests::ChestType kind, const json& change) {
        Change("chestsNew", [&](json& catalog) {
            for (json& chest : catalog["chestsData"])
                if (chest["chestType"] == static_cast<int>(kind)) chest.update(change);
        });
    }
    static void ChangePass(const std::function<void(json&)>& change) {
        const std::string file = fmt::format("BattlePass_{}", NbGameManager::GetUtcNow().Month());
        auto pass = json::parse(*AssetManager::LoadTextAsset(BundleType::BattlePass, file));
        change(pass);
        Publish("battlepass", {{file + ".json", pass.dump()}});
    }
    void PublishCard() {
        Change("players", [&](json& catalog) {
            json& cards = catalog["playerStatic"];
            cards.push_back(cards.back());
            cards.back()["id"] = newCard;
        });
    }
    /// Publishes one more record, with this picture, and returns its ID.
    static int PublishCosmetic(const std::string& database, const std::string& list, const std::string& picture) {
        auto catalog = json::parse(*AssetManager::LoadTextAsset(BundleType::Databases, database));
        const int id = static_cast<int>(catalog[list].size());
        catalog[list].push_back({{"id", id}, {"picture", "Bundles/databases/" + picture}});
        Publish("databases", {{database + ".json", catalog.dump()},
                              {picture + ".svg", engine::Assets::Read("resources/Icons/" + picture + ".svg")}});
        return id;
    }

    int newCard = 0;
};

} // namespace

TEST(PublishedOrders, PayWhatWasShownDespiteCrash) {
    SavedGame saved;
    saved.PlayFromFirstFrame(
        [](GameDriver& game) {
            OpenShop(game);
            Player().SetPremiumCurrency(0);
            Player().SetFreemiumCurrency(0);
            for (const char* product : {"gems.2", "starterpack", "battle.pass.plus", "sale.week.rares"}) {
                Purchaser::BuyProductID(product);
                Shopping::AnswerStore(game);
            }
            game.WaitUntil(&SavedProgress::IsStored);
        },
        SavedGame::End::Crash);
    saved.PlayFromFirstFrame([](GameDriver& game) {
        engine::Subscriber listener;
        AssetManager::onAssetBundlesLoaded.Subscribe(&listener, [isPublished = false]() mutable {
            if (std::exchange(isPublished, true)) return;
            for (const char* product : {"gems.2", "battle.pass.plus"})
                PublishedShop::ChangeProduct(product, {{"premiumCurrency", 3}});
            for (const char* product : {"starterpack", "sale.week.rares"})
                PublishedShop::ChangeProduct(product, {{"productID", "withdrawn"}});
            PublishedShop::ChangeChest(SaleChest1, {{"guaranteedCardsRare", 0}});
            PublishedShop::ChangePass([](json& pass) { pass["data"]["plusTiers"] = 1; });
            NbGameManager::settings.iapDoubleFirst = 0;
        });
        OpenShop(game);
        EXPECT_EQ(IAPCatalog::Find("gems.2")->premiumCurrency, 3);
        const auto gemsAfter = [&] {
            Shopping::CloseThanks(game);
            return Player().PremiumCurrency();
        };
        EXPECT_EQ(gemsAfter(), 900) << "the first pack counts double";
        Shopping::CloseReward(game);
        EXPECT_EQ(gemsAfter(), 1200);
        EXPECT_EQ(Player().FreemiumCurrency(), 3000);
        Shopping::CloseReward(game);
        EXPECT_EQ(gemsAfter(), 1200);
        EXPECT_EQ(Player().BattlePassTier(), 10);
        game.PressKey(engine::Key::Escape);
        int rares = 0;
        Chests::OnOpened.Subscribe(&listener, [&](const OpenedChest& chest) {
            for (const auto& [card, copies] : chest.content.cards) rares += card->rarity == "Rare" ? copies : 0;
        });
        EXPECT_GE(gemsAfter(), 1300);
        EXPECT_GE(rares, 10);
        game.Wait(1);
        EXPECT_TRUE(services::OrderBook::Read().empty());
    });
}

TEST_F(PublishedShop, OffersNothingFromLaterVersions) {
    PublishCard();
    ChangeChest(SaleChest1, {{"specialCardGrantId", {newCard}}, {"specialCardGrantQuantity", {10}}});
    const IAPItem open = *IAPCatalog::Find("sale.welcome");
    ASSERT_EQ(SaleRules::ReasonNotToOffer(open), "");
    int asked = 0;
    engine::Subscriber listener;
    Store::Instance().onDialog.Subscribe(&listener, [&](const Store::Product&) { ++asked; });
    const std::pair<void (*)(IAPItem&), const char*> cases[] = {
        {[](IAPItem& item) { item.chestId = "DragonChest"; }, "a chest of a new kind"},
        {[](IAPItem& item) { item.chestId = "SaleChest1"; }, "a chest that promises a new card"},
        {[](IAPItem& item) { item.emotes = {999}; }, "an emote"},
        {[](IAPItem& item) { item.avatars = {999}; }, "an avatar"}};
    for (const auto& [change, what] : cases) {
        IAPItem item = open;
        change(item);
        EXPECT_NE(SaleRules::ReasonNotToOffer(item), "") << what;
        DailySale::Instance().AddSale(CurrentSale::Of(item, SaleRules::EndOf(item))); // as if it ran on another machine
        EXPECT_TRUE(DailySale::Instance().GetOfferedSales().empty()) << what;
        DailySale::Instance().ClearActiveSales();
        Purchaser::BuyItem(item, "");
        EXPECT_NE(Shopping::ReadPopup(game).find("Try Again Later"), std::string::npos) << what;
    }
    EXPECT_EQ(asked, 0) << "no money was asked for";
}

TEST_F(PublishedShop, ChestsForUnknownCardAreNotSold) {
    PublishCard();
    DailyDeals::ReplaceDailyDeal(2, {.playerClass = "LegendaryChest"});
    const DailyDeals::Ticket shown = DailyDeals::TicketOf(2);
    for (const auto kind : {GoldChest, LegendaryChest}) ChangeChest(kind, {{"allowedCards", {newCard}}});
    DailyDeals::UnlockDailyDealSlots();
    EXPECT_EQ(DailyDeals::OpenDeal(shown), nullptr) << "an open window must not sell the deal that replaced its own";
    DailyDeals::ReplaceDailyDeal(2, {.playerClass = "LegendaryChest"});

    const std::int64_t tomorrow = NbGameManager::GetUtcNow().AddDays(1).ticks;
    const PromoInfo promo{.metadata = {.enable = true, .max_claim = 1, .valid_until = tomorrow, .max_arena = -1},
                          .chests = {{static_cast<int>(GoldChest), 1}}};
    CloudPlayer::InsertRow("promo_prod/gold", engine::ToJson(promo));
    PromoCodeController::RedeemCode("gold");
    game.Wait(0.5);
    EXPECT_TRUE(Player().userDataInfo.claims.redeemedPromoCode.empty()) << "a later version can still redeem it";

    EXPECT_FALSE(ShopChests::UsualPrice(GoldChest));
    EXPECT_TRUE(ShopChests::UsualPrice(PlatinumChest));
    const ChestInfo& chest = *Chests::GetChestInfo(GoldChest, 0);
    const int gems = Player().PremiumCurrency();
    EXPECT_FALSE(Chests::PurchaseChest(chest, 1, false));
    EXPECT_EQ(Player().PremiumCurrency(), gems);
    int promised = 0, given = 0;
    for (const ChestCards& cards : chest.cards) promised += cards.guaranteed + cards.newCards;
    for (const auto& [card, copies] : Chests::OpenChest(chest, 0, true, {}).cards) given += copies;
    EXPECT_GE(given, promised);
    ChangeChest(GoldChest, {{"allowedCards", {0, newCard}}});
    for (const auto& [card, copies] : Chests::OpenChest(*Chests::GetChestInfo(GoldChest, 0), 0, true, {}).cards)
        EXPECT_TRUE(card->id == 0 || card->rarity != "Common") << card->id;

    ReopenMenu();
    EXPECT_TRUE(DailyDeals::Slots().at(2).CanBeSold());
    Shopping::GoTo(game, ShopSectionType::Chests);
    Picture("chests-for-sale");
}

TEST_F(PublishedShop, WithheldCardIsNotSoldAsNew) {
    Player().SetTotalTrophyAmount(10'000);
    int missing = -1;
    for (const PlayerInfoStatic* card : Inventory::Instance()->playerInfoStatic) {
        if (card->rarity != "Legendary" || card->IsNonDiscoverable()) continue;
        if (missing < 0) missing = card->id;
        else Inventory::Instance()->Grant(*card, 1);
    }
    const DailyPlayerDynamic deal{.playerClass = "NewLegendaryChest"};
    EXPECT_TRUE(deal.CanBeSold());
    Change("cardPools", [&](json& catalog) {
        for (json& pool : catalog["pools"])
            for (json& card : pool["cards"])
                if (card["infoStaticId"] == missing) card["weight"] = 0;
    });
    EXPECT_FALSE(deal.CanBeSold());
}

TEST_F(PublishedShop, NewCosmeticsShowTheirPictures) {
    const int emote = PublishCosmetic("EmoteDB", "emoteCosmetics", "crown"),
              avatar = PublishCosmetic("AvatarDB", "avatarCosmetics", "heart");
    const auto shows = [](const engine::SceneObject& window, const std::string& picture) {
        return std::ranges::any_of(window.GetComponentsInChildren<engine::Image>(), [&](const engine::Image* image) {
            return image->GetPicture().Name() == "Bundles/databases/" + picture;
        });
    };
    ChangeProduct("sale.week.gems", {{"emotes", {emote}}, {"avatars", {avatar}}});
    const IAPItem item = *IAPCatalog::Find("sale.week.gems");
    DailySale::Instance().AddSale(CurrentSale::Of(item, SaleRules::EndOf(item)));
    Shopping::GoTo(game, ShopSectionType::BigSale);
    Picture("new-cosmetics-for-sale");
    EXPECT_TRUE(shows(game.Find("Running/sale.week.gems"), "crown"));
    EXPECT_TRUE(shows(game.Find("Running/sale.week.gems"), "heart"));

    game.Tap("Running/sale.week.gems");
    Shopping::AnswerStore(game);
    Shopping::CloseThanks(game);
    game.Wait(1);
    Picture("new-cosmetics-given");
    EXPECT_TRUE(shows(*NbModal::Top()->object, "crown") && shows(*NbModal::Top()->object, "heart"));
    EXPECT_TRUE(std::ranges::count(Player().UnlockedEmotes(), emote));
    EXPECT_TRUE(std::ranges::count(Player().UnlockedAvatars(), avatar));

    engine::SceneObject& row = *engine::Instantiate(engine::Layout::Template("ui/PlayerRow"), NbModal::Top()->object);
    row.GetComponent<PlayerRow>()->Show({.name = "Ben", .avatar = avatar});
    EXPECT_TRUE(shows(row, "heart"));
}

TEST_F(PublishedShop, PassSkipsRewardsOfLaterVersions) {
    ChangePass([&](json& pass) {
        for (json& reward : pass["rewards"])
            if (reward["tier"] == 2 && reward["premium"] == 1)
                reward.update({{"rewardType", "Card"}, {"rewardId", std::to_string(newCard)}});
    });
    EXPECT_FALSE(BattlePass::Tiers().at(1).premiumReward);
    Player().UnlockBattlePass(true);
    Player().UnlockPlusTiers(100);
    PassWindows::OpenBattlePass();
    game.Wait(5);
    Picture("pass");
    EXPECT_EQ(BattlePass::ClaimAll(), static_cast<int>(BattlePass::Rewards().size()));
}
