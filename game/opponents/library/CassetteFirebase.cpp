/*
 * Keeps lists of recordings in a cloud database and their texts in file storage, with a cache in
 * memory for the lists. Listing, downloading and uploading are routines that wait for the cloud to
 * start, ask with a time limit and turn a missing cloud into an ordinary failed answer. A fetched
 * list merges the recordings that come with the game with the cloud's entries and gives each its
 * `address`. Removal and the counters rely on that address and do nothing without it.
 */
#include "game/opponents/library/CassetteFirebase.h"

#include "engine/core/Json.h"
#include "game/core/NbGameManager.h"
#include "game/core/utilities/WaitAtMost.h"
#include "game/opponents/library/SeedRecordings.h"
#include "services/cloud/CloudApp.h"
#include "services/database/Database.h"
#include "services/storage/FileStorage.h"

#include <nlohmann/json.hpp>

using namespace services;
using Json = nlohmann::ordered_json;

static const engine::Registered<CassetteFirebase> registeredCassetteFirebase;

namespace {

using Metadatas = CassetteFirebase::Metadatas;
using Stored = std::optional<std::string>;

// Also stops waiting when the cloud turns out to be unavailable. It returns no result, because
// `AskCloud` checks again and answers with an error.
engine::Routine WaitForInit() {
    const auto isDecided = [] { return CloudApp::Instance().IsInitialized() || CloudApp::Instance().IsUnavailable(); };
    if (!isDecided()) co_await WaitAtMost(CassetteFirebase::maxWaitSeconds, isDecided);
    if (!CloudApp::Instance().IsInitialized())
        engine::Log::Warning("CassetteFirebase could not initialize in requested time!");
}

/// Sends a request to the cloud, and lets a routine wait for the answer. Call this after `WaitForInit`.
template <class T> AnswerAwaiter<T> AskCloud(const std::function<void(Callback<T>)>& question) {
    const bool isThere = CloudApp::Instance().IsInitialized();
    return WaitAtMost(CassetteFirebase::maxWaitSeconds, Ask<T>([&](Callback<T> done) {
                          // An error passed here reaches the caller like one from the cloud, so
                          // callers have a single failure path.
                          if (isThere) question(std::move(done));
                          else done({std::nullopt, "The cloud is unavailable"});
                      }));
}

// The answer has two layers: without an outer value the request failed, and without an inner one
// the node doesn't exist.
AnswerAwaiter<Stored> ReadNode(const std::string& node) {
    return AskCloud<Stored>([&](auto done) { Database::Instance().Read(node, done); });
}
AnswerAwaiter<Nothing> WriteAll(const Database::Changes& changes) {
    return AskCloud<Nothing>([&](auto done) { Database::Instance().WriteAll(changes, done); });
}
AnswerAwaiter<Stored> ReadFile(const std::string& address) {
    return AskCloud<Stored>([&](auto done) { FileStorage::Instance().Download(address, Cassette::largestText, done); });
}

template <class T> Callback<T> WarnOfFailure(const char* what) {
    // Just the pointer is kept, so `what` must outlive the request, as a string literal does.
    return [what](const Answer<T>& answer) {
        if (!answer) engine::Log::Warning("{}: {}", what, answer.error);
    };
}

/// Reads a counter. Anything but a count is read as 0.
std::int64_t CountOf(const Json& value, std::int64_t most) {
    // Negative and fractional numbers fail this test and give 0. The limit is applied before the
    // cast, since a large unsigned value might not fit: with `highestCount`, 5,000,000,000 becomes
    // 1,000,000,000. `most` must not be negative, as it is converted to unsigned.
    if (value.is_number_unsigned())
        return static_cast<std::int64_t>(std::min<std::uint64_t>(value.get<std::uint64_t>(), most));
    if (!value.is_null()) engine::Log::Warning("Could not cast {} to int", value.type_name());
    return 0;
}
std::int64_t CountIn(const Stored& json, std::int64_t most) {
    // A missing node is read as `null` and gives 0 without a warning. Malformed text doesn't throw
    // here, but gives 0 with a warning.
    return CountOf(Json::parse(json.value_or("null"), nullptr, false), most);
}

// An `int` goes up to about 2.1 billion, so a count at this limit can still be added to a
// recording's own.
constexpr int highestCount = 1'000'000'000;

/// Adds the counters from the cloud to a recording that comes with the game.
void AddCounters(CassetteMetadata& seed, const Json& node) {
    if (!node.is_object()) return;
    seed.player_wins += static_cast<int>(CountOf(node.value("player_wins", Json()), highestCount));
    seed.player_loses += static_cast<int>(CountOf(node.value("player_loses", Json()), highestCount));
}

// The handler covers the whole function, so a bad entry is logged and left out while the rest of
// the list survives.
void AddParsed(Metadatas& list, const std::string& key, const Json& node, const std::string& address) try {
    CassetteMetadata metadata;
    // Set before the visit, so that cards named in the node can replace the defaults.
    if (node.contains("arena")) metadata.CardIds = CassetteMetadata::DefaultCards(node.at("arena"));
    engine::JsonReader(node).Root().Visit(metadata);
    if (metadata.path.empty())
        return engine::Log::Warning("Metadata {} in ref {} has no path! (Is it cached but missing?)", key, address);
    // The address is later built from the path. If it differed from the key, removals and counters
    // would go to another node.
    if (metadata.path != key) throw std::invalid_argument("Its path differs from its key");
    metadata.Check();
    metadata.pinch = false; // only trusted if the recording comes with the game
    list.push_back(std::move(metadata));
} catch (const std::exception& failure) {
    engine::Log::Warning("Could not parse cassette {}: {}", key, failure.what());
}

void AddChildren(Metadatas& list, const std::string& json, const std::string& address) {
    const Json children = Json::parse(json, nullptr, false);
    if (!children.is_object()) return;
    for (const auto& [key, node] : children.items()) {
        // A key that is already listed belongs to a recording that comes with the game. Its node
        // adds to the counters and isn't parsed as a recording.
        const auto seed = std::ranges::find(list, key, &CassetteMetadata::path);
        if (seed != list.end()) AddCounters(*seed, node);
        else AddParsed(list, key, node, address);
    }
}

} // namespace

