/*
 * Redeems promo codes against rows placed in the cloud database and checks the payment or the
 * reason for refusal. Codes come in two ways: typed, or waiting under the player's name as a gift
 * from the web. The fixture starts the game with no gems and catches the tag of each refusal, so a
 * balance shows exactly what the codes paid.
 */
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/AssetManager.h"
#include "game/persistence/transfer/SavedProgress.h"
#include "game/shop/promo/PromoCodeController.h"
#include "game/shop/promo/PromoInfo.h"
#include "game/ui/shell/StandardUIController.h"
#include "tests/persistence/SavedGame.h"
#include "tests/shop/Shopping.h"
#include "tests/support/CloudPlayer.h"

using services::Database;

class PromoCodes : public testing::Test {
protected:
    void SetUp() override {
        game.StartGame();
        Player().SetPremiumCurrency(0);
        PromoCodeController::onRedeemFailedE.Subscribe(
            &listener, [this](const std::string&, const LocText& why) { refusal = why.Tag(); });
    }

    // A record that can be redeemed as it stands, so a test that changes one field knows what
    // caused the refusal.
    static PromoInfo TenGems() {
        const std::int64_t tomorrow = NbGameManager::GetUtcNow().AddDays(1).ticks;
        return {.metadata = {.enable = true, .max_claim = 5, .valid_until = tomorrow, .max_arena = -1}, .gems = 10};
    }
    static void Publish(const std::string& code, const PromoInfo& record) {
        CloudPlayer::InsertRow("promo_prod/" + code, engine::ToJson(record));
    }
    /// Returns the tag of the refusal, or nothing if the code was redeemed.
    std::string Redeem(const std::string& code) {
        refusal.clear();
        code.empty() ? PromoCodeController::GrantPromoFromWeb() : PromoCodeController::RedeemCode(code);
        game.Wait(0.3);
        engine::Clock::AdvanceForTest(10); // the backend allows ten codes a minute
        return refusal;
    }

    GameDriver game;
    engine::Subscriber listener;
    std::string refusal;
};

TEST_F(PromoCodes, TypedCodePaysOnce) {
    Publish("spring", TenGems());
    for (const bool isFirst : {true, false}) {
        StandardUIController::Instance()->OpenWindow("menu/PromoCodes");
        Shopping::TapOnceOpen(game, "PromoCodes(Clone)/Frame/Content/Code");
        // The space and capitals must not matter, since the record is stored as "spring".
        game.Type(" SPRING");
        game.Tap("PromoCodes(Clone)/Frame/Content/Redeem");
        // Only the first round pays and opens a reward. The second must leave the balance at 10.
        if (isFirst) Shopping::CloseReward(game);
        game.Wait(0.5);
        EXPECT_EQ(Player().PremiumCurrency(), 10);
    }
    EXPECT_EQ(game.TextOf("PromoCodes(Clone)/Frame/Content/Status"), "You have already redeemed spring!");
    Shopping::Picture(game, "promo");
}

TEST_F(PromoCodes, RefusalsGiveReasonsAndNoGoods) {
    const std::pair<void (*)(PromoInfo&), const char*> cases[] = {
        {[](PromoInfo& promo) { promo.metadata.enable = false; }, "PromoNotExist"},
        {[](PromoInfo& promo) { promo.metadata.min_version = "99.1"; }, "PromoUpdate"},
        {[](PromoInfo& promo) { promo.metadata.max_claim = 0; }, "PromoMaxClaims"},
        {[](PromoInfo& promo) { promo.metadata.valid_until = 1; }, "PromoExpired"},
        {[](PromoInfo& promo) { promo.metadata.min_arena = 3; }, "PromoArenaMin"},
        {[](PromoInfo& promo) {
             // One card that can't be given refuses the whole record, including card 3 and the ten
             // gems.
             promo.cards_package = {{3, 1}, {5000, 1}};
         },
         "PromoFailed"},
        {[](PromoInfo& promo) { promo.grant_korvane_pass = true; }, "PromoFailed"}};
    game.ExpectError("A reward can't be given");
    game.ExpectError("cannot be combined");
    for (const auto& [change, reason] : cases) {
        PromoInfo promo = TenGems();
        change(promo);
        Publish("code", promo);
        EXPECT_EQ(Redeem("code"), reason);
    }
    // The slash would make this a path inside the record published as "code", so it must be
    // refused as a code.
    EXPECT_EQ(Redeem("code/gems"), "PromoNotValid");
    EXPECT_EQ(Player().PremiumCurrency(), 0);
}

TEST_F(PromoCodes, WaitingClaimSurvivesErrorsAndPaysOnce) {
    const std::string name = engine::text::Lower(Player().Nickname());
    // ToJson already adds the quotes, so the id stands bare in the format below while the nickname
    // is quoted there.
    const std::string id = engine::ToJson(Player().PhotonUserID());
    Database::Instance().WriteAll(
        Database::Changes()
            .Set("nicknames/" + name, fmt::format(R"({{"PhotonUserId":{},"AvatarId":0,"Nickname":"{}","Trophies":0}})",
                                                  id, Player().Nickname()))
            .Set("ids/" + Player().PhotonUserID(), engine::ToJson(name)),
        {});
    game.Wait(0.1); // until the name is registered, since the gift is promised to it
    PromoInfo promo = TenGems();
    // Being redeemable again, the code isn't held back by an earlier redemption, so paying once
    // depends on the waiting row being used up. A max_claim of 0 refuses typed codes but not this
    // gift.
    promo.metadata.re_redeemable = true;
    promo.metadata.max_claim = 0;
    Publish("yours", promo);
    CloudPlayer::InsertRow("pending_claims/" + name, "\"yours\"");

    EXPECT_EQ(Redeem("typo"), "PromoNotValid");
    Database::Instance().faults.error = "down";
    EXPECT_NE(Redeem({}), "");
    Database::Instance().faults = {};
    // The hook is static, so the usual one is kept and put back for later tests.
    const auto usual = std::exchange(SavedProgress::mayBeReplaced, [] { return true; });
    EXPECT_EQ(Redeem({}), "PromoServerError") << "the gift would be lost with this record";
    SavedProgress::mayBeReplaced = usual;
    // The gift is paid but can't be saved, so its row must stay. The balance goes from 0 to 10,
    // back to 0 by the simulated crash, to 10 again, and then stays there.
    AssetManager::BlockAllSaves = true;
    EXPECT_EQ(Redeem({}), "");
    AssetManager::BlockAllSaves = false;
    Player().SetPremiumCurrency(0); // as after a crash: the gift wasn't saved, so its code still waits
    EXPECT_EQ(Redeem({}), "");
    EXPECT_EQ(Redeem({}), "PromoNoGift");
    EXPECT_EQ(Player().PremiumCurrency(), 10);
}

TEST(PromoRecords, EqualityIgnoresListOrder) {
    const PromoInfo one{.cards_package = {{2, 5}, {1, 9}}};
    // `other` has the same card numbers and the same amounts, only paired differently, so a hash
    // that summed each separately (3 and 14) would wrongly match.
    const PromoInfo same{.cards_package = {{1, 9}, {2, 5}}}, other{.cards_package = {{1, 5}, {2, 9}}};
    EXPECT_TRUE(one == same && one.Hash() == same.Hash());
    EXPECT_TRUE(one != other && one.Hash() != other.Hash());
}
