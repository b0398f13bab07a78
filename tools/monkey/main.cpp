/*
 * Tests the game over many lives: the parent process forks a child for each, waits for it and
 * counts failures until the asked playing time is reached. A child reads the state that the last
 * life left, starts the game on the same player's folder and compares what it loads with that
 * state. Then it lets a Monkey play, writes the new state and exits with 0 or 1. The file "will"
 * in the shared folder carries this state between the processes, because a child's memory is lost
 * when it ends.
 */
#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/platform/Files.h"
#include "engine/scene/Loop.h"
#include "game/battle/match/TDCore.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/ClaimFields.h"
#include "game/persistence/record/fields/PassFields.h"
#include "game/progression/chests/ChestSaveContainer.h"
#include "game/quests/QuestManager.h"
#include "game/ui/framework/NbModal.h"
#include "tools/monkey/Monkey.h"

#include <malloc.h>
#include <nlohmann/json.hpp>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

constexpr const char* usage =
    R"(Plays at random: taps, drags, types, merges towers, resizes the window, changes the clock, loses the connection,
fills the disk, is killed and starts again. It fails if there is an error in the log, a crash, a place from which it can't
get back to the home page, a restart that changes the player's goods, or memory use that keeps growing.

  --minutes N   played time (10)
  --seed N      seed of all random actions (1)
  --rich N      1: an experienced player, who begins with trophies, cards, coins and gems, so that more is unlocked
                0: a new player, with the tutorials (0)

If KORVANE_SERVER is set, it plays over that server.
)";

constexpr int minutesOfALife = 8, minutesOfALongLife = 60, livesToALongOne = 20;
constexpr double minutesBetweenVisits = 5; ///< Between visits to the menu, in a long life.

/// Logged when the game resets check-ins that are only possible with a wrong clock.
constexpr const char* saidAfterWrongClocks = "[Failsafe] Stale season data";

/// Whether the game plays over a server, whose clock can't be changed.
const bool isOverServer = std::getenv("KORVANE_SERVER") != nullptr;

int matchesOfThisLife = 0;

/// What one life (a run of the game until it quits or is killed) passes on to the next, besides the player's folder.
struct SavedState {
    std::int64_t utcTicks = isOverServer ? engine::Clock::SystemUtcTicks() : GameDriver::Settings().utcTicks;
    /// The total of all lives. A life may end early, if the monkey quits the game.
    double playedSeconds = 0;
    /// The latest states of the player's goods. A game that was killed has saved one of them. Empty if unknown.
    std::vector<std::string> goods;
    std::string record, cards;        ///< The stored JSON texts. Empty if unknown.
    std::vector<std::string> windows; ///< The windows that were seen.
    int matches = 0;

    // Names the fields for both reading and writing. A new field has to be added here, or it
    // starts from its default in each life.
    void Describe(engine::Fields& f) {
        f("utcTicks", utcTicks)("playedSeconds", playedSeconds)("goods", goods)("record", record)("cards", cards);
        f("windows", windows)("matches", matches);
    }
    // Clears just what the next life would be compared with. With these empty it skips the checks,
    // while time, windows and matches go on counting.
    void Forget() {
        goods.clear();
        record = cards = {};
    }
    // Without a file, as before the first life, this gives the defaults with 0 played seconds, on
    // which the loop in main relies.
    static SavedState Read(const std::filesystem::path& folder) {
        const engine::FileContent file = engine::ReadFile(folder / "will");
        return file ? engine::FromJson<SavedState>(file.bytes) : SavedState();
    }
    void Write(const std::filesystem::path& folder) const { engine::WriteFile(folder / "will", engine::ToJson(*this)); }
};

std::string GoodsInRecord() {
    const UserData& player = *UserData::Instance();
    const ClaimFields& claims = player.userDataInfo.claims;
    const PassFields& pass = player.userDataInfo.pass;
    return fmt::format("{} coins {} gems {} tickets {} trophies {} claims", player.FreemiumCurrency(),
                       player.PremiumCurrency(), player.EventTickets(), player.TotalTrophies(),
                       claims.trophyRewardsProgress.size() + claims.dailyCheckInProgress.size() +
                           pass.battlePassFreeProgress.size() + pass.battlePassPremiumProgress.size());
}

