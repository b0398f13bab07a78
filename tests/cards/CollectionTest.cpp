#include "tests/cards/Collection.h"
#include "engine/platform/Files.h"
#include "game/core/bundles/ContentBundle.h"
#include "game/core/bundles/LoadedBundles.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/files/SaveProblems.h"

#include <nlohmann/json.hpp>

using CollectionTest = Collection;
using testing::Test;

namespace {

int KeptFiles() {
    int count = 0;
    for (const auto& file : std::filesystem::directory_iterator(FileTypes::Path(FileType::Inventory).parent_path()))
        count += file.path().filename().string().starts_with("players.save.damaged");
    return count;
}

/// Publishes a live update that contains only this catalog.
void Publish(const std::string& catalog, const std::string& text) {
    AssetManager::UnloadAssetBundle("data");
    LoadedBundles::Add("data", ContentBundle::Open(ContentBundle::Pack("data", {{catalog + ".json", text}})));
}

} // namespace

TEST_F(CollectionTest, NewPlayerOwnsStartersAndFullDecks) {
    for (const PlayerInfoStatic* card : inventory->playerInfoStatic)
        EXPECT_EQ(card->IsLocked(), !card->starter) << card->name;
    EXPECT_GE(inventory->playerInfoStatic.size(), 100u);
    for (const Roster& deck : inventory->rosters)
        for (const PlayerInfoStatic* card : deck.at("Tower")) ASSERT_NE(card, nullptr);
    for (const int card : Deck()) EXPECT_TRUE(Card(card).IsSelected());
    game.PlayFrames(2);
    EXPECT_FALSE(engine::ReadFile(FileTypes::Path(FileType::Inventory)))
        << "nothing is written before the first change";
}

TEST_F(CollectionTest, SurvivesRestart) {
    const PlayerInfoStatic& legendary = LockedCard("Legendary");
    inventory->AddCards(legendary, 4);
    inventory->AddCards(Card(0), 2);
    user->SetFreemiumCurrency(1000);
    ASSERT_TRUE(inventory->UpgradePlayer(Card(0)));
    inventory->PlaceInRoster(legendary, 2);
    const auto deck = Deck();

    Restart();
    EXPECT_EQ(legendary.CardCount(), 3) << "the first copy unlocks the card";
    EXPECT_TRUE(legendary.IsNew());
    EXPECT_EQ(inventory->NewCards(), std::vector{&legendary});
    EXPECT_EQ(Card(0).Level(), 1);
    EXPECT_EQ(Deck(), deck);
    EXPECT_EQ(deck[2], legendary.id);
}

TEST_F(CollectionTest, ChangesAreSavedOnPause) {
    inventory->AddCards(Card(0), 2);
    PendingSaves::Finish();
    EXPECT_EQ(FileLoad::LoadString(FileType::Inventory), inventory->GetInventoryJson());
}

TEST_F(CollectionTest, CardsSwapPlacesWithinDeck) {
    const auto before = Deck();
    const auto otherDecks = inventory->rosters;
    inventory->PlaceInRoster(Card(before[0]), 3);
    EXPECT_EQ(Deck(), (std::vector{before[3], before[1], before[2], before[0], before[4]}));

    const PlayerInfoStatic& added = LockedCard("Epic");
    inventory->AddCards(added, 1);
    inventory->PlaceInRoster(added, 3);
    EXPECT_FALSE(Card(before[0]).IsSelected());
    EXPECT_TRUE(added.IsSelected());
    for (int deck = 1; deck < Rosters::numRosters; ++deck) EXPECT_EQ(inventory->rosters[deck], otherDecks[deck]);
    EXPECT_EQ(inventory->GetNonSelectedPlayer(), &Card(before[0]));
}

