#include "engine/core/Json.h"
#include "game/accounts/auth/HybridSaveBackend.h"
#include "game/core/NbGameManager.h"
#include "game/core/testers/SROptions.h"
#include "game/economy/Rewards.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/files/FileCipher.h"
#include "game/persistence/legacy/Legacy.h"
#include "game/persistence/prefs/AccountPrefs.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/fields/PurchaseFields.h"
#include "game/shop/purchases/PaidOrders.h"
#include "game/shop/purchases/Purchaser.h"
#include "services/storage/FileStorage.h"
#include "services/store/OrderBook.h"
#include "tests/accounts/AccountGame.h"
#include "tests/persistence/ForgetfulDisk.h"
#include "tests/persistence/Kills.h"
#include "tests/support/RepeatCount.h"

#include <fstream>
#include <nlohmann/json.hpp>
#include <random>
#include <set>

using services::Database;
using services::FileStorage;

namespace {

void PlayElsewhere(GameDriver& game, int coins) {
    WriteInAccount(game, "Save/freemiumCurrency", std::to_string(coins));
    WriteInAccount(game, "Metadata/Timestamps/Save", fmt::format("\"{}\"", AccountPrefs::SaveUpdated.Get() + 1));
}

services::Answer<services::CloudFile> RecordFile(GameDriver& game) {
    const std::string path = CloudCopy::PathOfFile(FirebaseAuthenticator::UserID(), FileType::Save);
    return AnswerTo<services::CloudFile>(game, [&](auto done) { FileStorage::Instance().Describe(path, done); });
}

} // namespace

/// The first purchases are made while the clock is wrong. `KORVANE_CLOCKS` sets their number.
TEST_F(AccountSync, LocalPurchasesSurviveCloudProgress) {
    On(first, [](MenuPlayer& anna) {
        Player().SetPremiumCurrency(5);
        anna.SignIn("Create");
    });
    const int ordersAlone = RepeatCount("KORVANE_CLOCKS", 3);
    const std::int64_t rightTime = second.now;
    std::mt19937 chance(RepeatCount("KORVANE_SEED", 0));
    for (int order = 0; order < ordersAlone; ++order) {
        second.now = rightTime + std::uniform_int_distribution(-1500, 1500)(chance) * engine::Clock::ticksPerDay;
        PlayAlone(second, [&](MenuPlayer& anna) { anna.Buy(order == 1 ? "battle.pass" : "gems.1"); });
    }
    second.now = rightTime;
    On(second, [&](MenuPlayer& anna) {
        anna.Buy("gems.1");
        EXPECT_TRUE(services::OrderBook::Read().empty()) << "a guest's record can't be replaced yet";
        anna.CloseWindows();
        anna.SignIn();
        ASSERT_EQ(anna.Top(), "AccountWarningScreen");
        const int gems = Player().PremiumCurrency();
        anna.Buy("gems.1");
        EXPECT_EQ(Player().PremiumCurrency(), gems + 80);
        EXPECT_TRUE(services::OrderBook::Read().empty()) << "an open order would block the next purchase";

        anna.Storage().KeepCloud();
        anna.game.WaitUntil([] { return Player().PremiumCurrency() == 5; }, 60, "the account's progress");
        for (int left = ordersAlone + 2; left > 0; --left) anna.GrantOrder();
        // One of the orders is the pass, but the first order of gems counts twice.
        EXPECT_EQ(Player().PremiumCurrency(), 5 + 80 * (ordersAlone + 2));
        EXPECT_TRUE(Player().IsBattlePassUnlocked());
        EXPECT_TRUE(services::OrderBook::Read().empty());
    });
}

