/*
 * Checks the testers' options that change a player's account: cards, trophies, days, VIP,
 * ready-made profiles and the wipe of saved data. A test that only needs a running game uses
 * `TestersGame`. The others use `SavedGame`, change the account in one run and examine in the next
 * what the files have kept, so the order of the runs matters. Options are reached by name through
 * `SROptions`.
 */
#include "engine/assets/Assets.h"
#include "engine/platform/Prefs.h"
#include "engine/scene/Loop.h"
#include "game/ads/GameAdManager.h"
#include "game/battle/match/history/MatchHistoryFile.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/fields/WalletFields.h"
#include "game/testers/profiles/TestProfiles.h"
#include "services/cloud/DeviceTokens.h"
#include "tests/persistence/SavedGame.h"
#include "tests/testers/TestersGame.h"

#include <csignal>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <thread>

namespace {

// The result is dereferenced at once, so the id must be one that the inventory knows.
const PlayerInfoStatic& CardOf(int id) { return *Inventory::Instance()->GetPlayerInfoStatic(id); }

TEST(AccountOptions, ChangedCardsAreSaved) {
    TestersGame game;
    SROptions::Press("BuildFromFile");
    EXPECT_EQ(std::pair(CardOf(0).CardCount(), CardOf(0).Level()), std::pair(33, 4));
    EXPECT_FALSE(CardOf(17).IsLocked());
    EXPECT_FALSE(CardOf(17).IsNew());
    EXPECT_EQ(CardOf(17).CardCount(), 0);
    EXPECT_TRUE(CardOf(23).IsLocked());

    // Going from 8 down to 1 shows that the option also lowers levels.
    SROptions::Set("CardLevels", 8);
    SROptions::Set("CardLevels", 1);
    // The option's value 1 is what a legendary card gets. The more common rarities end higher, up
    // to 7 for a common card.
    const std::map<std::string, int> levels{{"Common", 7}, {"Rare", 5}, {"Epic", 3}, {"Legendary", 1}};
    for (const PlayerInfoStatic* card : Inventory::Instance()->playerInfoStatic) {
        EXPECT_FALSE(card->IsLocked());
        EXPECT_EQ(card->Level(), levels.at(card->rarity)) << card->name;
    }
    // Completes the saves of the changed levels first, so that the reset below is saved as a
    // change of its own.
    EXPECT_TRUE(PendingSaves::Finish());

    SROptions::Press("ResetAllCardLevels");
    EXPECT_TRUE(PendingSaves::Finish()) << "the audit must accept the reset";
    Inventory::Instance()->ReloadInventory();
    EXPECT_EQ(CardOf(0).Level(), 0);
}

TEST(AccountOptions, TrophiesMoveArenaAndDaysPersist) {
    SavedGame saved;
    saved.PlayFromFirstFrame([](GameDriver& game) {
        game.StartGame();
        // The arena must follow the trophies down as well as up. The pair with 350 comes last, so
        // 350 is what the next run must find.
        for (const auto& [trophies, arena] : {std::pair(2400, 7), {350, 2}}) {
            SROptions::Set("Trophies", trophies);
            EXPECT_EQ(std::pair(Player().TotalTrophies(), Player().Arena()), std::pair(trophies, arena));
        }
        SROptions::Set("AdvanceDays", 3);
    });
    saved.PlayFromFirstFrame([](GameDriver& game) {
        game.StartGame();
        EXPECT_EQ(Player().TotalTrophies(), 350);
        // Matches each minute from 08:00 to 08:09, so the time that the start takes doesn't break
        // the comparison.
        EXPECT_TRUE(SROptions::Get<std::string>("CurrentDate").starts_with("12/02/2025 08:0"));
    });
}

TEST(AccountOptions, VipHasNoBanner) {
    TestersGame game;
    // The callback is a plain function pointer, made by the `+`, and can't capture a local
    // variable. Therefore the counter is static.
    static int destroyed = 0;
    GameAdManager::Instance()->OnBannerDestroyedCallback.Subscribe(+[] { ++destroyed; });
    SROptions::Set("IsVip", false);
    EXPECT_EQ(destroyed, 0);
    SROptions::Set("IsVip", true);
    EXPECT_EQ(destroyed, 1);
    EXPECT_FALSE(SROptions::Get<bool>("ShowAds"));
}

TEST(TestProfiles, LoadWithTrophiesAndFullDeck) {
    TestersGame game({.frameSeconds = 0.1});
    SROptions::Set("AdvanceDays", 400);
    int accounts = 0;
    for (const std::filesystem::path path : engine::Assets::List("resources/UserProfiles/")) {
        // The two folders above "gde.save" are the two arguments of `OverwriteLocalFiles`: the
        // profile's name and its number.
        if (path.filename() != "gde.save") continue;
        SCOPED_TRACE(path);
        const std::string folder = path.parent_path().parent_path().filename();
        TestProfiles::OverwriteLocalFiles(folder, std::stoi(path.parent_path().filename()));
        // `std::stoi` reads the digits at the start of the folder's name and ignores what follows.
        // For 4500, the check accepts 4500 to 4560 trophies.
        EXPECT_NEAR(Player().TotalTrophies(), std::stoi(folder) + 30, 30);
        EXPECT_EQ(Player().IsBattlePassUnlocked(), folder.ends_with("payer"));
        EXPECT_FALSE(Player().IsNewSeason());
        EXPECT_EQ(PlayerPrefsHandler::TutorialTwoComplete.Get(), 1);
        EXPECT_EQ(std::ranges::count(Inventory::Instance()->SelectedCards(), nullptr), 0);
        ++accounts;
    }
    game.Wait(2);
    // This is 49. The count also makes the test fail if the list is empty and the loop has checked
    // nothing.
    EXPECT_EQ(accounts, 18 * 3 - 5);
}

TEST(TestProfiles, ReplacedPlayerNeverReturns) {
    SavedGame saved;
    saved.PlayFromFirstFrame([](GameDriver& game) {
        game.StartGame();
        MatchHistoryFile::AppendMatchHistory({});
        SROptions::Set("CoopWaves", 40);
        SROptions::Set("CardLevels", 14); // not stored yet
        SROptions::Press("Payer4500");
        // Gives a late save of the old player the time to reach the files, where the next run
        // would find it.
        game.Wait(1);
    });
    saved.PlayFromFirstFrame([](GameDriver& game) {
        game.StartGame();
        EXPECT_EQ(Player().Nickname(), "Ada4500P");
        EXPECT_EQ(SROptions::Get<int>("CoopWaves"), 0);
        EXPECT_TRUE(MatchHistoryFile::ReadNewest(5).empty());
        EXPECT_GT(CardOf(0).CardCount() + CardOf(1).CardCount(), 0);
    });
}

TEST(TestProfiles, KillLeavesOneWholeAccount) {
    const auto startWithWholeAccount = [](GameDriver& game) {
        game.StartGame();
        // Holds for both accounts that the loop below writes: the larger one is above both limits,
        // the smaller one above neither. A mixture, such as 4500 trophies with the cards of the
        // small account, makes the two sides differ.
        EXPECT_EQ(Player().TotalTrophies() > 4000, CardOf(0).Level() > 8);
    };
    // The environment can ask for more kills than the usual 4.
    const char* wanted = std::getenv("KORVANE_KILLS");
    SavedGame saved;
    for (int kill = 0; kill < (wanted != nullptr ? std::atoi(wanted) : 4); ++kill) {
        // The pipe carries no data. Its end tells the parent that the child has started its game
        // and is about to overwrite files.
        int begun[2];
        ASSERT_EQ(pipe(begun), 0);
        const pid_t process = saved.Start([&](GameDriver& game) {
            startWithWholeAccount(game);
            close(begun[1]);
            // Runs until the parent kills the process. After a failed check it exits by itself
            // instead, which the parent notices because no signal ended it.
            for (int turn = 0; !testing::Test::HasFailure(); ++turn)
                TestProfiles::OverwriteLocalFiles(turn % 2 ? "500" : "4500", 0);
            _exit(1);
        });
        // `read` returns 0 only when every copy of the writing end is closed, so without this line
        // the parent would wait forever.
        close(begun[1]);
        char none = 0;
        EXPECT_EQ(read(begun[0], &none, 1), 0);
        close(begun[0]);
        // Each kill hits another moment of the writing: after 20 ms, 27 ms, 34 ms and so on up to
        // 223 ms, then from 20 ms again.
        std::this_thread::sleep_for(std::chrono::milliseconds(20 + 7 * (kill % 30)));
        ::kill(process, SIGKILL);
        int status = 0;
        waitpid(process, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status));
    }
    // Each child checks what the kill before it has left. This run does so for the last kill.
    saved.PlayFromFirstFrame(startWithWholeAccount);
}

