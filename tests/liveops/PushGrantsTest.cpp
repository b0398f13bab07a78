#include "game/liveops/grants/PushGrants.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/core/settings/Deployment.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/IdentityFields.h"
#include "game/ui/framework/NbModal.h"
#include "tests/persistence/SavedGame.h"
#include "tests/support/NbPlayTests.h"

#include <gtest/gtest.h>

TEST(PushGrants, ComeOnlyFromBackendAndAddUp) {
    GameDriver game;
    const std::string backend = Deployment::Text("push/backendChannel");
    PushGrants::Take({.from = "a stranger", .data = {{"coins", "5000"}, {"noads", "true"}}});
    EXPECT_EQ(NbPrefs::GetInt(PushGrants::coinsKey), 0);
    EXPECT_TRUE(NbGameManager::showAds);

    PushGrants::Take({.from = backend, .data = {{"coins", "50"}, {"gems", "many"}, {"cardID", "0"}}});
    PushGrants::Take({.from = backend, .data = {{"coins", "25"}, {"gems", "-3"}, {"noads", "TRUE"}}});
    EXPECT_EQ(NbPrefs::GetInt(PushGrants::coinsKey), 75);
    EXPECT_EQ(NbPrefs::GetInt(PushGrants::gemsKey), 0);
    EXPECT_EQ(NbPrefs::GetInt(PushGrants::cardKey, -1), -1);
    EXPECT_TRUE(NbGameManager::showAds);

    PushGrants::Take({.from = backend, .data = {{"coins", "99999999999"}}});
    PushGrants::Take({.from = backend, .data = {{"coins", "99999999999"}}});
    EXPECT_EQ(NbPrefs::GetInt(PushGrants::coinsKey), std::numeric_limits<std::int32_t>::max());
}

TEST(PushGrants, AreHandedOverInMenu) {
    GameDriver game;
    const std::string backend = Deployment::Text("push/backendChannel");
    PushGrants::Take({.from = backend, .data = {{"coins", "50"}, {"cardID", "3"}, {"cardIDPayout", "4"}}});
    game.StartGame();
    PlayerPrefsHandler::TutorialOneComplete.Set(0);
    StartupCheck::showsWindows = true;
    game.LoadScene("StandardMenu");
    game.Wait(1);
    EXPECT_FALSE(NbModal::ModalOpen()); // not before the first two lessons are over
    PlayerPrefsHandler::TutorialOneComplete.Set(1);
    PlayerPrefsHandler::TutorialTwoComplete.Set(1);
    UserData::Instance()->userDataInfo.identity.firebaseUniqueId = "Mara";
    game.LoadScene("StandardMenu");
    game.Wait(1);
    const UserData& player = *UserData::Instance();
    const int coins = player.FreemiumCurrency(), gems = player.PremiumCurrency();
    const PlayerInfoStatic& card = *Inventory::Instance()->GetPlayerInfoStatic(3);
    const int copies = card.CardCount() + (card.IsLocked() ? -1 : 0); // the first copy unlocks the card
    PushGrants::Take({.from = backend, .data = {{"gems", "7"}}});     // while the popup is open
    game.Wait(1);
    NbPlayTests::ClickButtonWithText(game, "Collect");
    game.Wait(1);
    EXPECT_EQ(player.FreemiumCurrency(), coins + 50);
    EXPECT_EQ(player.PremiumCurrency(), gems + 7);
    EXPECT_EQ(card.CardCount(), copies + 4);
    PushGrants::VerifyAndGiveGrant(); // nothing is left
    game.Wait(1);
    EXPECT_FALSE(NbModal::ModalOpen());
}

TEST(PushGrants, DifferentCardsAllArrive) {
    GameDriver game;
    game.StartGame();
    UserData::Instance()->userDataInfo.identity.firebaseUniqueId = "Mara";
    const auto copies = [](int card) { return Inventory::Instance()->GetPlayerCopies(card); };
    const int ofThree = copies(3), ofFive = copies(5);
    for (const auto& [card, count] : {std::pair("3", "10"), {"5", "20"}, {"5", "20"}, {"3", "1"}})
        PushGrants::Take(
            {.from = Deployment::Text("push/backendChannel"), .data = {{"cardID", card}, {"cardIDPayout", count}}});
    game.Wait(1);
    for (int i = 0; i < 2; ++i) {
        NbPlayTests::ClickButtonWithText(game, "Collect");
        game.Wait(1);
    }
    EXPECT_EQ(copies(3), ofThree + 11);
    EXPECT_EQ(copies(5), ofFive + 40);
    EXPECT_FALSE(NbModal::ModalOpen());
}

TEST(PushGrants, EarlyOnesAreAddedToWaitingOnes) {
    const auto send = [](const char* coins, const char* card) {
        PushGrants::Take({.from = Deployment::Text("push/backendChannel"),
                          .data = {{"coins", coins}, {"cardID", card}, {"cardIDPayout", "4"}}});
    };
    SavedGame game;
    game.Play([&](GameDriver&) { send("20", "1"); });
    game.PlayFromFirstFrame([&](GameDriver&) { send("50", "2"); }); // the game closes before it has loaded anything
    game.PlayFromFirstFrame([](GameDriver& played) {
        played.StartGame();
        const int coins = UserData::Instance()->FreemiumCurrency();
        for (const int card : {1, 2}) {
            PushGrants::Collect();
            EXPECT_EQ(Inventory::Instance()->GetPlayerCopies(card), 4);
        }
        EXPECT_EQ(UserData::Instance()->FreemiumCurrency(), coins + 70);
    });
    game.PlayFromFirstFrame([](GameDriver& played) {
        played.StartGame();
        EXPECT_TRUE(PushGrants::Waiting().empty());
    });
}