TEST_F(AccountSync, PurchasesReturnOnlyToTheirBuyer) {
    SavedGame third;
    On(first, [](MenuPlayer& anna) {
        Player().SetPremiumCurrency(5);
        anna.SignIn("Create");
    });
    for (SavedGame* machine : {&third, &second})
        On(*machine, [&](MenuPlayer& anna) {
            anna.SignIn();
            anna.KeepCloudProgress();
            if (machine == &third) return;
            anna.Buy("battle.pass");
            anna.Buy("gems.1");
            anna.Upload();
        });
    for (SavedGame* older : {&first, &third}) {
        PlayAlone(*older, [](MenuPlayer&) { Player().AddFreemiumCurrency(1); });
        On(*older, [](MenuPlayer& anna) {
            anna.Await("DeviceWarningScreen");
            anna.Tap("KeepLocal");
            anna.Settle();
            EXPECT_FALSE(Player().IsBattlePassUnlocked());
        });
        On(second, [](MenuPlayer& anna) {
            anna.Settle();
            anna.GrantOrder();
            anna.GrantOrder();
            EXPECT_TRUE(Player().IsBattlePassUnlocked());
            EXPECT_EQ(Player().PremiumCurrency(), 5 + 80);
            anna.Upload();
        });
    }
    On(second, [](MenuPlayer& ben) {
        ben.Settle();
        engine::Subscriber store;
        Purchaser::onItemPurchased.Subscribe(
            // Keeps the store from learning that the order was granted.
            &store, [](const Order&) { services::Store::Instance().faults.silent = true; });
        ben.Buy("gems.2");
        ben.CloseWindows();
        ben.Authenticator().SignOut();
        ben.SignIn("Create", "ben@korvane.example");
        ASSERT_EQ(ben.Top(), "NewAccountScreen");
        ben.Tap("KeepCloud");
        ben.Settle();
        EXPECT_TRUE(Purchaser::Instance()->WaitingOrders().empty());
        EXPECT_FALSE(Player().IsBattlePassUnlocked());
    });
    On(second, [](MenuPlayer& ben) {
        ben.Settle();
        EXPECT_TRUE(Purchaser::Instance()->WaitingOrders().empty()) << "delivered again";
        EXPECT_TRUE(services::OrderBook::Read().empty());
    });
}

TEST_F(AccountSync, PurchasesWithoutServerFollowBuyer) {
    const std::string bensMail = "ben@korvane.example";
    const auto signInWithoutServer = [&](const std::string& who, const std::function<void(MenuPlayer&)>& play) {
        unsetenv("KORVANE_SERVER");
        On(second, [&](MenuPlayer& player) {
            player.CloseWindows();
            player.Authenticator().SignOut();
            player.SignIn("Create", who);
            play(player);
        });
        setenv("KORVANE_SERVER", server.address.c_str(), 1);
    };
    const auto buy = [](MenuPlayer& player) {
        if (player.Top() == "NewAccountScreen") player.Tap("KeepCloud"); // begins as a new player
        player.Settle();
        player.Buy("gems.1");
    };
    On(first, [](MenuPlayer& anna) {
        Player().SetPremiumCurrency(5);
        anna.SignIn("Create");
    });
    SavedGame bens;
    On(bens, [&](MenuPlayer& ben) { ben.SignIn("Create", bensMail); });
    signInWithoutServer("Anna@Korvane.example", buy);
    signInWithoutServer(bensMail, [](MenuPlayer& ben) {
        ASSERT_EQ(ben.Top(), "NewAccountScreen");
        ben.Authenticator().CancelSignIn(); // leaves without choosing which progress to keep
    });
    On(second, [&](MenuPlayer& ben) {
        ben.SignIn("SignIn", bensMail);
        ben.KeepCloudProgress();
        EXPECT_TRUE(Purchaser::Instance()->WaitingOrders().empty()) << "the orders are Anna's";
        ben.Authenticator().CancelSignIn();
    });
    On(second, [](MenuPlayer& anna) {
        anna.SignIn();
        anna.KeepCloudProgress();
        anna.GrantOrder();
        EXPECT_EQ(Player().PremiumCurrency(), 5 + 2 * 80); // the first purchase counts twice
        anna.Upload();
    });
    signInWithoutServer("dora@korvane.example", [](MenuPlayer& dora) {
        dora.Tap("KeepLocal"); // takes over the progress that Anna has just played with
        dora.Settle();
        const std::string order = Player().userDataInfo.purchases.grantedOrderIds.at(0);
        EXPECT_TRUE(PaidOrders::BelongsToOtherAccount(order)) << "both would get it on a server";
    });
    signInWithoutServer("carl@korvane.example", buy);
    On(second, [](MenuPlayer& anna) {
        anna.Await("AccountWarningScreen");
        anna.KeepCloudProgress();
        EXPECT_TRUE(Purchaser::Instance()->WaitingOrders().empty());
        EXPECT_EQ(Player().PremiumCurrency(), 5 + 2 * 80);
    });
}

