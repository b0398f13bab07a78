#pragma once

#include "game/opponents/library/CassetteShelf.h"
#include "game/opponents/recordings/CassetteMetadata.h"

/// The recordings of one shelf that come with the game, so that there are replays from the first day and without a
/// connection. The game's own bots have played them: `bin/record-seeds` makes them anew.
struct SeedRecordings {
    inline static bool areOffered = true; ///< Off for testers who want to meet only what the cloud has.

    std::vector<CassetteMetadata> cassette_entries;
    std::vector<std::string> tapes; ///< The text of each.

    /// Empty when the shelf has none.
    static SeedRecordings Load(const CassetteShelf& shelf);
    /// Empty when none has this path.
    std::string TapeOf(const std::string& path) const;
    /// Of all that they fill; 0 without any.
    double HeaviestBoard() const;

    // The shelf's file in the bundle of recordings.
    static std::string FileName(const CassetteShelf& shelf) { return shelf.GetMetadataCacheKey() + ".gz"; }
    std::string Pack() const;

    void Describe(engine::Fields& f);
};
