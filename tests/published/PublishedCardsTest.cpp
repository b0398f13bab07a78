/*
 * Checks how cards are read, offered, upgraded and shown when their catalog or the experiments
 * change. Most tests publish a changed catalog or set an override first, then open the collection
 * and read its tiles or the topmost window. The order matters: the tests reload the inventory
 * after a catalog change and before they look up cards, and they reopen the menu after an
 * override. Old saved records are tested apart, without a running game.
 */
#include "engine/core/Json.h"
#include "engine/ui/layout/GridLayout.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/inventory/PlayerInfoDynamic.h"
#include "game/cards/pools/CardPool.h"
#include "game/cards/screens/InventoryDisplay.h"
#include "game/cards/screens/PlayerPrefab.h"
#include "game/cards/screens/StatsWindow.h"
#include "game/cards/screens/UpgradeAll.h"
#include "game/core/settings/Experiments.h"
#include "game/core/testers/SROptions.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/shell/StandardUIController.h"
#include "tests/published/PublishedMenu.h"

namespace {

class PublishedCards : public PublishedMenu {
protected:
    // Looks the card up again at each call, so tests needn't hold a reference across
    // ReloadInventory.
    static const PlayerInfoStatic& Card(int id) { return *Inventory::Instance()->GetPlayerInfoStatic(id); }
    static engine::SceneObject& Tile(int id) { return InventoryDisplay::Instance()->GetPlayerPrefab(id)->Owner(); }
    void OpenCollection() {
        ReopenMenu();
        StandardUIController::Instance()->ChangePage(StandardMenuPage::Inventory);
        game.Wait(2);
    }
    // Returns the first locked, discoverable card of arena 3 whose id is above the given one.
    // Passing an earlier result therefore gives a different card, and running out of cards throws
    // instead of returning a made-up id.
    static int CardOfALaterArena(int after = 0) {
        for (const PlayerInfoStatic* card : Inventory::Instance()->playerInfoStatic)
            if (card->id > after && card->IsLocked() && card->Arena() == 3 && !card->NonDiscoverable()) return card->id;
        throw std::runtime_error("There is no such card");
    }
};

} // namespace

TEST(StoredCard, OlderFormatsBecomeFourDecks) {
    using Slots = std::array<int, 4>;
    // A selected card keeps its single slot in all four decks, and an unselected one gets -1 in
    // each. A shorter list is filled up with its last value, so [0, 3] becomes 0, 3, 3, 3. When
    // both forms are stored, the list wins over the single slot.
    const std::pair<const char*, Slots> cases[] = {
        {R"({"isSelected": true, "rosterSlot": 2})", {2, 2, 2, 2}},
        {R"({"isSelected": false, "rosterSlot": 2})", {-1, -1, -1, -1}},
        {R"({"rosterSlots": [0, 3]})", {0, 3, 3, 3}},
        {R"({"isSelected": true, "rosterSlot": 2, "rosterSlots": [-1, 1, -1, -1]})", {-1, 1, -1, -1}}};
    for (const auto& [stored, slots] : cases) {
        const auto record = engine::FromJson<PlayerInfoDynamic>(stored);
        EXPECT_EQ(record.rosterSlots, slots) << stored;
        // The old flag is written as false in every case, even where it was read as true.
        EXPECT_NE(engine::ToJson(record).find(R"("isSelected":false)"), std::string::npos);
    }
}

TEST_F(PublishedCards, NewCardsComeFromPlayersArena) {
    const CardPool pool{.ignoreArena = true};
    const auto isLater = [](const CardPool::Weighted& each) { return each.card->Arena() > 0; };
    EXPECT_TRUE(std::ranges::any_of(pool.Candidates("Rare", false), isLater));
    // Without this check the next one would prove nothing, because none_of is true for an empty
    // range.
    EXPECT_FALSE(pool.Candidates("Rare", true).empty());
    EXPECT_TRUE(std::ranges::none_of(pool.Candidates("Rare", true), isLater));
}

TEST_F(PublishedCards, RarityWithoutRowUsesItsOwnSteps) {
    // Card 0 gets a rarity together with its own steps, while card 1 gets only an unfamiliar
    // rarity name.
    Change("players", [](nlohmann::json& catalog) {
        catalog["playerStatic"][0].update({{"rarity", "Mythic"},
                                           {"upgradeCardCosts", {3, 0}}, // one upgrade, then the top level
                                           {"upgradeCurrencyCosts", {7, 0}},
                                           {"experienceGained", {1, 0}}});
        catalog["playerStatic"][1]["rarity"] = "Plain";
    });
    Inventory::Instance()->ReloadInventory();
    const int coins = UserData::Instance()->FreemiumCurrency();
    // Exactly the cost of the single upgrade: 3 cards here and 7 coins below, after which the card
    // is at its top level.
    Card(0).SetCardCount(3);
    ASSERT_TRUE(Inventory::Instance()->UpgradePlayer(Card(0)));
    EXPECT_EQ(UserData::Instance()->FreemiumCurrency(), coins - 7);
    EXPECT_TRUE(Card(0).IsMaxLevel());
    // Card 0 has far fewer steps of its own, yet its last one must show the same number as the top
    // level of card 5.
    EXPECT_EQ(Card(0).DisplayLevel(), Card(5).DisplayLevelAt(Card(5).TopLevel()))
        << "every top level must look the same";
    StatsWindow::Open(Card(1));
    EXPECT_EQ(Read(Part("Status")), "Starter");
    EXPECT_FALSE(Part("Upgrade").IsActive());
}

