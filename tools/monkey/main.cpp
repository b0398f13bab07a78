#include "engine/core/Text.h"
#include "engine/platform/Folders.h"
#include "engine/scene/Loop.h"
#include "game/core/NbGameManager.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/record/UserData.h"
#include "tools/monkey/Monkey.h"

#include <fstream>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

constexpr const char* usage =
    R"(Plays at random: taps, drags, types, resizes, moves the clock, is killed and starts again. It fails for an error in
the log, a crash, a place from which the home page can't be reached, and goods that a restart changes.

  --minutes N   of played time (10)
  --seed N      (1)
  --rich N      1: the player begins with trophies, coins and gems, so that more is open to him (0)

With KORVANE_SERVER set it plays over that server.
)";

constexpr int minutesOfALife = 5;

/// What one life leaves for the next, beside the player's folder.
struct Will {
    std::int64_t utcTicks = GameDriver::Settings().utcTicks;
    std::string wallet = "unknown"; ///< As it was stored.
    double playedSeconds = 0;       ///< Of all lives: one may end early, by the button that quits the game.

    explicit Will(const std::filesystem::path& folder) {
        std::ifstream(folder / "will") >> utcTicks >> wallet >> playedSeconds;
    }
};

std::string WalletNow() {
    const UserData& player = *UserData::Instance();
    return fmt::format("{}/{}/{}", player.FreemiumCurrency(), player.PremiumCurrency(), player.EventTickets());
}

/// Ends the process, with 1 after a failure.
[[noreturn]] void Live(const std::filesystem::path& folder, int seed, bool makesRich) {
    Will will(folder);
    std::ofstream(folder / "will") << will.utcTicks << " unknown " << will.playedSeconds; // in case it crashes
    GameDriver game({.utcTicks = will.utcTicks, .seed = seed, .frameSeconds = 0.1, .dataFolder = folder / "player"});
    StartupCheck::showsWindows = true;
    Monkey monkey(game, seed);
    std::set<std::string> failures;
    const auto fail = [&](const std::string& failure) {
        if (failures.insert(failure).second)
            fmt::print("FAILED with seed {}: {}\n    {}\n", seed, failure, monkey.Trail());
    };
    GameDriver::ReportFailuresTo(fail);

    try {
        game.LoadScene("Splash");
        game.WaitUntil(UserData::FinishedLoading, 60, "the record");
        if (will.wallet != "unknown" && will.wallet != WalletNow())
            fail("The wallet was " + will.wallet + " and is " + WalletNow());
        game.WaitUntil([] { return NbGameManager::currentStage == LoadingStage::EndOfStartup; }, 60, "the start's end");
        if (makesRich) {
            UserData::Instance()->SetTotalTrophyAmount(1500);
            UserData::Instance()->AddFreemiumCurrency(50'000);
            UserData::Instance()->AddPremiumCurrency(5'000);
        }
        const double end = engine::Time::Real() + minutesOfALife * 60;
        while (engine::Time::Real() < end && !engine::Loop::IsQuitting()) monkey.Act();

        // Every other life is cut off wherever it is, with its writes under way.
        const bool isKilled = seed % 2 == 0;
        if (!isKilled && !monkey.FindHome()) {
            fail("The home page can't be reached");
            game.SavePicture(std::filesystem::temp_directory_path() / fmt::format("korvane-stuck-{}.png", seed));
        }
        will.wallet = !isKilled && UserData::FinishedLoading() && PendingSaves::Finish() ? WalletNow() : "unknown";
    } catch (const std::exception& error) {
        fail(error.what());
        will.wallet = "unknown";
    }
    std::ofstream(folder / "will") << NbGameManager::GetUtcNowTicks(false) << ' ' << will.wallet << ' '
                                   << will.playedSeconds + engine::Time::Real();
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
    long mostKilobytes = 0;
    constexpr int mostFailedLives = 20;
    for (; Will(folder).playedSeconds < options["--minutes"] * 60 && failed < mostFailedLives; ++lives) {
        const int seed = options["--seed"] * 10'000 + lives + 1;
        std::fflush(stdout);
        const pid_t life = fork();
        if (life == 0) Live(folder, seed, lives == 0 && options["--rich"] != 0);
        int status = 0;
        rusage used{};
        wait4(life, &status, 0, &used);
        mostKilobytes = std::max(mostKilobytes, used.ru_maxrss);
        failed += status != 0;
        if (WIFSIGNALED(status)) fmt::print("FAILED with seed {}: signal {}\n", seed, WTERMSIG(status));
    }
    fmt::print("{:.0f} minutes in {} lives, {} with failures, at most {} MB\n", Will(folder).playedSeconds / 60, lives,
               failed, mostKilobytes / 1024);
    std::filesystem::remove_all(folder);
    return failed > 0;
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 2;
}