// ---------------------------------------------------------------- finding

std::optional<Metadatas> CassetteFirebase::TryGetMetadatasInstantly(const CassetteShelf& shelf) const {
    const auto cached = metadataCache.find(shelf.GetMetadataCacheKey());
    // A list that is exactly 15 minutes old counts as expired.
    if (cached == metadataCache.end() || NbGameManager::GetUtcNowTicks() - metadataCacheTicks >= CacheTimeTicks)
        return std::nullopt;
    return cached->second;
}

void CassetteFirebase::GetMetadatas(const CassetteShelf& shelf,
                                    std::function<void(const std::optional<Metadatas>&)> done) {
    // `done` may run before this returns or much later, so callers have to be ready for both.
    if (const auto cached = TryGetMetadatasInstantly(shelf)) done(cached);
    else StartRoutine(FetchMetadatas(shelf, std::move(done)));
}

// The parameters are copies because the routine goes on after its caller has returned.
engine::Routine CassetteFirebase::FetchMetadatas(CassetteShelf shelf,
                                                 std::function<void(const std::optional<Metadatas>&)> done) {
    const std::string address = shelf.MetadatasPath(true);
    co_await WaitForInit();
    const Answer<Stored> node = co_await ReadNode(address);

    // These have to be in the list before `AddChildren` looks for matching keys.
    Metadatas list = SeedRecordings::areOffered ? SeedRecordings::Load(shelf).cassette_entries : Metadatas();
    if (!node) engine::Log::Warning("Could not fetch metadatas - {}", node.error);
    else if (*node.value) AddChildren(list, **node.value, address);
    // Recordings that come with the game get an address too, so that their wins and losses can be
    // counted in the cloud.
    for (CassetteMetadata& metadata : list) metadata.address = address + "/" + metadata.path;
    // A failed answer isn't cached, so the next request asks the cloud again. The copy is made
    // here because `list` is moved away below.
    if (node) {
        metadataCache[shelf.GetMetadataCacheKey()] = list;
        metadataCacheTicks = NbGameManager::GetUtcNowTicks();
    }
    // An empty list means that the cloud answered and there is nothing. No list means that it
    // failed and the game has none of its own.
    done(node || !list.empty() ? std::optional(std::move(list)) : std::nullopt);
}

bool CassetteFirebase::PassesUserCassettesOnlyRecordConditions(const CassetteShelf& shelf,
                                                               const std::string& nickname) const {
    const std::optional<Metadatas> list = TryGetMetadatasInstantly(shelf);
    // A shelf is full at 50 recordings for Coop and at 25 otherwise. Those that come with the game
    // count too if they are offered.
    if (!list || list->size() >= (shelf.mode == "Coop" ? 50u : 25u)) return false;
    // The division rounds down. With 20 recordings, a player who has 4 of them may add another,
    // but one who has 5 may not. With fewer than 5 recordings, the player may not have any there
    // yet.
    return !NbGameManager::settings.onlyFaceUserCassettes ||
           std::ssize(*list) / 5 >= std::ranges::count(*list, nickname, &CassetteMetadata::player_name);
}

void CassetteFirebase::GetRecording(const CassetteMetadata& metadata, const CassetteShelf& shelf,
                                    Callback<std::string> done) {
    // For a recording that comes with the game, `done` runs before this returns and the cloud
    // isn't asked.
    if (metadata.isSeed) done({SeedRecordings::Load(shelf).TapeOf(metadata.path)});
    else StartRoutine(Download(shelf.RecordingsPath(metadata.path), std::move(done)));
}

void CassetteFirebase::RecordingExists(const CassetteMetadata& metadata, const CassetteShelf& shelf,
                                       Callback<bool> done) {
    // This loads the whole text, so it costs as much as getting the recording.
    GetRecording(metadata, shelf, [done = std::move(done)](const Answer<std::string>& text) {
        done({text ? std::optional(!text.value->empty()) : std::nullopt, text.error});
    });
}