TEST_F(AccountSync, DeletedAccountLeavesOrdersOfOthers) {
    On(first, [](MenuPlayer& anna) {
        Player().SetPremiumCurrency(5);
        anna.SignIn("Create");
    });
    PlayAlone(first, [](MenuPlayer& anna) {
        anna.Buy("gems.1");
        anna.Authenticator().CancelSignIn();
    });
    On(first, [](MenuPlayer& ben) {
        ben.SignIn("Create", "ben@korvane.example");
        ASSERT_EQ(ben.Top(), "NewAccountScreen");
        ben.Tap("KeepCloud");
        ben.Settle();
        std::optional<bool> isDeleted;
        ben.Authenticator().DeleteUserAccount([&](bool answer) { isDeleted = answer; });
        ben.AwaitServer([&] { return isDeleted == true; }, "the deletion");
    });
    On(first, [](MenuPlayer& anna) {
        anna.SignIn();
        anna.KeepCloudProgress();
        anna.GrantOrder();
        EXPECT_EQ(Player().PremiumCurrency(), 5 + 2 * 80); // the first purchase counts twice
    });
}

TEST_F(AccountSync, AsksBeforeReplacingProgressOnOtherServer) {
    On(first, [](MenuPlayer& anna) {
        Player().SetFreemiumCurrency(900);
        anna.SignIn("Create");
    });
    unsetenv("KORVANE_SERVER");
    On(first, [](MenuPlayer& anna) {
        anna.CloseWindows();
        anna.SignIn("Create");
    });
    setenv("KORVANE_SERVER", server.address.c_str(), 1);
    On(first, [](MenuPlayer& anna) {
        anna.Settle();
        PlayElsewhere(anna.game, 920);
        anna.Storage().Recheck();
        anna.Settle();
        EXPECT_EQ(Player().FreemiumCurrency(), 920) << "nothing had changed here, so there is nothing to ask";
    });
    unsetenv("KORVANE_SERVER");
    On(first, [](MenuPlayer& anna) {
        anna.Await("DeviceWarningScreen");
        anna.KeepCloudProgress();
        EXPECT_EQ(Player().FreemiumCurrency(), 900);
        PlayElsewhere(anna.game, 310);
        Player().AddPremiumCurrency(1);
        anna.Upload();
        anna.Await("DeviceWarningScreen");
        anna.KeepCloudProgress();
        EXPECT_EQ(Player().FreemiumCurrency(), 310);
    });
    setenv("KORVANE_SERVER", server.address.c_str(), 1);
    On(first, [](MenuPlayer& anna) {
        anna.Await("DeviceWarningScreen");
        engine::Subscriber line;
        anna.Storage().onResult.Subscribe(&line, [&](StorageController::Result result) {
            // The server doesn't learn that this machine has the copy.
            if (result == StorageController::Result::Downloaded) Database::Instance().faults.error = "away";
        });
        anna.Tap("KeepCloud");
        anna.AwaitServer([] { return Player().FreemiumCurrency() == 920; }, "the account's progress");
    });
    unsetenv("KORVANE_SERVER");
    On(first, [](MenuPlayer& ben) {
        ben.Authenticator().CancelSignIn();
        ben.CloseWindows();
        ben.SignIn("Create", "ben@korvane.example");
        ASSERT_EQ(ben.Top(), "NewAccountScreen");
        ben.Tap("KeepCloud"); // begins as a new player
        ben.Settle();
    });
    setenv("KORVANE_SERVER", server.address.c_str(), 1);
    On(first, [](MenuPlayer& anna) { anna.Await("AccountWarningScreen"); });
}