TEST(DataWipe, MakesNextStartLikeTheFirst) {
    using namespace services;
    SavedGame saved;
    saved.PlayFromFirstFrame([](GameDriver& game) {
        game.StartGame();
        DeviceTokens::Set(DeviceTokens::Kind::Login, "token");
        for (const int gems : {500, 600}) { // so that the files have previous copies
            SROptions::Set("Gems", gems);
            SROptions::Set("AdvanceDays", gems / 100);
            PendingSaves::Finish();
        }
        // Nothing finishes the saves of these last changes, so the wipe must also keep waiting
        // saves from bringing the old player back.
        SROptions::Set("Gems", 700);
        SROptions::Press("UnlockAllCards");
        SROptions::Press("WipeSavedData");
        EXPECT_TRUE(engine::Loop::IsQuitting());
    });
    saved.PlayFromFirstFrame([](GameDriver& game) {
        game.StartGame();
        EXPECT_TRUE(NbGameManager::IsFirstSession);
        EXPECT_EQ(NbGameManager::advancingDays, 0);
        EXPECT_EQ(Player().PremiumCurrency(), UserDataInfo::ForNewPlayer().wallet.premiumCurrency);
        EXPECT_TRUE(CardOf(23).IsLocked());
        EXPECT_EQ(DeviceTokens::Get(DeviceTokens::Kind::Login), "");
    });
}

} // namespace
