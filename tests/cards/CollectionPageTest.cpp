#include "engine/ui/Image.h"
#include "game/cards/screens/InventoryDisplay.h"
#include "game/cards/screens/PlayerPrefab.h"
#include "game/cards/screens/StaticRosterDisplay.h"
#include "game/cards/screens/StatsWindow.h"
#include "game/persistence/record/fields/PassFields.h"
#include "game/persistence/record/fields/SkillFields.h"
#include "game/ui/shell/StandardUIController.h"
#include "tests/cards/Collection.h"

/// The collection page in the menu.
class CollectionPage : public Collection {
protected:
    void SetUp() override {
        Collection::SetUp();
        game.LoadScene("StandardMenu");
        StandardUIController::Instance()->ChangePage(StandardMenuPage::Inventory);
        game.Wait(1);
    }
    void OpenWindow(const PlayerInfoStatic& card) {
        StatsWindow::Open(card);
        game.Wait(0.5);
    }
    std::vector<int> Shown(std::string_view grid) const {
        std::vector<int> ids;
        for (const auto* tile : game.Find(grid).GetComponentsInChildren<PlayerPrefab>())
            ids.push_back(tile->Card()->id);
        return ids;
    }
};

TEST_F(CollectionPage, PageShowsOwnedThenMissingCards) {
    const PlayerInfoStatic& found = LockedCard("Legendary");
    inventory->AddCards(found, 1);
    game.PlayFrames(2);
    const auto owned = Shown("Acquired"), missing = Shown("Acquirable");
    EXPECT_EQ(owned.back(), found.id) << "sorted by arena and rarity";
    EXPECT_EQ(owned.size() + missing.size(), Inventory::Instance()->playerInfoStatic.size());
    for (const int id : owned) EXPECT_FALSE(Card(id).IsLocked());

    std::set<int> arenas;
    for (const int id : missing) arenas.insert(Card(id).Arena());
    ASSERT_EQ(game.Find("Acquirable").Children().size(), arenas.size()) << "each arena's cards need a heading";
    EXPECT_EQ(game.TextOf("Acquirable"), "Mosswick Yard");

    std::set<std::vector<int>> orders;
    for (int i = 0; i < 4; ++i) {
        game.Tap("Sort");
        orders.insert(Shown("Acquirable"));
    }
    EXPECT_EQ(orders.size(), 4u);
    EXPECT_EQ(Shown("Acquirable"), missing) << "after the last order comes the first";

    EXPECT_TRUE(found.IsNew());
    OpenWindow(found);
    EXPECT_FALSE(found.IsNew()) << "the player has looked at it";
}

TEST_F(CollectionPage, UpgradeIsPaidAndShown) {
    inventory->AddCards(Card(0), 3);
    user->SetFreemiumCurrency(100);
    OpenWindow(Card(0));
    EXPECT_EQ(game.TextOf("StatsWindow(Clone)/Frame/Title"), "Flame");
    const std::string damage = game.TextOf("Damage/Value");
    const glm::vec2 key = game.PositionOf("Upgrade");
    const auto& exit = game.Get<engine::Image>("StatsWindow(Clone)/Frame/Close");
    const engine::Color alive = exit.color;
    game.Tap("Upgrade");
    game.Wait(0.5);
    EXPECT_NE(exit.color, alive) << "the window mustn't close before the upgrade has been shown";
    EXPECT_EQ(game.PositionOf("Upgrade"), key) << "the button must stay in its place";
    game.Wait(1.5);
    EXPECT_EQ(exit.color, alive);
    EXPECT_EQ(Card(0).Level(), 1);
    EXPECT_EQ(std::stof(game.TextOf("Damage/Change")), Card(0).stats[6].At(1));
    EXPECT_EQ(user->FreemiumCurrency(), 95);
    EXPECT_EQ(game.TextOf("Damage/Value"), damage) << "the old value must stay beside the new one";

    game.Tap("Upgrade"); // three copies are missing
    game.Wait(2);
    EXPECT_EQ(Card(0).Level(), 1);
}