TEST_F(CollectionTest, DecksAreRepairedOnLoad) {
    // Two cards in one slot, one beyond the last slot, one that isn't owned, and one that this version doesn't know.
    const int locked = LockedCard("Rare").id;
    inventory->SaveInventoryFromCloud(R"({"playerDynamic":[
        {"id":0,"rosterSlots":[1,-1,-1,-1]},{"id":1,"rosterSlots":[1,-1,-1,-1]},{"id":2,"rosterSlots":[9,-1,-1,-1]},
        {"id":)" + std::to_string(locked) +
                                      R"(,"isLocked":true,"rosterSlots":[0,-1,-1,-1]},
        {"id":777,"cardCount":5}]})");
    const auto deck = Deck();
    EXPECT_EQ(deck[1], 0);
    EXPECT_EQ(std::set(deck.begin(), deck.end()).size(), 5u);
    EXPECT_EQ(std::count(deck.begin(), deck.end(), -1), 0);
    EXPECT_EQ(std::count(deck.begin(), deck.end(), locked), 0);
    EXPECT_FALSE(Card(locked).IsSelected());
    EXPECT_NE(inventory->GetInventoryJson().find("777"), std::string::npos) << "a newer version's cards stay";
}

TEST_F(CollectionTest, UnreadableFileIsSetAsideOnce) {
    FileSave::Save(FileType::Inventory, R"({"playerDynamic":"none of your business"})");
    PendingSaves::Finish();
    inventory->ReloadInventory();
    EXPECT_TRUE(SaveProblems::Has(SaveProblem::Kind::Lost));
    EXPECT_EQ(KeptFiles(), 1);
    EXPECT_EQ(Deck().size(), 5u);
    inventory->AddCards(Card(0), 1);
    Restart();
    EXPECT_EQ(Card(0).CardCount(), 1);
    EXPECT_EQ(KeptFiles(), 1);
}

TEST_F(CollectionTest, WrongValueLosesNothing) {
    const PlayerInfoStatic& epic = LockedCard("Epic");
    inventory->AddCards(epic, 7, 2);
    inventory->AddCards(epic, 1);
    inventory->PlaceInRoster(epic, 3);
    Restart();
    const std::string card = "/playerDynamic/" + std::to_string(epic.id);
    for (const std::string& place : {card + "/level", card + "/cardCount", card + "/isLocked", card + "/id",
                                     card + "/rosterSlots/0", card, std::string("/playerDynamic")}) {
        // The file's previous copy is one card behind, but the snapshot in the player's record isn't.
        inventory->AddCards(epic, 1);
        const std::string sound = inventory->GetInventoryJson();
        auto tree = nlohmann::ordered_json::parse(sound);
        tree[nlohmann::ordered_json::json_pointer(place)] = "many";
        PendingSaves::OnCollect();
        FileSave::Save(FileType::Inventory, tree.dump());
        PendingSaves::Finish();

        inventory->ReloadInventory();
        EXPECT_EQ(inventory->GetInventoryJson(), sound) << place;
        PendingSaves::Finish();
    }
    EXPECT_TRUE(SaveProblems::Has(SaveProblem::Kind::Restored));
    EXPECT_FALSE(SaveProblems::Has(SaveProblem::Kind::Lost));
}

TEST_F(CollectionTest, BrokenCatalogUsesBuiltInCopy) {
    const auto changed = [](const char* catalog, const char* place, nlohmann::json value) {
        auto tree = nlohmann::json::parse(*AssetManager::BuiltInCopy(catalog));
        tree[nlohmann::json::json_pointer(place)] = std::move(value);
        return std::pair(catalog, tree.dump());
    };
    const std::pair<const char*, std::string> cases[] = {
        {"players", "{\"playerStatic\": [{"},
        {"players", "{}"},
        changed("players", "/playerStatic/7/id", 8),
        changed("players", "/playerStatic/0/type", "Goalie"),
        changed("players", "/playerStatic/0/upgradeCardCosts", {2, 4}),
        changed("players", "/playerStatic/0/starter", false),
        {"inventory", "[]"},
        changed("inventory", "/inventory/0/rosterCount", std::numeric_limits<int>::max()),
        changed("inventory", "/inventory/0/rosterCount", -1),
        changed("inventory", "/inventory/0/rosterCount", 4),
        changed("inventory", "/inventory/0/rosterCount", 6),
        {"inventoryUpgrade", "{\"upgrade\": []}"},
        changed("inventoryUpgrade", "/upgrade/0/currency", {5}),
        changed("inventoryUpgrade", "/upgrade/0/currency/0", -5),
    };
    const std::string cards = inventory->GetInventoryJson();
    const int price = Card(0).GetUpgradeCurrencyCost();
    for (const auto& [catalog, text] : cases) {
        Publish(catalog, text);
        inventory->ReloadInventory();
        EXPECT_EQ(inventory->GetInventoryJson(), cards) << text.substr(0, 100);
        EXPECT_EQ(Deck().size(), 5u);
        EXPECT_EQ(Card(0).GetUpgradeCurrencyCost(), price);
    }
}