/// Returns the player's goods in the other files, which are saved together with the record.
std::string GoodsInOtherFiles() {
    int copies = 0, levels = 0;
    for (const PlayerInfoStatic* card : Inventory::Instance()->playerInfoStatic) {
        copies += card->CardCount();
        levels += card->Level();
    }
    const auto quests = std::ranges::count_if(QuestManager::Instance()->Tracker().activeQuests, &ActiveQuest::redeemed);
    return fmt::format(" {} copies {} levels {} chests {} redeemed quests", copies, levels,
                       ChestSaveContainer::Instance()->NumOccupiedSlots(), quests);
}

/// Returns which fields differ, except for those that the game may change when it starts.
std::string Changes(const std::string& before, const std::string& now) {
    // An empty text means unknown, as in the first life or after a killed one, and doesn't count
    // as a change.
    if (before.empty()) return {};
    auto old = nlohmann::json::parse(before), present = nlohmann::json::parse(now);
    for (const char* field : {"lastGameOpenInTicks", "easyMatchupsRemaining", "churnTracker"}) {
        old.erase(field);
        present.erase(field);
    }
    constexpr std::size_t maxLetters = 1000;
    return old == present ? "" : nlohmann::json::diff(old, present).dump().substr(0, maxLetters);
}

std::size_t MegabytesInUse() {
    const struct mallinfo2 memory = mallinfo2();
    // Adds the bytes that malloc has handed out from its arenas and those in separately mapped
    // blocks, and shifts by 20 bits to get megabytes. Memory from elsewhere isn't counted.
    return (memory.uordblks + memory.hblkhd) >> 20;
}

/// Returns whether memory use is now much higher than in the first half.
bool HasGrown(const std::vector<std::size_t>& megabytes) {
    constexpr std::size_t fewest = 8;
    if (megabytes.size() < fewest) return false;
    const auto middle = megabytes.begin() + static_cast<std::ptrdiff_t>(megabytes.size() / 2);
    // The last figure must exceed the highest of the first half by a quarter and 10 MB more, so
    // that smaller swings pass. After a peak of 400 MB, 510 MB still pass and 511 MB fail.
    return megabytes.back() > *std::max_element(megabytes.begin(), middle) * 5 / 4 + 10;
}

void AddNew(std::vector<std::string>& list, std::string text) {
    if (std::ranges::count(list, text) == 0) list.push_back(std::move(text));
}