TEST_F(PublishedCards, LockedCardSaysWhereItComesFrom) {
    const int later = CardOfALaterArena(), ofPass = CardOfALaterArena(later);
    // The id is used as a position in the catalog, so this relies on cards being listed in the
    // order of their ids.
    Change("players", [&](nlohmann::json& catalog) { catalog["playerStatic"][ofPass]["nonDiscoverable"] = true; });
    Inventory::Instance()->ReloadInventory();
    OpenCollection();
    EXPECT_TRUE(Tile(ofPass).FindDeep("PassLock")->IsActiveSelf());
    EXPECT_FALSE(Tile(later).FindDeep("PassLock")->IsActiveSelf());
    EXPECT_FALSE(Tile(0).FindDeep("Rank")->IsActiveSelf());
    InventoryDisplay::Instance()->ScrollToSpecificPlayer(ofPass);
    Picture("locked");
    StatsWindow::Open(Card(later));
    EXPECT_TRUE(Part("Rank").IsActive());
    // Arenas count from 0 in code but from 1 on screen, so arena 3 reads as 4.
    EXPECT_EQ(Read(Part("Rank")), "4");
}

TEST_F(PublishedCards, TilesFollowExperiments) {
    std::set<std::string> looks;
    std::set<float> spacings;
    for (const int style : {0, 1, 2, 3}) {
        Experiments::SetOverride("playerStyle", style);
        OpenCollection();
        Picture(fmt::format("style{}", style));
        const auto picture = [](const char* part) {
            return Tile(0).FindDeep(part)->GetComponent<engine::Image>()->GetPicture().ToText();
        };
        // Frame and picture are joined, so two styles may share one of them but not both. The sets
        // drop duplicates, and a size of four later proves that the styles differ.
        looks.insert(picture("Frame") + picture("Picture"));
        spacings.insert(Tile(0).Parent()->GetComponent<engine::GridLayout>()->spacing.y);
        EXPECT_EQ(Read(*Tile(0).FindDeep("Level")), style < 2 ? "1" : "Lvl 1");
        EXPECT_EQ(Tile(0).FindDeep("Name")->IsActiveSelf(), style == 0);
    }
    EXPECT_EQ(looks.size(), 4u);
    EXPECT_EQ(spacings.size(), 4u);
    // Style 0 is the one that shows names, so only there can the second experiment be seen to hide
    // them.
    Experiments::SetOverride("playerStyle", 0);
    Experiments::SetOverride("hideNameText", 1);
    OpenCollection();
    EXPECT_FALSE(Tile(0).FindDeep("Name")->IsActiveSelf());
}

TEST_F(PublishedCards, TestersSeeRaritySectionsAndBars) {
    OpenCollection();
    SROptions::Set("CollectionSections", "ByRarity");
    // The tile's parent is its grid, and two levels above that is the object whose children are
    // the rarity sections, rarest first.
    const engine::SceneObject& sections = *Tile(0).Parent()->Parent()->Parent();
    EXPECT_EQ(Read(*sections.Child(0)->Find("Arena/Name")), "Legendary");
    EXPECT_EQ(Read(*sections.Child(3)->Find("Arena/Name")), "Common");

    SROptions::Set("ShowLockedUpgradeAll", true);
    const UpgradeAll& upgradeAll = *engine::SceneManager::FindAll<UpgradeAll>().at(0);
    game.PlayFrames(2);
    game.Tap(NbPlayTests::PositionOf(upgradeAll.Owner()));
    game.Wait(0.5);
    EXPECT_NE(NbPlayTests::FindText("Unlocks at 110%"), nullptr);
    Picture("rarity");
    game.Tap(glm::vec2(540, 100));

    SROptions::Press("OpenCardWithBars");
    game.Wait(0.1);
    const auto share = [](const char* bar) {
        return engine::RectTransform::Of(*Part("overall").FindDeep(bar)).AnchorMax().x;
    };
    // Must be read shortly after opening, while the bar is still growing, or the later comparison
    // has no smaller value to beat.
    const float early = share("Last");
    game.Wait(2.5);
    Picture("bars");
    EXPECT_GT(share("Last"), early) << "the bars must grow";
    EXPECT_GT(share("Current"), 0);
    EXPECT_GT(share("Next"), share("Current"));
    EXPECT_GT(share("Last"), share("Next"));
    EXPECT_TRUE(Part("overall").IsActive());
}

TEST_F(PublishedCards, UpgradeAllCountsUpgradedTowers) {
    UserData::Instance()->SetFreemiumCurrency(10'000);
    // Gives three cards just enough copies for one upgrade each, which is the number the final
    // message must name.
    for (const int id : {0, 1, 2}) Card(id).SetCardCount(Card(id).GetUpgradeCardCost());
    OpenCollection();
    engine::SceneManager::FindAll<UpgradeAll>().at(0)->UpgradeAllCards();
    game.Wait(1);
    NbPlayTests::ClickButtonWithText(game, "Yes");
    game.Wait(2);
    EXPECT_NE(NbPlayTests::FindText("Upgraded 3 towers"), nullptr);
    Picture("upgraded");
}
