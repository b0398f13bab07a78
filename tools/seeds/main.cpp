/*
 * Runs the recording of all trophy buckets as tasks of `Workers` and writes the results into the
 * bundles. `main` first has the tutorial's opponent recorded, then lists the buckets of both modes
 * and hands each to `RecordBucket`. That returns the packed file as a string instead of writing
 * it, so the old recordings are replaced only after all buckets have succeeded.
 */
#include "engine/core/Json.h"
#include "engine/platform/Files.h"
#include "game/battle/match/GameController.h"
#include "tools/league/Workers.h"
#include "tools/seeds/SeedStudio.h"

namespace {

namespace fs = std::filesystem;

constexpr const char* usage = R"(record-seeds [JOBS | --tutorial]

Creates the recordings that come with the game, in content/bundles/cassettedata. They are outdated after any change to
cards, waves, bosses or arenas: build, run this, and build again to pack them. It takes a few minutes of processor time,
shared among JOBS processes (one for each core). The opponent of a new player's second duel goes to
content/bundles/tutorial; --tutorial only creates that one.)";

/// A trophy bucket in one game mode.
struct Session {
    TrophyBracket bucket;
    MatchType type;

    CassetteShelf Shelf() const {
        return {GameController::GetGameMode({.type = type}),
                CassetteShelf::BucketName(bucket.trophyBracketMin, bucket.trophyBracketMax)};
    }
};

std::vector<Session> ListSessions(int) {
    // Not used by name, but it has to exist while the catalog is read below.
    const MatchDriver driver;
    std::vector<Session> sessions;
    for (const MatchType type : {MatchType::New, MatchType::Coop})
        for (const TrophyBracket& bucket : TrophyMatchmakingCatalog::Current().trophyMatchmaking)
            sessions.push_back({bucket, type});
    return sessions;
}

std::string RecordBucket(const Session& session) {
    MatchDriver driver;
    driver.game.StartGame();
    const SeedRecordings seeds = SeedStudio(driver, session.bucket, session.type).Record();
    const std::string file = seeds.Pack();

    // Needs at least one entry, as `minmax` has no result for an empty list.
    const auto [shortest, longest] = std::ranges::minmax(seeds.cassette_entries, {}, &CassetteMetadata::wave_reached);
    // Empty in co-op, where no recording is tested, so the line then ends after the waves. In
    // duels, untested recordings don't affect the share.
    const std::optional<double> share = SeedStudio::BeginnersShare(seeds.cassette_entries);
    fmt::print("{:<32}{:>4} kB   {} to {} waves{}\n", session.Shelf().GetMetadataCacheKey(), file.size() / 1000,
               shortest.wave_reached, longest.wave_reached,
               share ? fmt::format("   the beginner wins {:.0f} %", 100 * *share) : "");
    return file;
}

/// Returns the folder of the bundles in the checkout, through the link beside the program.
fs::path Bundles() { return fs::canonical("/proc/self/exe").parent_path() / "content/bundles"; }

// Writes its two files itself, unlike `RecordBucket`, so they are replaced even if a bucket fails
// later.
std::string RecordGentleOpponent(int) {
    MatchDriver driver;
    driver.game.StartGame();
    const TrophyBracket& first = TrophyMatchmakingCatalog::Current().trophyMatchmaking.front();
    const Cassette cassette = SeedStudio(driver, first, MatchType::New).RecordGentleOpponent();
    engine::WriteFile(Bundles() / "tutorial/GentleDuel.txt", cassette.GenerateRecordingContent());
    engine::WriteFile(Bundles() / "tutorial/GentleDuelMetadata.json", engine::ToJson(cassette.metadata) + "\n");
    return fmt::format("The beginner wins {} of {} second duels\n", cassette.metadata.player_wins,
                       cassette.metadata.Plays());
}

} // namespace

int main(int argc, char** argv) try {
    // The first digit can't be 0, so "0" and "-2" end in the usage message instead of a useless
    // number of jobs.
    const bool hasNumber = argc == 2 && argv[1][0] >= '1' && argv[1][0] <= '9';
    const bool onlyTutorial = argc == 2 && argv[1] == std::string_view("--tutorial");
    if (argc > 1 && !hasNumber && !onlyTutorial) throw std::invalid_argument(usage);
    fmt::print("{}", Workers::Run(1, 1, RecordGentleOpponent).at(0));
    // Output to a file or pipe is buffered, so without this the line could appear after those that
    // the buckets print.
    std::fflush(stdout);
    if (onlyTutorial) return 0;
    const int jobs = hasNumber ? std::stoi(argv[1]) : Workers::Cores();

    const auto buckets = Workers::Gather<Session>(1, 1, ListSessions);
    const std::vector<std::string> files =
        Workers::Run(static_cast<int>(buckets.size()), jobs, [&](int task) { return RecordBucket(buckets[task]); });
    // Must come before the removal below. An empty string stands for a bucket that failed, and one
    // is enough to stop.
    if (files.empty() || std::ranges::any_of(files, &std::string::empty))
        throw std::runtime_error("Some buckets couldn't be recorded, so the old recordings were kept.");

    const fs::path folder = Bundles() / "cassettedata";
    fs::create_directories(folder);
    // Clears files of buckets that no longer exist, which writing alone would leave behind. Files
    // with other extensions stay.
    for (const fs::directory_entry& old : fs::directory_iterator(folder))
        if (old.path().extension() == ".gz") fs::remove(old);
    // Results are in the order of the tasks, so `files[i]` belongs to `buckets[i]`, whatever the
    // number of jobs.
    for (std::size_t i = 0; i < files.size(); ++i)
        engine::WriteFile(folder / SeedRecordings::FileName(buckets[i].Shelf()), files[i]);
    return 0;
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
}