/// Runs the game for one life, and then ends the process. The exit code is 1 after a failure.
[[noreturn]] void Live(const std::filesystem::path& folder, int seed, int life, bool isRich) {
    SavedState saved = SavedState::Read(folder);
    // Keeps what the last life left for the checks below, since `saved` is emptied and written
    // right away. If this life crashes, the next one finds no goods and skips its checks.
    const SavedState last = saved;
    saved.Forget();
    saved.Write(folder); // in case the game crashes
    GameDriver game({.utcTicks = saved.utcTicks, .seed = seed, .frameSeconds = 0.1, .dataFolder = folder / "player"});
    StartupCheck::showsWindows = true;
    NbGameManager::settings.tutorialList = isRich ? 1 : 0;
    Monkey monkey(game, seed);
    std::set<std::string> failures;
    const auto fail = [&](const std::string& failure) {
        if (failures.insert(failure).second)
            fmt::print("FAILED with seed {}: {}\n    {}\n", seed, failure, monkey.Trail());
    };
    GameDriver::ReportFailuresTo([&](const std::string& error) {
        // Despite its name, this is true for errors that are to be expected: those while the disk
        // is full, and the message that follows a wrong clock.
        const bool isTrue = monkey.IsDiskFull() || error.find(saidAfterWrongClocks) != std::string::npos;
        if (!isTrue) fail(error);
    });
    const auto goHome = [&] {
        if (monkey.FindHome()) return;
        fail("Can't get back to the home page");
        game.SavePicture(std::filesystem::temp_directory_path() / fmt::format("korvane-stuck-{}.png", seed));
    };

    try {
        std::string goods, record, cards; // as they are loaded, before the start adds anything
        // Both handlers are in place before the scene loads. The record has to arrive first,
        // because it assigns `goods` and the cards append to it.
        UserData::OnFinishedLoading.Subscribe(&game, [&] {
            goods = GoodsInRecord();
            record = UserData::Instance()->GetUserDataJson();
        });
        Inventory::OnPlayerChange.Subscribe(&game, [&](const PlayerInfoStatic*) {
            // Later events could include what the start has added, so the first one counts.
            if (!cards.empty()) return;
            goods += GoodsInOtherFiles();
            cards = Inventory::Instance()->GetInventoryJson();
        });
        game.LoadScene("Splash");
        game.WaitUntil([&] { return !record.empty() && !cards.empty(); }, 60, "the record and the cards");
        // One match is enough, because a killed life leaves up to 200 states and its files may
        // hold any of them. A life that ended properly leaves just one.
        if (!last.goods.empty() && std::ranges::count(last.goods, goods) == 0)
            fail(fmt::format("The player had {}, but has {} after the restart", fmt::join(last.goods, ", "), goods));
        if (const std::string changes = Changes(last.record, record); !changes.empty())
            fail("The restart has changed the record: " + changes);
        if (const std::string changes = Changes(last.cards, cards); !changes.empty())
            fail("The restart has changed the cards: " + changes);
        game.WaitUntil([] { return NbGameManager::currentStage == LoadingStage::EndOfStartup; }, 60, "the start's end");
        // Later lives load these goods from the player's folder, so giving them again would pile
        // them up.
        if (isRich && life == 0) {
            constexpr int differentStarts = 10, trophiesApart = 500, copiesOfACard = 100;
            // Follows `--seed`, which main multiplies by 10'000. `--seed 3` gives 30'001 in the
            // first life, so the division yields 3 and the player gets (1 + 3) * 500 = 2000
            // trophies.
            UserData::Instance()->SetTotalTrophyAmount((1 + seed / 10'000 % differentStarts) * trophiesApart);
            UserData::Instance()->AddFreemiumCurrency(50'000);
            UserData::Instance()->AddPremiumCurrency(5'000);
            for (const PlayerInfoStatic* card : Inventory::Instance()->playerInfoStatic)
                if (card != nullptr) Inventory::Instance()->AddCards(*card, copiesOfACard);
        }
        TDCore::onGameOverE.Subscribe([](MatchResult) { ++matchesOfThisLife; });
        engine::Loop::Add(engine::Loop::Phase::Save, [&] {
            // After a crash, the disk may have any of these states, because saves are delayed while it is full.
            constexpr std::size_t maxGoods = 200;
            if (!UserData::FinishedLoading()) return;
            // Adds a state only if the goods differ from the latest one, so the list reaches back
            // over changes and not over frames.
            if (std::string now = GoodsInRecord() + GoodsInOtherFiles();
                saved.goods.empty() || saved.goods.back() != now)
                saved.goods.push_back(std::move(now));
            if (saved.goods.size() > maxGoods) saved.goods.erase(saved.goods.begin());
        });

        // True for lives 10, 30, 50 and so on. These are even, so a long life is never one of the
        // killed ones, which would cut its memory figures short.
        const bool isLong = life % livesToALongOne == livesToALongOne / 2;
        const bool isKilled = life % 2 != 0; // even while its files are being written
        const double minutes = isLong ? minutesOfALongLife : minutesOfALife;
        // A killed life ends after a random part of its time: a draw of 0.25 leaves 2 of 8
        // minutes.
        const double end = engine::Time::Real() + minutes * 60 * (isKilled ? engine::Random(seed).NextDouble() : 1);
        double nextVisit = engine::Time::Real() + minutesBetweenVisits * 60;
        std::vector<std::size_t> megabytes;
        while (engine::Time::Real() < end && !engine::Loop::IsQuitting()) {
            monkey.Act();
            if (const NbModal* top = NbModal::Top()) AddNew(saved.windows, top->object->name);
            if (!isLong || engine::Time::Real() < nextVisit) continue;
            goHome();
            megabytes.push_back(MegabytesInUse());
            nextVisit = engine::Time::Real() + minutesBetweenVisits * 60;
        }
        if (isLong) fmt::print("Memory use over an hour: {} MB\n", fmt::join(megabytes, ", "));
        if (HasGrown(megabytes)) fail("Memory use keeps growing");

        if (!isKilled) {
            goHome();
            // Faults end first, because a full disk would keep `Finish` from storing the data. A
            // life that is killed skips this whole block and leaves its files as they are.
            monkey.EndFaults();
            if (!PendingSaves::Finish()) fail("Some data can't be stored");
            // Replaces the list of possible states, so that the next life has to load exactly this
            // one.
            saved.goods = {GoodsInRecord() + GoodsInOtherFiles()};
            saved.record = UserData::Instance()->GetUserDataJson();
            saved.cards = Inventory::Instance()->GetInventoryJson();
        }
    } catch (const std::exception& error) {
        fail(error.what());
        saved.Forget();
    }
    // Needed in each life, even a killed one: otherwise a wrong clock would pass to the next life
    // in `utcTicks`, and a full disk could stop the state from being written.
    monkey.RepairDevice();
    saved.utcTicks = isOverServer ? NbGameManager::GetUtcNowTicks(false) : engine::Clock::SystemUtcTicks();
    saved.playedSeconds += engine::Time::Real();
    saved.matches += matchesOfThisLife;
    saved.Write(folder);
    // `_exit` runs no exit handlers and no destructors of what is still alive, so a killed life
    // gets no orderly shutdown. It doesn't flush output either, so that is done by hand.
    std::fflush(stdout);
    _exit(failures.empty() ? 0 : 1);
}

} // namespace

int main(int argc, char** argv) try {
    std::map<std::string, int> options{{"--minutes", 10}, {"--seed", 1}, {"--rich", 0}};
    for (int i = 1; i < argc; i += 2) {
        if (!options.contains(argv[i]) || i + 1 == argc) throw std::invalid_argument(usage);
        options[argv[i]] = static_cast<int>(engine::text::ParseInt(argv[i + 1]));
    }
    engine::Log::SetLevel(engine::Log::Kind::Error);
    const auto folder = std::filesystem::temp_directory_path() / fmt::format("korvane-monkey-{}", getpid());
    std::filesystem::create_directories(folder);

    int lives = 0, failed = 0;
    long maxKilobytes = 0;
    // A life that crashes adds no played time, so without this limit a game that crashes at once
    // would be started again forever.
    constexpr int maxFailedLives = 20;
    for (; SavedState::Read(folder).playedSeconds < options["--minutes"] * 60 && failed < maxFailedLives; ++lives) {
        // Gives each life its own seed: `--seed 2` leads to 20'001, 20'002 and so on. Runs with
        // different seeds don't overlap below 10'000 lives.
        const int seed = options["--seed"] * 10'000 + lives + 1;
        // Otherwise the child would inherit buffered text and print it again.
        std::fflush(stdout);
        const pid_t life = fork();
        if (life == 0) Live(folder, seed, lives, options["--rich"] != 0);
        int status = 0;
        rusage used{};
        wait4(life, &status, 0, &used);
        maxKilobytes = std::max(maxKilobytes, used.ru_maxrss);
        // The status isn't 0 after exit code 1 and after a signal alike. A child that dies from a
        // signal can't report it, so the parent prints that case.
        failed += status != 0;
        if (WIFSIGNALED(status)) fmt::print("FAILED with seed {}: signal {}\n", seed, WTERMSIG(status));
    }
    const SavedState saved = SavedState::Read(folder);
    fmt::print("{:.0f} minutes in {} lives, {} with failures, at most {} MB\n", saved.playedSeconds / 60, lives, failed,
               maxKilobytes / 1024);
    fmt::print("{} matches were played to the end, and these windows were seen: {}\n", saved.matches,
               fmt::join(saved.windows, ", "));
    std::filesystem::remove_all(folder);
    return failed > 0;
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 2;
}