TEST_F(CollectionPage, PageChangeClosesWindow) {
    inventory->AddCards(Card(0), 3);
    user->SetFreemiumCurrency(100);
    OpenWindow(Card(0));
    game.Tap("Upgrade");
    game.Wait(0.5);
    StandardUIController::Instance()->ChangePage(StandardMenuPage::MainMenu);
    game.Wait(1);
    EXPECT_EQ(engine::SceneManager::FindFirst<StatsWindow>(), nullptr);
}

TEST_F(CollectionPage, WindowPreviewsAndComparesCards) {
    const auto damageOf = [](const PlayerInfoStatic& card, int level, int stars) {
        return card.stats[6].At(level, stars, 0, CardStat::Merging::Multiplies);
    };
    OpenWindow(Card(Deck()[0]));
    EXPECT_EQ(std::stof(game.TextOf("Damage/Compared")), damageOf(Card(Deck()[1]), 0, 0))
        << "a card is never compared with itself";
    const glm::vec2 upgradeKey = game.PositionOf("Upgrade");
    for (const int stars : {1, 2, 3, 4, 5, 6, 0}) {
        game.Tap("PreviewMerge");
        EXPECT_NEAR(std::stof(game.TextOf("Damage/Change")), damageOf(Card(0), 1, stars) - damageOf(Card(0), 0, 0),
                    0.01);
        EXPECT_EQ(game.Find("Interval").Find("Light")->IsActive(), stars > 0);
    }
    game.Tap("StatsWindow(Clone)/Frame/Close");
    game.Wait(0.5);

    const PlayerInfoStatic& other = LockedCard("Legendary");
    inventory->AddCards(other, 1);
    OpenWindow(other);
    EXPECT_EQ(std::stof(game.TextOf("Damage/Compared")), damageOf(Card(Deck()[0]), 0, 0));
    EXPECT_NEAR(game.PositionOf("Upgrade").y, upgradeKey.y, 1);
}

TEST_F(CollectionPage, LackOfCoinsLeadsToShop) {
    inventory->AddCards(Card(0), 2);
    user->SetFreemiumCurrency(0);
    OpenWindow(Card(0));
    game.Tap("Upgrade");
    game.Wait(1);
    EXPECT_EQ(Card(0).Level(), 0);
    EXPECT_EQ(game.TextOf("Popup"), "Out of coins!");
}

TEST_F(CollectionPage, CardIsSwappedIntoDeckByTapping) {
    const PlayerInfoStatic& card = LockedCard("Epic");
    inventory->AddCards(card, 1);
    OpenWindow(card);
    game.Tap("Select");
    game.Wait(1);
    game.Tap("RosterSwapWindow(Clone)/Frame/Content/Slots/Slot3");
    game.Wait(1);
    EXPECT_EQ(Deck()[2], card.id);
    EXPECT_THROW(game.Find("RosterSwapWindow(Clone)"), std::exception);
}

TEST_F(CollectionPage, SkillIsEarnedByUpgradesAndChosen) {
    AssetManager::LoadAssetBundle("databases");
    inventory->AddCards(Card(0), 20, 3); // one level below the first skill
    user->SetFreemiumCurrency(1000);
    OpenWindow(Card(0));
    game.Tap("ChooseSkill");
    game.Wait(0.5);
    EXPECT_THROW(game.Find("LevelPerkDisplay(Clone)/Select"), std::exception);
    game.Tap("LevelPerkWindow(Clone)/Frame/Close");
    game.Wait(0.5);

    game.Tap("Upgrade");
    game.Wait(2);
    game.Find("ChooseSkill/NewSkill");
    game.Tap("ChooseSkill");
    game.Wait(0.5);
    game.Tap("LevelPerkDisplay(Clone)/Select");
    EXPECT_EQ(user->userDataInfo.skills.selectedPerksNew, std::vector{17});
    EXPECT_THROW(game.Find("ChooseSkill/NewSkill"), std::exception) << "the player has looked at it";
    EXPECT_EQ(game.TextOf("ChooseSkill/SkillTitle"), "Skill: Ember");
    game.Find("Slot1/PlayerPrefab(Clone)/Frame/Skill/SkillPlate");

    game.Tap("LevelPerkWindow(Clone)/Frame/Content/Selected/Remove");
    EXPECT_TRUE(user->userDataInfo.skills.selectedPerksNew.empty());
}