engine::Routine CassetteFirebase::Download(std::string address, Callback<std::string> done) {
    co_await WaitForInit();
    const Answer<Stored> file = co_await ReadFile(address);
    if (!file) engine::Log::Warning("Recording at path {} had an error: {}", address, file.error);
    // A missing file becomes an empty text, while a failed request stays a failure.
    // `CassetteFinder` depends on the difference: it may remove a recording whose text is empty,
    // but not one that it couldn't load.
    done({file ? Stored(file.value->value_or("")) : std::nullopt, file.error});
}

// ---------------------------------------------------------------- adding and removing

void CassetteFirebase::AddCassette(Cassette cassette, const CassetteShelf& shelf) {
    // Without a bucket, the recording is dropped silently.
    if (shelf.bucket != CassetteShelf::noBucket) StartRoutine(Upload(std::move(cassette), shelf));
}

engine::Routine CassetteFirebase::Upload(Cassette cassette, CassetteShelf shelf) {
    // Refers to the routine's own copy, so it stays valid across the waits.
    const CassetteMetadata& metadata = cassette.metadata;
    co_await WaitForInit();
    if (metadata.userRecording) {
        const Answer<Stored> count = co_await ReadNode(CassetteShelf::CountPath());
        // If the count can't be read, nothing is uploaded. A count that doesn't exist yet is read
        // as 0 and lets the upload through.
        if (!count) co_return engine::Log::Warning("Error adding new cassette: {}", count.error);
        if (CountIn(*count.value, highestCount) >= MaxUserCassettes)
            co_return engine::Log::Warning(
                "Not uploading user cassette as the user cassette limit has already been reached for this version!");
    }
    // `FetchMetadatas` passes `true` here instead, so keep the two calls apart when changing
    // paths.
    const std::string place = shelf.MetadatasPath(false);
    // The entry and the text go out in one request, under the same path name, by which
    // `GetRecording` later finds the text.
    const Answer<Nothing> written =
        co_await WriteAll(Database::Changes()
                              .Set(place + "/" + metadata.path, engine::ToJson(metadata))
                              .Upload(shelf.RecordingsPath(metadata.path), cassette.GenerateRecordingContent()));
    if (!written) co_return engine::Log::Warning("Exception adding cassette: {}", written.error);
    engine::Log::Info("Cassette {} uploaded to {}", metadata.path, place);
}

void CassetteFirebase::RemoveCassette(const CassetteMetadata& metadata, const CassetteShelf& shelf) {
    if (metadata.isSeed || metadata.address.empty()) return;
    engine::Log::Info("Deleting metadata {}", metadata.path);
    // The two deletions don't wait for each other, and a failure of one is logged without stopping
    // the other.
    Database::Instance().Delete(metadata.address, WarnOfFailure<Nothing>("Exception deleting cassette metadata"));
    FileStorage::Instance().Delete(shelf.RecordingsPath(metadata.path),
                                   WarnOfFailure<Nothing>("Exception deleting recording"));
    // Without this, the recording would still be offered until the cached list expires. The lambda
    // copies the path, because `metadata` may itself be an element of the list that is being
    // changed.
    if (const auto cached = metadataCache.find(shelf.GetMetadataCacheKey()); cached != metadataCache.end())
        std::erase_if(cached->second, [path = metadata.path](const auto& each) { return each.path == path; });
}

// ---------------------------------------------------------------- counters

void CassetteFirebase::UpdateLastPlayed(const CassetteMetadata& metadata) {
    // This doesn't wait for the cloud: if it isn't ready, the update is dropped.
    if (metadata.address.empty() || !CloudApp::Instance().IsInitialized()) return;
    const auto moveOn = [now = NbGameManager::GetUtcNowTicks()](const Stored& json) -> Stored {
        // The time can't move backwards. With `now` at 500, a stored 300 is replaced by 500, but a
        // stored 900 is read as 500 and gives no new value.
        return CountIn(json, now) < now ? Stored(std::to_string(now)) : std::nullopt;
    };
    Database::Instance().Transact(metadata.address + "/last_played", moveOn,
                                  WarnOfFailure<bool>("Error updating last played"));
}

void CassetteFirebase::AddWinLose(bool win, const CassetteMetadata& metadata) {
    if (metadata.address.empty() || !CloudApp::Instance().IsInitialized()) return;
    // Works from the stored value inside a transaction, so that results from several players at
    // once are all counted. A node that doesn't exist yet starts at 1.
    const auto addOne = [](const Stored& json) -> Stored { return std::to_string(CountIn(json, highestCount) + 1); };
    // For a recording that comes with the game, `AddCounters` later adds this number to its own.
    Database::Instance().Transact(metadata.address + (win ? "/player_wins" : "/player_loses"), addOne,
                                  WarnOfFailure<bool>("Transaction failed"));
}
