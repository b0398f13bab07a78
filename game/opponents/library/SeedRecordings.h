#pragma once

#include "game/opponents/library/CassetteShelf.h"
#include "game/opponents/recordings/CassetteMetadata.h"

/// The recordings of one shelf that come with the game, so that there are replays from the first day, even if the cloud
/// can't be reached. They were played by the game's own bots. To record them again, run `bin/record-seeds`.
struct SeedRecordings {
    inline static bool areOffered = true; ///< Testers can turn this off to meet only recordings from the cloud.

    std::vector<CassetteMetadata> cassette_entries;
    std::vector<std::string> tapes; ///< The text of each recording.

    /// Returns an empty list if the shelf has no recordings.
    static SeedRecordings Load(const CassetteShelf& shelf);
    /// Returns an empty text if no recording has this path.
    std::string TapeOf(const std::string& path) const;
    /// Returns the weight of the heaviest board in any recording, or 0 if there are none.
    double HeaviestBoard() const;

    // These are for the shelf's file in the bundle of recordings.
    static std::string FileName(const CassetteShelf& shelf) { return shelf.GetMetadataCacheKey() + ".gz"; }
    std::string Pack() const;

    void Describe(engine::Fields& f);
};