TEST_F(CollectionPage, LaterDecksNeedPass) {
    game.Tap("Deck2");
    EXPECT_EQ(inventory->SelectedRoster(), 1);
    game.Tap("Deck4");
    EXPECT_EQ(inventory->SelectedRoster(), 1);
    user->userDataInfo.pass.isVip = true;
    UserData::OnVipChange(true);
    game.Tap("Deck4");
    EXPECT_EQ(inventory->SelectedRoster(), 3);
}

TEST_F(CollectionPage, OtherPlayersDeckShowsTheirLevels) {
    auto* shown = engine::Instantiate(engine::Layout::Template("cards/StaticRosterDisplay"), &game.Find("Windows"));
    shown->GetComponent<StaticRosterDisplay>()->Show({{&Card(0), 7}, {&LockedCard("Epic"), 12}});
    game.PlayFrames(2);
    EXPECT_EQ(game.TextOf("StaticRosterDisplay(Clone)/Slot2/Card/LevelPlate"), "12");
    EXPECT_THROW(game.Find("StaticRosterDisplay(Clone)/Slot3/Card"), std::exception);
}

TEST_F(CollectionPage, UpgradeAllAsksFirst) {
    EXPECT_THROW(game.Find("UpgradeAllKey"), std::exception);
    user->CriticalModifier = 0.1f;
    user->SetFreemiumCurrency(1000);
    inventory->AddCards(Card(0), 4, 1);
    inventory->AddCards(Card(1), 2);
    EXPECT_EQ(game.TextOf("UpgradeAllKey/UpgradeCount"), "2");

    game.Tap("UpgradeAllKey");
    game.Wait(1);
    EXPECT_EQ(Card(1).Level(), 0);
    inventory->AddCards(Card(2), 2); // a reward that arrives late, and whose upgrade the question doesn't include
    user->AddFreemiumCurrency(100);
    game.Tap("Popup/Frame/Buttons/Ok");
    game.Wait(1);
    EXPECT_EQ(Card(0).Level(), 2);
    EXPECT_EQ(Card(1).Level(), 1);
    EXPECT_EQ(user->FreemiumCurrency(), 1000 + 100 - 20 - 5);
}

TEST(CardScreens, UpgradeAllBuysWhatIsAffordable) {
    GameDriver game;
    game.StartGame();
    StandardUIController::Instance()->ChangePage(StandardMenuPage::Inventory);
    Inventory& inventory = *Inventory::Instance();
    const PlayerInfoStatic &dear = *inventory.GetPlayerInfoStatic(0), &cheap = *inventory.GetPlayerInfoStatic(1);
    UserData::Instance()->CriticalModifier = 0.1f;
    inventory.AddCards(dear, 4, 1);
    inventory.AddCards(cheap, 2);
    UserData::Instance()->SetFreemiumCurrency(dear.GetUpgradeCurrencyCost());
    game.Wait(1);

    for (const char* key : {"UpgradeAllKey", "Popup/Frame/Buttons/Ok"}) {
        game.Tap(key);
        game.Wait(1);
    }
    EXPECT_EQ(cheap.Level(), 1);
    EXPECT_EQ(dear.Level(), 1);
    EXPECT_EQ(game.TextOf("Reward/Frame/List/Content/PopupCard(Clone)/Name"), cheap.Name());
    EXPECT_EQ(game.TextOf("Critical/Percent"),
              fmt::format("{}%", 100 + 10 * (dear.GetExperienceGains(0) + cheap.GetExperienceGains(0))));

    for (const char* key : {"Reward/Frame/Keys/Ok", "UpgradeAllKey", "Popup/Frame/Buttons/Ok"}) {
        game.Tap(key);
        game.Wait(1);
    }
    EXPECT_EQ(StandardUIController::Instance()->CurrentPage(), StandardMenuPage::Shop);
}
