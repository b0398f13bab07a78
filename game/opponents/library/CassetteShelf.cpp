/*
 * Turns a match into the place where its recordings are kept. `Of` settles the mode and the
 * bucket, and the path methods join them with settings that are read anew at each call, so one
 * shelf can give a different path after a setting changes. If only players' recordings are used,
 * buckets are named by a single number and the metadata path has no version, so `Of` and
 * `MetadatasPath` must agree about that setting.
 */
#include "game/opponents/library/CassetteShelf.h"

#include "engine/core/Text.h"
#include "game/battle/match/GameController.h"
#include "game/core/NbGameManager.h"
#include "game/opponents/matchups/EventOpponents.h"
#include "game/opponents/matchups/TrophyMatchmaking.h"
#include "game/opponents/recordings/RecordedAction.h"

static bool OnlyUsers() { return NbGameManager::settings.onlyFaceUserCassettes; }

/// Returns the part of the database for recordings, which depends on the setting `onlyFaceUserCassettes`.
static std::string Root() { return OnlyUsers() ? "user_recordings/" : ""; }

CassetteShelf CassetteShelf::Of(const MatchDescription& match) {
    CassetteShelf shelf{GameController::GetGameMode(match), noBucket};
    const bool isEvent = match.type == MatchType::SpecialEvent;
    // Replaces only `mode`. `modeOfTexts` was copied from the game mode when the shelf was
    // created, so the texts stay in the common folder.
    if (isEvent && match.eventId == EventID::Feature && EventOpponents::featureRecordings != nullptr)
        if (std::string own = EventOpponents::featureRecordings(); !own.empty()) shelf.mode = std::move(own);
    if (OnlyUsers())
        return {shelf.mode, std::to_string(isEvent ? match.eventWins : match.player.arena), shelf.modeOfTexts};

    // In an event, the brackets are searched by wins instead of trophies. The first one that holds
    // the number names the bucket: with a bracket from 100 to 199, 150 gives "bucket_100-199".
    const int trophies = isEvent ? match.eventWins : match.player.trophies;
    for (const TrophyMatchmakingLoadout& loadout :
         TrophyMatchmakingLoadoutCatalog::LoadLoadoutCatalog(match.type, match.eventId).trophyLoadout)
        if (loadout.Holds(trophies))
            return {shelf.mode, BucketName(loadout.trophyBracketMin, loadout.trophyBracketMax), shelf.modeOfTexts};
    engine::Log::Error("Could not find a bucket for trophyCount {}, GameMode {}!", trophies, shelf.mode);
    return shelf;
}

std::string CassetteShelf::BucketName(int minTrophies, int maxTrophies) {
    return fmt::format("bucket_{}-{}", minTrophies, maxTrophies);
}

// Reverses `BucketName`: "bucket_100-199" gives {100, 199}. A plain number, as used for arenas and
// wins, is a range of its own, so "7" gives {7, 7}. `noBucket` has no hyphen, so it throws.
std::pair<int, int> CassetteShelf::GetMinMaxFromTrophyBucket(const std::string& bucket) {
    if (bucket.empty()) throw std::invalid_argument("Passed in Bucket was empty");
    constexpr std::string_view prefix = "bucket_";
    const auto number = [](std::string_view text) {
        return Recorded::WholeNumber(text, 0, std::numeric_limits<int>::max());
    };
    try {
        if (!bucket.starts_with(prefix)) return {number(bucket), number(bucket)};
        const auto ends = engine::text::Split(std::string_view(bucket).substr(prefix.size()), '-');
        if (ends.size() == 2) return {number(ends[0]), number(ends[1])};
    } catch (const std::invalid_argument&) { // reported below, with the whole text
    }
    throw std::invalid_argument("Bucket " + bucket + " is not in the correct format");
}

std::string CassetteShelf::Version() { return engine::text::Replace(NbGameManager::AppVersion, ".", "_"); }

std::string CassetteShelf::MetadatasPath(bool download) const {
    if (OnlyUsers()) return Root() + mode + "/" + bucket;
    // Without `ProdURL`, searches and uploads share one root. Otherwise uploads go to
    // "cassettes_user", and searches read it only if `readsUploads` is set.
    const char* root = !ProdURL ? "cassettes_dev" : download && !readsUploads ? "cassettes" : "cassettes_user";
    const int variant = NbGameManager::GetExperimentValue("cassetteMetadataVariant");
    // `readsVersion` affects searches only, so a tester's uploads still go to their own version.
    // Variant 2 turns "metadata" into "metadata2", and variant 0 adds nothing.
    const std::string address =
        fmt::format("{}/{}/metadata{}/{}/{}", root, download && !readsVersion.empty() ? readsVersion : Version(),
                    variant != 0 ? std::to_string(variant) : "", mode, bucket);
    if (variant != 0)
        engine::Log::Info("A/B recording Metadata experiment has changed the path variant! New path is {}", address);
    return address;
}

std::string CassetteShelf::CountPath() { return Root() + "cassettes_user/" + Version() + "/cassetteCount"; }
