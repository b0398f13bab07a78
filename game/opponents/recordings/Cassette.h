#pragma once

#include "game/opponents/recordings/CassetteMetadata.h"

/// An action in a recording.
struct Record {
    int wave = 0; ///< -1 before the first wave.
    float timeSinceWaveStart = 0;
    std::string action; ///< Read by `Recorded::Parse`.

    bool IsAtTimeOf(const Record& other) const {
        return wave == other.wave && timeSinceWaveStart == other.timeSinceWaveStart;
    }
    std::string ToTxt() const;
};

/// What one side did in a match, and what its bosses did. As text:
///
///     3#12.5,Merge:1,7,1,8,5,8
///     Boss rolls:Golem,Dragon,,,,,
///     Boss target nodes v2:*,*,4,11
///     Preboss HPs:320,0
struct Cassette {
    // These limits are far above any real match, but small enough for any device.
    static constexpr std::size_t largestText = 10 * 1024 * 1024, longestAction = 300;
    static constexpr std::size_t maxRecords = 50'000, maxRecordsAtOnce = 200;

    CassetteMetadata metadata;
    std::vector<Record> records;
    std::vector<std::string> bossTitlesToRoll;
    std::vector<std::vector<int>> bossTargetsV2; ///< The nodes that the boss of each round attacked.
    std::vector<int> legacyBossTargets;          ///< Old recordings have one list for all rounds.
    std::vector<int> prebossHPs;                 ///< The hit points that had merged into the boss of each round.

    std::string GenerateRecordingContent() const;
    /// Returns the greatest total weight of the towers at any time. A tower weighs as much as the two merged into it.
    double HeaviestBoard() const;
    /// Reads a recording, which can come from anybody. Throws `std::invalid_argument` if it isn't valid.
    static Cassette Read(CassetteMetadata metadata, std::string_view text);
};