/// The player buys something, and then takes the account's progress, which lacks the order. `KORVANE_DOWNLOAD_KILLS`
/// sets how often the game is killed meanwhile. Over a hundred kills may exceed the server's limits.
TEST_F(AccountSync, KilledGameGrantsEachOrderOnce) {
    On(first, [](MenuPlayer& anna) {
        Player().SetPremiumCurrency(5);
        anna.SignIn("Create");
    });
    const auto grantAll = [](MenuPlayer& anna) {
        anna.game.PlayFrames(3);
        while (!Purchaser::Instance()->WaitingOrders().empty()) anna.GrantOrder();
    };
    const std::filesystem::path deliveries = first.File("deliveries"); // outlives the games
    const auto startAndCheck = [&](GameDriver& game) {
        services::Store::Instance().onDelivered.Subscribe(+[](const services::Receipt& receipt) {
            std::ofstream(engine::Folders::Data() / "deliveries", std::ios::app)
                << engine::FromJson<services::PurchaseRecord>(receipt.json).orderId + '\n';
        });
        MenuPlayer anna(game);
        anna.Settle();
        grantAll(anna);
        std::ifstream file(deliveries);
        const std::set<std::string> delivered{std::istream_iterator<std::string>(file), {}};
        const std::vector<std::string>& granted = Player().userDataInfo.purchases.grantedOrderIds;
        EXPECT_EQ(std::set(granted.begin(), granted.end()), delivered);
        const int orders = std::ssize(granted);
        EXPECT_EQ(Player().PremiumCurrency(), 5 + 80 * (orders + (orders > 0))); // the first purchase counts twice
    };
    PlayAndKill(first, RepeatCount("KORVANE_DOWNLOAD_KILLS", 5), startAndCheck,
                [&](GameDriver& game, int frame, int kill) {
                    std::mt19937 chance(RepeatCount("KORVANE_SEED", 0) + 100 * kill + frame);
                    if (frame == 0) ForgetfulDisk::KillBeforeFlush(1 + static_cast<int>(chance() % 200));
                    MenuPlayer anna(game, false);
                    AccountPrefs::SaveUpdated.Set(0); // as if the account's progress were newer
                    AccountPrefs::CopyAnswered.Set("");
                    if (services::OrderBook::Read().empty()) anna.Buy("gems.1"); // or the store would refuse
                    anna.Upload();
                    anna.Storage().KeepCloud();
                    anna.Settle();
                    grantAll(anna);
                });
}

TEST_F(AccountSync, FindsCloudCopyUnderOldestFileNames) {
    On(first, [](MenuPlayer& anna) {
        NbGameManager::settings.useStorageForSaves = true;
        Player().SetFreemiumCurrency(4321);
        anna.SignIn("Create");
        const std::string account = FirebaseAuthenticator::UserID();
        const FileStorage::Facts facts = RecordFile(anna.game).value.value().facts;
        for (const FileType file : SavedProgress::types) {
            const std::string path = CloudCopy::PathOfFile(account, file);
            const auto bytes = AnswerTo<std::optional<std::string>>(
                anna.game, [&](auto done) { FileStorage::Instance().Download(path, 1 << 20, done); });
            if (!*bytes.value) continue;
            Database::Changes move;
            move.Upload(account + '_' + FileTypes::FileName(file), **bytes.value,
                        file == FileType::Save ? facts : FileStorage::Facts());
            move.RemoveFile(path);
            EXPECT_TRUE(
                AnswerTo<services::Nothing>(anna.game, [&](auto done) { Database::Instance().WriteAll(move, done); }));
        }
    });
    On(second, [](MenuPlayer& anna) {
        anna.SignIn();
        anna.KeepCloudProgress();
        EXPECT_EQ(Player().FreemiumCurrency(), 4321);
        EXPECT_TRUE(anna.Storage().LastDownload().starts_with("Save Success, ")) << anna.Storage().LastDownload();
        Player().SetFreemiumCurrency(1);
        anna.Upload();
        EXPECT_EQ(anna.Top(), "");
        EXPECT_TRUE(RecordFile(anna.game)) << "a new copy has today's name";
    });
}

