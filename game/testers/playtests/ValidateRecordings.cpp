/*
 * Checks that the recordings listed for a game mode exist. ShelvesOf turns the mode's trophy bands
 * into distinct shelves, and Validate asks for each shelf's list and then for each recording on
 * it. The answers arrive in callbacks that write into one shared map, while the routine waits
 * until no entry is pending. What is missing or unreachable is reported together at the end.
 */
#include "game/testers/playtests/ValidateRecordings.h"

#include "game/battle/match/GameController.h"
#include "game/opponents/library/CassetteFirebase.h"
#include "game/opponents/matchups/TrophyMatchmaking.h"
#include "game/testers/playtests/Utils.h"

namespace ValidateRecordings {
namespace {

constexpr int secondsForAShelf = 30;

enum class ValidationResult { Pending, Success, Failure, Unreachable };
/// Results by a recording's path or a shelf's address. Shared, because answers may arrive after the test has failed.
using Results = std::shared_ptr<std::map<std::string, ValidationResult>>;

std::string NamesOf(const Results& results, ValidationResult wanted) {
    std::vector<std::string> names;
    for (const auto& [name, result] : *results)
        if (result == wanted) names.push_back(name);
    return fmt::format("{}", fmt::join(names, ", "));
}

void AskForRecordings(const CassetteShelf& shelf, const CassetteFirebase::Metadatas& list, const Results& results) {
    using enum ValidationResult;
    for (const CassetteMetadata& metadata : list) {
        // A path that is already in the map was asked for from an earlier shelf or entry, so it
        // isn't asked for again.
        if (!results->emplace(metadata.path, Pending).second) continue;
        CassetteFirebase::Instance()->RecordingExists(
            metadata, shelf, [results, path = metadata.path](const auto& exists) {
                (*results)[path] = !exists ? Unreachable : *exists.value ? Success : Failure;
            });
    }
}

void AskForShelf(const CassetteShelf& shelf, const Results& results) {
    using enum ValidationResult;
    // The shelf gets a pending entry of its own. Without it, nothing would be pending before the
    // list arrives, and the wait would end too early.
    const std::string address = shelf.MetadatasPath(true);
    (*results)[address] = Pending;
    CassetteFirebase::Instance()->GetMetadatas(shelf, [=](const auto& list) {
        // Without the cloud, the list only contains the recordings that came with the game, and isn't cached.
        (*results)[address] = CassetteFirebase::Instance()->TryGetMetadatasInstantly(shelf) ? Success : Unreachable;
        // Adds the recordings as pending in the same call that settles the shelf, so the wait
        // doesn't end between the two.
        if (list) AskForRecordings(shelf, *list, results);
    });
}

} // namespace

std::vector<CassetteShelf> ShelvesOf(MatchType type, EventID event) {
    std::vector<CassetteShelf> shelves;
    MatchDescription match;
    match.type = type;
    match.eventId = event;
    for (const auto& band : TrophyMatchmakingLoadoutCatalog::LoadLoadoutCatalog(type, event).trophyLoadout) {
        // Sets trophies and event wins alike, so that one description serves both normal modes and
        // events.
        match.player.trophies = match.eventWins = band.trophyBracketMin;
        match.player.arena = band.expectedArenaMin;
        CassetteShelf shelf = CassetteShelf::Of(match);
        // Several bands can lead to the same bucket; only the first of them adds a shelf.
        if (std::ranges::count(shelves, shelf.bucket, &CassetteShelf::bucket) == 0) shelves.push_back(std::move(shelf));
    }
    return shelves;
}

engine::Routine Validate(std::vector<CassetteShelf> shelves) {
    using enum ValidationResult;
    const Results results = std::make_shared<Results::element_type>();
    const std::function<bool()> allAnswered = [results] { return NamesOf(results, Pending).empty(); };
    // With the cache emptied, a list found there after the answer must have been fetched during
    // this run.
    CassetteFirebase::Instance()->ResetMetadataCache();
    for (const CassetteShelf& shelf : shelves) {
        AskForShelf(shelf, results);
        const std::function<std::string()> complaint = [&] {
            return fmt::format("Failed to find out if recordings existed for {} trophies on gamemode {} - {} {}",
                               shelf.bucket, shelf.mode, results->size(), NamesOf(results, Pending));
        };
        // A timeout throws, so the later shelves aren't asked and the summary below isn't reached.
        co_await NbPlayTests::WaitFor(allAnswered, secondsForAShelf, complaint);
        co_await engine::RealSeconds(0.5);
    }

    std::vector<std::string> faults;
    if (const std::string missing = NamesOf(results, Failure); !missing.empty())
        faults.push_back("Some recordings hit 404! - " + missing);
    if (const std::string unknown = NamesOf(results, Unreachable); !unknown.empty())
        faults.push_back("Not reachable - " + unknown);
    NbPlayTests::Utils::NbAssert(faults.empty(), fmt::format("{}", fmt::join(faults, "; ")));
}

} // namespace ValidateRecordings
