#pragma once

#include "game/core/singletons/Singleton.h"
#include "game/opponents/library/CassetteShelf.h"
#include "game/opponents/recordings/Cassette.h"
#include "services/Service.h"

#include <map>

/// Stores recordings in the cloud, and finds them there and among those that come with the game. Failures are logged,
/// but not retried.
class CassetteFirebase : public Singleton<CassetteFirebase> {
public:
    /// If the cloud has this many recordings by players for the game's version, no more are uploaded.
    static constexpr int MaxUserCassettes = 10'000;
    static constexpr std::int64_t CacheTimeTicks = 15 * engine::Clock::ticksPerMinute;
    /// Limits the wait for the cloud to be ready, and the wait for each of its answers.
    static constexpr float maxWaitSeconds = 10;

    using Metadatas = std::vector<CassetteMetadata>;
    /// Lists the valid recordings of a shelf, immediately if the last answer is recent. If the cloud can't be reached,
    /// lists only those that come with the game, or passes nothing if there are none.
    void GetMetadatas(const CassetteShelf& shelf, std::function<void(const std::optional<Metadatas>&)> done);
    std::optional<Metadatas> TryGetMetadatasInstantly(const CassetteShelf& shelf) const;
    /// Returns whether the shelf has room for a recording of this player. If players only meet players' recordings, at
    /// most a fifth of the shelf may already be by this player. Returns false if the shelf's list isn't in the cache.
    bool PassesUserCassettesOnlyRecordConditions(const CassetteShelf& shelf, const std::string& nickname) const;
    void ResetMetadataCache() { metadataCache.clear(); }

    /// Passes the recording's text. It is empty if the cloud doesn't have the recording. If the cloud can't be asked,
    /// passes a failure.
    void GetRecording(const CassetteMetadata& metadata, const CassetteShelf& shelf,
                      services::Callback<std::string> done);

    /// Passes false if the cloud doesn't have the recording, and a failure if the cloud can't be asked.
    void RecordingExists(const CassetteMetadata& metadata, const CassetteShelf& shelf, services::Callback<bool> done);

    /// Uploads a recording. The backend can then offer it to other players.
    void AddCassette(Cassette cassette, const CassetteShelf& shelf);

    // These are for recordings that `GetMetadatas` has found.
    void RemoveCassette(const CassetteMetadata& metadata, const CassetteShelf& shelf);
    void UpdateLastPlayed(const CassetteMetadata& metadata);
    void AddWinLose(bool win, const CassetteMetadata& metadata);

private:
    engine::Routine FetchMetadatas(CassetteShelf shelf, std::function<void(const std::optional<Metadatas>&)> done);
    static engine::Routine Download(std::string address, services::Callback<std::string> done);
    engine::Routine Upload(Cassette cassette, CassetteShelf shelf);

    std::map<std::string, Metadatas> metadataCache;
    std::int64_t metadataCacheTicks = 0; ///< The time of the last answer for any shelf.
};
