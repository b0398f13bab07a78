#pragma once

#include <string>
#include <utility>

struct MatchDescription;

/// Where the recordings of one mode and one bucket, such as a range of trophies, are stored. A recording has two parts:
/// its metadata is a node of the database, and its text is a file.
///
///     cassettes/6_0/metadata/PvP/bucket_100-199/<path>      recordings/PvP/<path>
struct CassetteShelf {
    static constexpr const char* noBucket = "bucket_0_0"; ///< Used if no bucket fits.

    /// If false, uses the developers' recordings, which are separate from the players'.
    inline static bool ProdURL = true;
    // For testers: the first makes searches use players' uploads, the second the recordings of another version.
    inline static bool readsUploads = false;
    inline static std::string readsVersion;

    std::string mode;
    std::string bucket; ///< If only players' recordings are used, this is the arena or the number of wins in the event.
    /// A Feature event has its own shelves, but the texts of all of them are in one folder.
    std::string modeOfTexts = mode;

    /// Chooses the shelf by the player's trophies or arena before the match, or in a special event by their wins.
    static CassetteShelf Of(const MatchDescription& match);
    static std::string BucketName(int minTrophies, int maxTrophies);
    /// Throws `std::invalid_argument` if the text isn't the name of a bucket.
    static std::pair<int, int> GetMinMaxFromTrophyBucket(const std::string& bucket);
    /// Returns the game's version in the form used in addresses.
    static std::string Version();

    std::string GetMetadataCacheKey() const { return mode + "_" + bucket; }
    /// Returns where to search for recordings, or where players upload them.
    std::string MetadatasPath(bool download) const;
    std::string RecordingsPath(const std::string& path) const { return "recordings/" + modeOfTexts + "/" + path; }
    /// Returns the node that counts the uploads of this version.
    static std::string CountPath();
};
