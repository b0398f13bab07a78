#include "engine/platform/Files.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/files/SaveProblems.h"
#include "tests/cards/Collection.h"

using CollectionTest = Collection;
using testing::Test;

TEST_F(CollectionTest, ANewPlayerOwnsTheStartersAndHasFullDecks) {
    for (const PlayerInfoStatic* card : inventory->playerInfoStatic)
        EXPECT_EQ(card->IsLocked(), !card->starter) << card->name;
    EXPECT_EQ(inventory->playerInfoStatic.size(), 100u);
    for (const Roster& deck : inventory->rosters)
        for (const PlayerInfoStatic* card : deck.at("Tower")) ASSERT_NE(card, nullptr);
    game.Frames(2);
    EXPECT_FALSE(engine::ReadFile(FileTypes::Path(FileType::Inventory)))
        << "nothing is written before the first change";
}

TEST_F(CollectionTest, EverythingIsThereAfterARestart) {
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

TEST_F(CollectionTest, ChangesAreSafeWhenTheGameIsPausedInTheSameFrame) {
    inventory->AddCards(Card(0), 2);
    PendingSaves::Finish();
    EXPECT_EQ(FileLoad::LoadString(FileType::Inventory), inventory->GetInventoryJson());
}

TEST_F(CollectionTest, ACardChangesPlacesWithinTheDeckAndOnlyThere) {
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

TEST_F(CollectionTest, DecksAreRepairedWhenTheyAreRead) {
    // Two cards on one place, one beyond the row, one that isn't owned, one unknown to this version.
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

TEST_F(CollectionTest, CardsThatNobodyUnderstandsAreSetAsideOnce) {
    FileSave::Save(FileType::Inventory, R"({"playerDynamic":"none of your business"})");
    FileSave::FlushSaveQueue();
    FileSave::Finish();
    inventory->ReloadInventory();
    EXPECT_TRUE(SaveProblems::Has(SaveProblem::Kind::Lost));
    EXPECT_FALSE(engine::ReadFile(FileTypes::Path(FileType::Inventory)));
    EXPECT_EQ(Deck().size(), 5u);
    inventory->AddCards(Card(0), 1);
    Restart();
    EXPECT_EQ(Card(0).CardCount(), 1);
}

TEST_F(CollectionTest, TheCollectionCountsWhatPlayersCanFind) {
    const auto progress = inventory->GetCollectionProgress();
    EXPECT_EQ(progress.collectible, 100);
    EXPECT_EQ(progress.owned, std::ssize(inventory->GetValidPlayersForEvent(true, {})));
    const auto arena = inventory->GetPlayersUnlockedAtArena(1);
    ASSERT_FALSE(arena.empty());
    for (const PlayerInfoStatic* card : arena) EXPECT_EQ(card->Arena(), 1);
}

TEST_F(CollectionTest, AnOlderFileIsTheCollectionFromThenOn) {
    inventory->AddCards(Card(0), 8);
    Restart();
    const auto path = FileTypes::Path(FileType::Inventory);
    const std::string older = engine::ReadFile(path).bytes;
    user->SetFreemiumCurrency(1000);
    ASSERT_TRUE(inventory->UpgradePlayer(Card(0)));
    Restart();
    ASSERT_EQ(Card(0).Level(), 1);

    engine::WriteFile(path, older); // its copy had to take its place
    inventory->ReloadInventory();
    EXPECT_EQ(Card(0).Level(), 0);
    inventory->AddCards(Card(1), 4);
    Restart();
    EXPECT_EQ(Card(1).CardCount(), 4) << "no change is stored any more";
}

TEST_F(CollectionTest, ACollectionThatWentBackwardsIsNotStored) {
    inventory->AddCards(Card(0), 8);
    user->SetFreemiumCurrency(1000);
    inventory->UpgradePlayer(Card(0));
    game.Frames();
    inventory->GetPlayerInfoDynamic(0)->level = 0; // whatever did that, the player must not lose the level for good
    inventory->AddCards(Card(0), 1);
    game.ExpectError("Level decreased: 0 to 0 from 1");
    Restart();
    EXPECT_EQ(Card(0).Level(), 1);
}
