/*
 * Reads and writes the recordings that come with the game, one compressed JSON file per shelf.
 * `Load` undoes what `Pack` does and marks the entries for `TapeSelector`. The two lists run in
 * parallel: the text of an entry has the same index in `tapes`.
 */
#include "game/opponents/library/SeedRecordings.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "game/core/bundles/AssetManager.h"
#include "game/opponents/recordings/Cassette.h"
#include "game/persistence/files/Gzip.h"

// The handler covers the whole function, so a damaged file is logged and gives an empty list, like
// a missing one.
SeedRecordings SeedRecordings::Load(const CassetteShelf& shelf) try {
    const AssetManager::Text file = AssetManager::LoadTextAsset(BundleType::CassetteData, shelf.GetMetadataCacheKey());
    if (!file) return {};
    auto seeds = engine::FromJson<SeedRecordings>(Gzip::Decompress(*file));
    for (CassetteMetadata& metadata : seeds.cassette_entries) {
        metadata.isSeed = true;
        // Gives the entries the running version, so that a selector asking for this version
        // doesn't skip them.
        metadata.version = CassetteShelf::Version();
    }
    return seeds;
} catch (...) {
    engine::Log::CurrentException("Reading the recordings that come with the game");
    return {};
}

std::string SeedRecordings::TapeOf(const std::string& path) const {
    const auto index = std::ranges::find(cassette_entries, path, &CassetteMetadata::path) - cassette_entries.begin();
    // For an unknown path, `index` equals the number of entries and fails the test. The minimum
    // also covers an entry that has no text because `tapes` is shorter.
    return index < std::min(std::ssize(cassette_entries), std::ssize(tapes)) ? tapes[index] : "";
}

double SeedRecordings::HeaviestBoard() const {
    double heaviest = 0;
    for (const CassetteMetadata& metadata : cassette_entries)
        heaviest = std::max(heaviest, Cassette::Read(metadata, TapeOf(metadata.path)).HeaviestBoard());
    return heaviest;
}

std::string SeedRecordings::Pack() const { return Gzip::Compress(engine::ToJson(*this)); }

// These names are the keys in the packed files. If one changes, the files must be packed again.
void SeedRecordings::Describe(engine::Fields& f) { f("cassette_entries", cassette_entries)("tapes", tapes); }
