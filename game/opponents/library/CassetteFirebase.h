#pragma once

#include "game/core/singletons/Singleton.h"
#include "game/opponents/library/CassetteShelf.h"
#include "game/opponents/recordings/Cassette.h"
#include "services/Service.h"

#include <map>

/// Keeps recordings in the cloud, and finds them there and among those that came with the game. Nothing here holds up
/// a frame, every question is answered once, and what fails is logged and not tried again.
class CassetteFirebase : public Singleton<CassetteFirebase> {
public:
    static constexpr int MaxUserCassettes = 10'000; ///< For one version of the game.
    static constexpr std::int64_t CacheTimeTicks = 15 * engine::Clock::ticksPerMinute;
    static constexpr float maxWaitSeconds = 10; ///< For the cloud to be ready, and for each of its answers.

    using Metadatas = std::vector<CassetteMetadata>;
    /// Those of a shelf that pass their check; at once while the last answer is fresh. When the cloud can't be
    /// reached, those that came with the game. None when there are none of these either.
    void GetMetadatas(const CassetteShelf& shelf, std::function<void(const std::optional<Metadatas>&)> done);
    std::optional<Metadatas> TryGetMetadatasInstantly(const CassetteShelf& shelf) const;
    /// Where only players' recordings are played: the shelf is known, has room, and not too many of this player's.
    bool PassesUserCassettesOnlyRecordConditions(const CassetteShelf& shelf, const std::string& nickname) const;
    void ResetMetadataCache() { metadataCache.clear(); }

    /// An empty text means that the cloud has none. A failure says nothing about that.
    void GetRecording(const CassetteMetadata& metadata, const CassetteShelf& shelf,
                      services::Callback<std::string> done);

    /// False when the cloud has none; a failure when it can't be asked.
    void RecordingExists(const CassetteMetadata& metadata, const CassetteShelf& shelf, services::Callback<bool> done);

    /// Hands it in. The backend shows it to other players.
    void AddCassette(Cassette cassette, const CassetteShelf& shelf);

    // For one that `GetMetadatas` has found.
    void RemoveCassette(const CassetteMetadata& metadata, const CassetteShelf& shelf);
    void UpdateLastPlayed(const CassetteMetadata& metadata);
    void AddWinLose(bool win, const CassetteMetadata& metadata);

private:
    engine::Routine FetchMetadatas(CassetteShelf shelf, std::function<void(const std::optional<Metadatas>&)> done);
    static engine::Routine Download(std::string address, services::Callback<std::string> done);
    engine::Routine Upload(Cassette cassette, CassetteShelf shelf);

    std::map<std::string, Metadatas> metadataCache;
    std::int64_t metadataCacheTicks = 0; ///< Of the last answer, for any shelf.
};
