#pragma once

#include <string>
#include <utility>

struct MatchDescription;

/// Where the recordings of one mode and one band of trophies lie. Each has two halves: its metadata is a node of the
/// database, its text a file.
///
///     cassettes/6_0/metadata/PvP/bucket_100-199/<path>      recordings/PvP/<path>
struct CassetteShelf {
    static constexpr const char* noBucket = "bucket_0_0"; ///< For trophies that no deck of the bots is made for.

    /// Developers keep their recordings apart from the players'.
    inline static bool ProdURL = true;
    // For testers: recordings are looked for where players hand them in, or among those of another version.
    inline static bool readsUploads = false;
    inline static std::string readsVersion;

    std::string mode;
    std::string bucket; ///< Where only players' recordings are played, the arena or the wins in the event.
    /// A Feature event has shelves of its own, but the texts of all of them lie together.
    std::string modeOfTexts = mode;

    /// By the trophies with which the player goes into the match; in a special event by his wins.
    static CassetteShelf Of(const MatchDescription& match);
    static std::string BucketName(int minTrophies, int maxTrophies);
    /// Throws `std::invalid_argument` on any other text than a bucket's.
    static std::pair<int, int> GetMinMaxFromTrophyBucket(const std::string& bucket);
    /// The game's, as addresses write it.
    static std::string Version();

    std::string GetMetadataCacheKey() const { return mode + "_" + bucket; }
    /// Where recordings are looked for, or where players hand them in.
    std::string MetadatasPath(bool download) const;
    std::string RecordingsPath(const std::string& path) const { return "recordings/" + modeOfTexts + "/" + path; }
    /// The node that counts what players have handed in with this version.
    static std::string CountPath();
};
