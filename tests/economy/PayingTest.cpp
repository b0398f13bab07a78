#include "game/economy/Price.h"
#include "game/economy/Rewards.h"
#include "game/goods/RewardKind.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/widgets/PriceButton.h"
#include "tests/cards/Collection.h"

class Paying : public Collection {
protected:
    void SetUp() override {
        Collection::SetUp();
        user->SetFreemiumCurrency(100);
        user->SetPremiumCurrency(5);
    }
    void OpenMenu() {
        game.LoadScene("StandardMenu");
        game.Wait(1);
    }
    static bool IsShown(std::string_view path) {
        const engine::SceneObject* found = engine::SceneManager::FindObject(path);
        return found != nullptr && found->IsActive();
    }
};

TEST_F(Paying, RefusesWhatWalletCantPay) {
    for (const Price& price : {Price::Gems(500), Price::Gems(-1), Price::Tickets(1), Price::Ad(), Price::Money("$1")})
        EXPECT_FALSE(Pay(price));
    EXPECT_EQ(user->PremiumCurrency(), 5);
    EXPECT_TRUE(Pay(Price::Gems(5)) && Pay(Price::Gems(0)) && Pay(Price::Free()));
    EXPECT_EQ(user->PremiumCurrency(), 0);
    EXPECT_EQ(PayUpToBalance(Price::Coins(130)), 100);
    EXPECT_EQ(user->FreemiumCurrency(), 0);
}

TEST_F(Paying, PurchaseMovesPriceAndGoodsOrNothing) {
    game.ExpectError("A reward can't be given");
    EXPECT_FALSE(Rewards::Buy(Price::Gems(5), {RewardLine::Coins(7), RewardLine::Card(1000, 1)}, RewardSource::Shop));
    EXPECT_FALSE(Rewards::Buy(Price::Gems(6), {RewardLine::Coins(7)}, RewardSource::Shop));
    EXPECT_FALSE(RewardKind::CanGive(RewardLine::Coins(-7)));
    EXPECT_EQ(std::pair(user->FreemiumCurrency(), user->PremiumCurrency()), std::pair(100, 5));
    EXPECT_TRUE(Rewards::Buy(Price::Gems(5), {RewardLine::Coins(7)}, RewardSource::Shop));
    EXPECT_EQ(std::pair(user->FreemiumCurrency(), user->PremiumCurrency()), std::pair(107, 0));
}

TEST_F(Paying, GrantsOpenPopups) {
    OpenMenu();
    const std::pair<RewardLine, const char*> cases[] = {{RewardLine::Coins(5), "REWARD"},
                                                        {RewardLine::RandomCard("Rare", 2), "REWARD"},
                                                        {RewardLine::Tickets(1), "EVENT TICKET"},
                                                        {RewardLine::Emote(9), "EMOTE"}};
    for (const auto& [line, title] : cases) {
        ASSERT_TRUE(user->AddReward(line, RewardSource::TrophyRoad));
        game.Wait(1);
        EXPECT_EQ(game.TextOf("Reward/Frame/Ribbon"), title);
        game.Tap("Reward/Frame/Keys/Ok");
        game.Wait(0.5);
    }
    EXPECT_EQ(Rewards::Grant({RewardLine::Avatar(0)}, RewardSource::Shop)->Gems(), 25);
    Rewards::GrantSilently({RewardLine::Coins(5)});
    game.Wait(1);
    EXPECT_FALSE(IsShown("Reward/Frame"));
}

TEST_F(Paying, PriceButtonSellsOrLeadsToShop) {
    OpenMenu();
    auto* object = engine::Instantiate(engine::Layout::Template("ui/PriceButton"), &game.Find("Windows"));
    object->name = "Offer";
    PriceButton& button = *object->GetComponent<PriceButton>();
    int bought = 0;
    button.onBuy.Subscribe(&button, [&] { ++bought; });

    button.Show(Price::Gems(5));
    game.Tap("Offer");
    button.ShowSoldOut();
    game.Tap("Offer");
    EXPECT_EQ(bought, 1);

    button.Show(Price::Gems(5));
    user->SetPremiumCurrency(4);
    EXPECT_NE(object->GetComponentInChildren<LocalizedTMPro>()->Text().find("<color"), std::string::npos);
    game.Tap("Offer");
    game.Wait(1);
    game.Tap("Popup/Frame/Buttons/Ok");
    game.Wait(1);
    EXPECT_EQ(bought, 1);
    EXPECT_EQ(StandardUIController::Instance()->CurrentPage(), StandardMenuPage::Shop);
}
