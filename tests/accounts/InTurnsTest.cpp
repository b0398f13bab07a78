/*
 * Lets one player alternate between two machines for several days and checks that a choice between
 * two records gives exactly the chosen one. Progress is written down as text by WhatHeHas, in one
 * note per machine and one for the account, and later visits compare the game with these notes. A
 * replaced gethostname lets the two machines appear under different names. A last test breaks the
 * connection right after the player's answer and checks that he isn't asked again.
 */
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/fields/FriendFields.h"
#include "game/progression/chests/ChestSaveContainer.h"
#include "game/stats/Deeds.h"
#include "tests/accounts/AccountGame.h"
#include "tests/quests/Questing.h"
#include "tests/support/Career.h"
#include "tests/support/Trials.h"

#include <random>
#include <sys/utsname.h>

namespace {

std::string nameOfThisMachine; ///< Empty: the real one's.

/// Something of each file, and nothing that a new day changes.
std::string WhatHeHas() {
    std::string all = fmt::format("{} coins, {} gems, {} trophies, {} referrals, {} days, {} chests\n",
                                  Player().FreemiumCurrency(), Player().PremiumCurrency(), Player().TotalTrophies(),
                                  Player().userDataInfo.friends.claimedReferrals.size(), NbPrefs::GetInt("days"),
                                  ChestSaveContainer::Instance()->NumOccupiedSlots());
    // Locked cards without copies are left out, but a locked card that already has copies counts
    // as progress.
    for (const PlayerInfoStatic* card : Inventory::Instance()->playerInfoStatic)
        if (!card->IsLocked() || card->CardCount() > 0)
            all += fmt::format("card {}: {} + {}\n", card->id, card->Level(), card->CardCount());
    for (const ActiveQuest& quest : Questing::Held(QuestCategory::Main))
        all += fmt::format("quest {}: {} {}\n", quest.questID, quest.questProgress, engine::NameOf(quest.questType));
    return all;
}

/// Not on its way to the account until the menu opens again.
void ProgressInTheMenu(int coins) {
    // Changes several kinds of data at once, so that a choice which took over only some of them
    // would show up in WhatHeHas.
    Player().userDataInfo.friends.claimedReferrals.push_back("x");
    Player().SetFreemiumCurrency(Player().FreemiumCurrency() + coins);
    NbPrefs::SetInt("days", NbPrefs::GetInt("days") + 1);
    Deeds::Plain(QuestType::UpgradeTower);
}

} // namespace

/// In place of the system's.
extern "C" int gethostname(char* name, std::size_t size) noexcept {
    // The program's own definition takes precedence over the C library's. uname gives the real
    // name without coming back here. At most `size` characters are written, so the buffer needs
    // room for the closing zero as well.
    utsname system{};
    uname(&system);
    fmt::format_to_n(name, size, "{}{}", nameOfThisMachine.empty() ? system.nodename : nameOfThisMachine, '\0');
    return 0;
}