TEST(Account, UploadsOnlyWhatTheCloudLacks) {
    GameDriver game;
    MenuPlayer anna(game);
    anna.SignIn("Create");
    const auto upload = [&] {
        Player().AddFreemiumCurrency(1);
        anna.Upload();
        if (anna.Top() != "DeviceWarningScreen") return;
        anna.Tap("KeepLocal");
        anna.Settle();
    };
    bool& usesStorage = NbGameManager::settings.useStorageForSaves;
    const struct {
        const char* since; ///< What has happened since the last upload.
        std::function<void()> happen;
        bool uploadsCards;
    } cases[] = {
        {"new cards", [] { Rewards::GrantSilently({RewardLine::Card(0, 5)}); }, true},
        {"no other cards", [] {}, false},
        {"an upload whose answer was lost",
         [&] {
             AccountPrefs::SaveUpdated.Set(AccountPrefs::SaveUpdated.Get() + 1);
             WriteInAccount(game, "Metadata/Timestamps/Save", fmt::format("\"{}\"", AccountPrefs::SaveUpdated.Get()));
         },
         true},
        {"another machine's upload", [&] { WriteInAccount(game, "Metadata/kcid", "\"another machine\""); }, true},
        {"an upload without the database",
         [&] {
             usesStorage = true;
             upload();
             usesStorage = false;
         },
         true},
    };
    for (const auto& [since, happen, uploadsCards] : cases) {
        happen();
        WriteInAccount(game, "Inventory", "1"); // remains if the cards aren't uploaded again
        upload();
        const std::string path = "saves/" + FirebaseAuthenticator::UserID() + "/Inventory";
        const auto cards =
            AnswerTo<Database::Stored>(game, [&](auto done) { Database::Instance().Read(path, std::move(done)); });
        EXPECT_EQ(cards.value.value() != "1", uploadsCards) << "after " << since;
    }
}

TEST(Account, IsRecheckedAfterIdleTime) {
    GameDriver game;
    MenuPlayer anna(game);
    anna.SignIn("Create");
    PlayElsewhere(game, 555);
    SROptions::Set("IdleCheckTime", 3);
    game.Wait(5);
    EXPECT_EQ(Player().FreemiumCurrency(), 100);
    game.Tap({540, 1900});
    anna.Settle();
    EXPECT_EQ(Player().FreemiumCurrency(), 555);
}

TEST(Account, MismatchedIdStopsAutomaticSignIn) {
    SavedGame saved;
    saved.PlayFromFirstFrame([](GameDriver& game) { MenuPlayer(game).SignIn("Create"); });
    saved.PlayFromFirstFrame([](GameDriver& game) {
        AccountPrefs::SocialID.Set("somebody");
        MenuPlayer anna(game);
        game.WaitUntil([&] { return anna.ShowsText("doesn't match the last one"); }, 30, "the warning");
        EXPECT_FALSE(FirebaseAuthenticator::UserSignedIn());
        EXPECT_FALSE(AccountPrefs::AutoLogin.Get());
    });
}

