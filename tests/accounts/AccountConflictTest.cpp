#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/persistence/prefs/AccountPrefs.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/fields/FriendFields.h"
#include "game/progression/chests/ChestSaveContainer.h"
#include "game/progression/chests/Chests.h"
#include "game/stats/QuestActions.h"
#include "services/cloud/CloudApp.h"
#include "services/cloud/CloudClient.h"
#include "tests/accounts/AccountGame.h"
#include "tests/quests/Questing.h"
#include "tests/support/Career.h"
#include "tests/support/NetworkProxy.h"
#include "tests/support/RepeatCount.h"

#include <random>
#include <sys/utsname.h>

namespace {

std::string nameOfThisMachine; ///< If empty, the real name is used.

/// Returns a summary of the player's progress, without values that change with the date.
std::string ProgressSummary() {
    std::string all = fmt::format("{} coins, {} gems, {} trophies, {} referrals, {} days, {} chests\n",
                                  Player().FreemiumCurrency(), Player().PremiumCurrency(), Player().TotalTrophies(),
                                  Player().userDataInfo.friends.claimedReferrals.size(), NbPrefs::GetInt("days"),
                                  ChestSaveContainer::Instance()->NumOccupiedSlots());
    for (const PlayerInfoStatic* card : Inventory::Instance()->playerInfoStatic)
        if (!card->IsLocked() || card->CardCount() > 0)
            all += fmt::format("card {}: {} + {}\n", card->id, card->Level(), card->CardCount());
    for (const ActiveQuest& quest : Questing::Held(QuestCategory::Main))
        all += fmt::format("quest {}: {} {}\n", quest.questID, quest.questProgress, engine::NameOf(quest.questType));
    return all;
}

/// Changes the record and the prefs, and reports an upgrade to the quests.
void ChangeEachFile(int coins) {
    Player().userDataInfo.friends.claimedReferrals.push_back("x");
    Player().SetFreemiumCurrency(Player().FreemiumCurrency() + coins);
    NbPrefs::SetInt("days", NbPrefs::GetInt("days") + 1);
    QuestActions::Plain(QuestType::UpgradeTower);
}

/// Wins a match, collects free goods, upgrades cards, and buys gems if `buysGems` is set.
void SpendTheDay(MenuPlayer& anna, bool buysGems) {
    const Chests::SkipChestOpening unseen;
    Career::WinAMatch(anna.game);
    for (const auto& [source, take] : Career::Sources()) take();
    Career::Step step;
    Career::UpgradeAndChooseDeck(step);
    if (buysGems) anna.Buy("gems.1");
    ChangeEachFile(0);
}

} // namespace

/// Replaces the system's function, so that the test can name its machines.
extern "C" int gethostname(char* name, std::size_t size) noexcept {
    utsname system{};
    uname(&system);
    fmt::format_to_n(name, size, "{}{}", nameOfThisMachine.empty() ? system.nodename : nameOfThisMachine, '\0');
    return 0;
}

/// The machines take turns day by day. Set `KORVANE_DAYS_IN_TURNS=30` for a whole month.
TEST_F(AccountSync, AsksOnlyIfBothMachinesChanged) {
    struct Side {
        SavedGame& machine;
        const char* name;
    } const sides[] = {{first, "attic"}, {second, "kitchen"}};
    const std::filesystem::path sent = first.File("goods-in-the-account"), here = first.File("goods-here-alone");
    const auto read = [](const std::filesystem::path& note) { return engine::ReadFile(note).bytes; };

    for (int day = 0; day < RepeatCount("KORVANE_DAYS_IN_TURNS", 6) && !HasFailure(); ++day) {
        SCOPED_TRACE(fmt::format("day {}", day));
        std::mt19937 chance(day);
        const Side &played = sides[day % 2], &rests = sides[(day + 1) % 2];
        const auto at = [&](const Side& side, const std::function<void(MenuPlayer&)>& play) {
            nameOfThisMachine = side.name;
            daysLater = day;
            On(side.machine, play);
        };
        const auto goOnUnasked = [&](MenuPlayer& anna) {
            anna.Settle();
            EXPECT_FALSE(anna.Storage().OpenConflict());
            EXPECT_EQ(ProgressSummary(), read(sent));
        };
        const auto closeTheGame = [&](MenuPlayer& anna) {
            anna.Settle(); // can take seconds, since uploads are two seconds apart
            engine::WriteFile(sent, ProgressSummary());
        };

        const bool hasPlayedAlone = day > 1 && chance() % 3 == 0;
        if (hasPlayedAlone) {
            nameOfThisMachine = played.name;
            PlayAlone(played.machine, [&](MenuPlayer&) {
                ChangeEachFile(1000);
                engine::WriteFile(here, ProgressSummary());
            });
        }
        at(played, [&](MenuPlayer& anna) {
            if (day == 0) {
                anna.SignIn("Create");
            } else if (day == 1) {
                anna.SignIn();
                anna.KeepCloudProgress();
                EXPECT_EQ(ProgressSummary(), read(sent));
            } else if (hasPlayedAlone) {
                anna.game.WaitUntil([] { return MenuPlayer::Top() == "DeviceWarningScreen"; }, 90, "the question");
                anna.Tap("KeepCloud"); // meant for the menu, which the question has just covered
                EXPECT_EQ(ProgressSummary(), read(here)) << "changed before the player has answered";
                EXPECT_TRUE(anna.game.TextOf("Sides/Local/Name").ends_with(fmt::format("({})", played.name)));
                EXPECT_TRUE(anna.game.TextOf("Sides/Remote/Name").ends_with(fmt::format("({})", rests.name)));
                const bool keepsLocal = chance() % 2 == 0;
                anna.Tap(keepsLocal ? "KeepLocal" : "KeepCloud");
                anna.Settle();
                EXPECT_EQ(ProgressSummary(), read(keepsLocal ? here : sent)) << (keepsLocal ? "local" : "cloud");
            } else {
                goOnUnasked(anna);
            }
            SpendTheDay(anna, chance() % 3 == 0);
            closeTheGame(anna);
        });
        // On some days, the player also opens the game on the other machine, changes nothing there, and then continues
        // on the day's machine.
        if (day > 0 && chance() % 3 == 0) {
            at(rests, goOnUnasked);
            at(played, [&](MenuPlayer& anna) {
                goOnUnasked(anna);
                ChangeEachFile(1);
                closeTheGame(anna);
            });
        }
    }
}