/// He always plays on the machine that rested the day before. `KORVANE_DAYS_IN_TURNS=30` is a month.
TEST_F(TwoMachines, InTurnsAskOnceADayAndHeGoesOnWithExactlyWhatHeChose) {
    struct Side {
        SavedGame& machine;
        const char* name;
        // What the machine had when its latest visit ended, including progress that hadn't been
        // sent.
        std::filesystem::path goods = machine.File("goods-at-the-end");
    } const sides[] = {{first, "attic"}, {second, "kitchen"}};
    // What the account should hold after the latest upload. Both machines share this note.
    const std::filesystem::path sent = first.File("goods-in-the-account");
    const auto read = [](const std::filesystem::path& note) { return engine::ReadFile(note).bytes; };

    // Stops at the first failure, because each day continues from the notes of the one before.
    for (int day = 0; day < Trials("KORVANE_DAYS_IN_TURNS", 6) && !HasFailure(); ++day) {
        SCOPED_TRACE(fmt::format("day {}", day));
        // Seeded with the day, so a failing day makes the same choices when it is run again.
        std::mt19937 chance(day);
        const Side &here = sides[day % 2], &there = sides[(day + 1) % 2];
        nameOfThisMachine = here.name;
        // Each machine has its own clock. The second moves to day 1 on its first turn, and from
        // then on a machine has rested for two days: the first goes from 0 to 2, the second from 1
        // to 3.
        here.machine.now += (day < 2 ? day : 2) * engine::Clock::ticksPerDay;

        const auto answer = [&](AtTheMenu& anna) {
            anna.Await("DeviceWarningScreen");
            EXPECT_EQ(WhatHeHas(), read(here.goods)) << "changed before he has answered";
            EXPECT_TRUE(anna.game.TextOf("Sides/Local/Name").ends_with(fmt::format("({})", here.name)));
            EXPECT_TRUE(anna.game.TextOf("Sides/Remote/Name").ends_with(fmt::format("({})", there.name)));
            const bool keepsLocal = chance() % 2 == 0;
            anna.Tap(keepsLocal ? "KeepLocal" : "KeepCloud");
            anna.Settle();
            // The local side is this machine's own last note. The cloud side is the latest upload,
            // usually by the other machine.
            EXPECT_EQ(WhatHeHas(), read(keepsLocal ? here.goods : sent)) << (keepsLocal ? "local" : "cloud");
        };
        const auto play = [&](AtTheMenu& anna) {
            // In one case of four nothing new is sent. The question is expected the next day all
            // the same.
            if (chance() % 4 != 0) {
                ProgressInTheMenu(chance() % 100);
                Career::WinAMatch(anna.game); // its chest opens in the menu
                anna.Settle();
            }
            engine::WriteFile(sent, WhatHeHas());
            // Added after `sent` was noted, so in half of the cases the machine ends up 1000 coins
            // ahead of the account.
            if (chance() % 2 == 0) ProgressInTheMenu(1000);
            engine::WriteFile(here.goods, WhatHeHas());
            EXPECT_FALSE(anna.Storage().OpenConflict()) << "asked twice";
        };
        On(here.machine, [&](AtTheMenu& anna) {
            if (day == 0) {
                anna.SignIn("Create");
            } else if (day == 1) {
                anna.SignIn();
                anna.TakeTheAccounts();
                EXPECT_EQ(WhatHeHas(), read(sent));
            } else {
                answer(anna);
            }
            play(anna);
        });
        // A second visit on the same day must find everything, even the unsent coins, without
        // asking again.
        if (chance() % 3 == 0)
            On(here.machine, [&](AtTheMenu& anna) { // once more on the same day
                anna.Settle();
                EXPECT_EQ(WhatHeHas(), read(here.goods));
                play(anna);
            });
    }
}

TEST(AnAnswer, HoldsAlsoWhenTheLineBreaksBeforeTheAccountKnowsIt) {
    GameDriver game;
    AtTheMenu anna(game);
    anna.SignIn("Create");
    std::string& trouble = services::Database::Instance().trouble.error;
    engine::Subscriber line;
    // For "KeepLocal" the line breaks as soon as the choice is made. For "KeepCloud" it breaks
    // after the download, which has to succeed first.
    anna.Storage().onLocalChosen.Subscribe(&line, [&] { trouble = "away"; });
    anna.Storage().onResult.Subscribe(&line, [&](StorageController::Result result) {
        if (result == StorageController::Result::Downloaded) trouble = "away";
    });
    for (const char* side : {"KeepLocal", "KeepCloud"}) {
        // Makes the account look as if another machine had written to it, so that the next upload
        // runs into a conflict.
        WriteInAccount(game, "Metadata/kcid", "\"another machine\"");
        anna.Upload();
        anna.Await("DeviceWarningScreen");
        anna.Tap(side);
        game.Wait(30);
        // Restores the line, and also proves that it did break during this round.
        EXPECT_EQ(std::exchange(trouble, ""), "away");
        Player().AddPremiumCurrency(1);
        anna.Upload();
        ASSERT_FALSE(anna.Storage().OpenConflict()) << "asked again after " << side;
    }
}