TEST_F(CollectionTest, CardOfNewerVersionKeepsItsPlace) {
    auto catalog = nlohmann::json::parse(*AssetManager::BuiltInCopy("players"));
    const auto id = static_cast<int>(catalog["playerStatic"].size());
    catalog["playerStatic"].push_back(catalog["playerStatic"][LockedCard("Rare").id]);
    catalog["playerStatic"][id]["id"] = id;
    Publish("players", catalog.dump());
    inventory->AddCards(Card(0), 1);
    Restart();

    const auto slotsOf = [](const std::string& json, int card) {
        return nlohmann::json::parse(json)["playerDynamic"][card]["rosterSlots"];
    };
    auto cards = nlohmann::json::parse(inventory->GetInventoryJson());
    const int replaced = Deck()[2];
    cards["playerDynamic"][replaced]["rosterSlots"][0] = -1;
    cards["playerDynamic"].push_back(cards["playerDynamic"][0]);
    cards["playerDynamic"][id].update({{"id", id}, {"rosterSlots", {2, -1, -1, -1}}});
    inventory->SaveInventoryFromCloud(cards.dump()); // as after playing on another machine
    const auto deck = Deck();
    EXPECT_EQ(std::ranges::count(deck, -1) + std::ranges::count(deck, id), 0) << "a deck needs five cards with towers";
    inventory->AddCards(Card(0), 1);
    Restart();
    EXPECT_EQ(slotsOf(inventory->GetInventoryJson(), id)[0], 2);
    EXPECT_EQ(slotsOf(inventory->GetInventoryJson(), deck[2])[0], -1) << "the replacement must not be saved";
}

TEST_F(CollectionTest, ProgressCountsObtainableCards) {
    const auto progress = inventory->GetCollectionProgress();
    EXPECT_EQ(progress.collectible, std::ssize(inventory->playerInfoStatic));
    EXPECT_EQ(progress.owned, std::ssize(inventory->GetValidPlayersForEvent(true, {})));
    const auto arena = inventory->GetPlayersUnlockedAtArena(1);
    ASSERT_FALSE(arena.empty());
    for (const PlayerInfoStatic* card : arena) EXPECT_EQ(card->Arena(), 1);
}

TEST_F(CollectionTest, OlderFileIsAccepted) {
    inventory->AddCards(Card(0), 8);
    Restart();
    const auto path = FileTypes::Path(FileType::Inventory);
    const std::string older = engine::ReadFile(path).bytes;
    user->SetFreemiumCurrency(1000);
    ASSERT_TRUE(inventory->UpgradePlayer(Card(0)));
    Restart();
    ASSERT_EQ(Card(0).Level(), 1);

    engine::WriteFile(path, older); // as if a damaged file had been replaced by its previous copy
    inventory->ReloadInventory();
    EXPECT_EQ(Card(0).Level(), 0);
    inventory->AddCards(Card(1), 4);
    Restart();
    EXPECT_EQ(Card(1).CardCount(), 4) << "changes are no longer saved";
}

TEST_F(CollectionTest, LostLevelIsNotSaved) {
    inventory->AddCards(Card(0), 8);
    user->SetFreemiumCurrency(1000);
    inventory->UpgradePlayer(Card(0));
    game.PlayFrames();
    inventory->GetPlayerInfoDynamic(0)->level = 0; // simulates a bug, which mustn't cost the player the level
    inventory->AddCards(Card(0), 1);
    game.ExpectError("Level decreased: 0 to 0 from 1");
    EXPECT_FALSE(PendingSaves::Finish());
    Restart();
    EXPECT_EQ(Card(0).Level(), 1);
}

TEST_F(CollectionTest, FirstCardKeepsCopiesIfRecordIsLost) {
    inventory->AddCards(Card(0), 4);
    game.PlayFrames();
    FileSave::Save(FileType::Inventory, R"({"playerDynamic": [{"id": 0, "isLocked": true}]})");
    inventory->ReloadInventory();
    EXPECT_FALSE(Card(0).IsLocked());
    EXPECT_EQ(Card(0).CardCount(), 4);
}