TEST_F(AccountSync, HybridModeYieldsToRepairAndNewSession) {
    first.PlayFromFirstFrame([](GameDriver& game) {
        MenuPlayer::Publish(R"({"SaveConfig": {"mode": 1, "saveEndpoint": "saves"}})");
        MenuPlayer anna(game);
        anna.SignIn("Create");
        const auto inTheCloud = [&](const std::string& node) {
            const std::string path = "saves/" + FirebaseAuthenticator::UserID() + '/' + node;
            return AnswerTo<Database::Stored>(game, [&](auto done) { Database::Instance().Read(path, done); })
                .value->value_or("");
        };
        const auto arrives = [&](int mark) {
            NbPrefs::SetInt("mark", mark);
            for (int look = 0; look < 40 && inTheCloud("PrefData/mark") != std::to_string(mark); ++look) {
                std::this_thread::sleep_for(std::chrono::milliseconds(50)); // the server needs real time
                game.Wait(0.5);
            }
            return inTheCloud("PrefData/mark") == std::to_string(mark);
        };
        ASSERT_TRUE(arrives(1));
        Player().AddFreemiumCurrency(77);
        ASSERT_TRUE(arrives(2));
        EXPECT_EQ(inTheCloud("Save/freemiumCurrency"), std::to_string(Player().FreemiumCurrency()))
            << "the claim was uploaded without its goods";

        // Support has repaired a file. It is downloaded, although the local file is newer.
        WriteInAccount(game, "PrefData/mark", "7");
        WriteInAccount(game, "meta/overrideLocalSave", "1");
        Player().AddFreemiumCurrency(1);
        anna.Settle();
        NbPrefs::SetInt("other", 1);
        anna.AwaitServer([] { return NbPrefs::GetInt("mark") == 7; }, "the repaired file");
        EXPECT_TRUE(arrives(8)) << "the repaired file must be downloaded only once";

        bool isOvertaken = false;
        engine::Subscriber ear;
        HybridSaveBackend::OnSignInConflict.Subscribe(&ear, [&] { isOvertaken = true; });
        auto meta = nlohmann::ordered_json::parse(inTheCloud("meta"));
        meta["sessionId"] = "later";
        meta["sessionStartTime"] = meta["sessionStartTime"].get<std::int64_t>() + 1;
        WriteInAccount(game, "meta", meta.dump());
        anna.AwaitServer([&] { return isOvertaken; }, "the other machine");
        EXPECT_FALSE(arrives(9));
    });
}

TEST(CloudOptions, ChangeCloudCopy) {
    GameDriver game;
    MenuPlayer anna(game);
    Player().SetTotalTrophyAmount(321);
    anna.SignIn("Create");
    const auto press = [&](const char* line) {
        SROptions::Press(line);
        game.Wait(1);
    };
    SROptions::Set("MetadataChange", std::string("note=hello\nno=change=at all"));
    press("ChangeMetadata");
    EXPECT_EQ(RecordFile(game).value.value().facts.at("note"), "hello");
    press("ShowCloudTrophies");
    EXPECT_TRUE(anna.ShowsText("321"));
    press("DeleteRecordFile");
    EXPECT_EQ(FailureOf(RecordFile(game)), services::Failure::Missing);

    Database::Instance().faults.silent = true;
    press("UploadNow");
    EXPECT_FALSE(anna.Storage().IsIdle());
    press("CancelOperation");
    EXPECT_TRUE(anna.Storage().IsIdle());
}

TEST(CloudOptions, OlderFormatIsConverted) {
    const auto isOlder = [] {
        const std::string bytes = engine::ReadFile(FileTypes::Path(FileType::Quests)).bytes;
        return Legacy::IsObjectStream(FileCipher(FileType::Quests).Decrypt(bytes));
    };
    SavedGame saved;
    const auto press = [&](GameDriver& game) {
        MenuPlayer anna(game);
        NbPrefs::SetInt("marked", 5);
        SROptions::Set("CustomPref", std::string("marked"));
        EXPECT_EQ(SROptions::Get<int>("CustomPrefValue"), 5);
        SROptions::Press("SaveInOlderFormat");
        EXPECT_TRUE(isOlder());
        EXPECT_EQ(Legacy::LoadObject(), std::nullopt) << "the record must not change";
    };
    saved.PlayFromFirstFrame(press, SavedGame::End::Crash);
    saved.PlayFromFirstFrame([&](GameDriver& game) {
        EXPECT_TRUE(isOlder());
        MenuPlayer anna(game);
        EXPECT_TRUE(PendingSaves::Finish());
        EXPECT_FALSE(isOlder());
    });
}