/// In the menu, a new day changes the progress. So the account must be checked before the menu opens, even if the
/// connection breaks.
TEST_F(AccountSync, AsksNothingOverBadConnection) {
    On(first, [](MenuPlayer& anna) {
        anna.SignIn("Create");
        SpendTheDay(anna, false);
        anna.Upload();
    });
    On(second, [](MenuPlayer& anna) {
        anna.SignIn();
        anna.KeepCloudProgress();
        Player().SetFreemiumCurrency(4321);
        anna.Upload();
    });
    first.now = engine::Clock::SystemUtcTicks(); // or the date would change when the server's time arrives
    first.PlayFromFirstFrame([&](GameDriver& game) {
        const NetworkProxy slowLine(server.address, {.delay = 0.5}); // has a thread, so create it after the fork
        setenv("KORVANE_SERVER", slowLine.address.c_str(), 1);
        NbPrefs::SetInt("AdvancedDays", 1);
        game.frameSeconds = 0.02; // while the game expects an answer, a frame takes at least as long in real time
        game.LoadScene("Splash");
        const auto breakDuring = [&](const char* what, bool (*hasBegun)()) {
            game.WaitUntil(hasBegun, 30, what);
            services::CloudClient::Instance().Reconnect();
        };
        breakDuring("the start", &services::CloudApp::HasReachedServer);
        breakDuring("the sign-in", [] { return services::CloudApp::IsConnected() && SavedProgress::MayBeReplaced(); });
        breakDuring("the download", [] { return StorageController::Instance()->IsDownloading(); });
        game.WaitUntil([] { return NbGameManager::currentStage == LoadingStage::EndOfStartup; }, 30, "the menu");
        MenuPlayer anna(game, false);
        anna.Settle();
        EXPECT_FALSE(anna.Storage().OpenConflict());
        EXPECT_EQ(Player().FreemiumCurrency(), 4321);
    });
}

TEST(AccountConflict, AnswerSurvivesLostConnection) {
    GameDriver game;
    MenuPlayer anna(game);
    anna.SignIn("Create");
    std::string& faults = services::Database::Instance().faults.error;
    engine::Subscriber line;
    anna.Storage().onLocalChosen.Subscribe(&line, [&] { faults = "away"; });
    anna.Storage().onResult.Subscribe(&line, [&](StorageController::Result result) {
        if (result == StorageController::Result::Downloaded) faults = "away";
    });
    for (const char* side : {"KeepLocal", "KeepCloud"}) {
        WriteInAccount(game, "Metadata/kcid", "\"another machine\"");
        anna.Upload();
        anna.Await("DeviceWarningScreen");
        anna.Tap(side);
        game.Wait(30);
        EXPECT_EQ(std::exchange(faults, ""), "away");
        Player().AddPremiumCurrency(1);
        anna.Upload();
        ASSERT_FALSE(anna.Storage().OpenConflict()) << "asked again after " << side;
    }
}

TEST(AccountConflict, AnswerIsOnlyAboutShownCopy) {
    GameDriver game;
    MenuPlayer anna(game);
    anna.SignIn("Create");
    int trophies = 987;
    // Progress that the player has chosen needs a question even if it's already in the account.
    for (const auto& [side, newGems] : {std::pair("KeepLocal", 0), std::pair("KeepCloud", 1)}) {
        WriteInAccount(game, "Metadata/kcid", "\"another machine\"");
        Player().AddPremiumCurrency(newGems);
        anna.Upload();
        anna.Await("DeviceWarningScreen");
        // The player goes on playing on the other machine, and answers here later.
        WriteInAccount(game, "Metadata/trophies", fmt::format("\"{}\"", ++trophies));
        WriteInAccount(game, "Metadata/Timestamps/Save", fmt::format("\"{}\"", AccountPrefs::SaveUpdated.Get() + 1));
        anna.Tap(side);
        anna.Await("DeviceWarningScreen");
        EXPECT_TRUE(anna.ShowsText(std::to_string(trophies))) << side;
        anna.Tap(side);
        anna.Settle();
        EXPECT_FALSE(anna.Storage().OpenConflict()) << side;
    }
}

TEST(AccountConflict, AsksAboutUnknownCopyWhateverItsTime) {
    GameDriver game;
    MenuPlayer anna(game);
    anna.SignIn("Create");
    NbGameManager::settings.cloudSaveSourceOfTruth = true; // or it would ask about any copy of another machine
    // The other machine's clock is behind, and this one's last upload was lost.
    const std::int64_t earlier = AccountPrefs::SaveUpdated.Get() - 1;
    WriteInAccount(game, "Metadata/Timestamps/Save", fmt::format("\"{}\"", earlier));
    WriteInAccount(game, "Metadata/kcid", "\"another machine\"");
    Player().AddPremiumCurrency(1);
    anna.Upload();
    EXPECT_TRUE(anna.Storage().OpenConflict());
}
