#pragma once

#include "game/opponents/recordings/CassetteMetadata.h"

/// One line of a recording.
struct Record {
    int wave = 0; ///< -1 before the first.
    float timeSinceWaveStart = 0;
    std::string action; ///< `Recorded::Parse` reads it.

    bool IsAtTimeOf(const Record& other) const {
        return wave == other.wave && timeSinceWaveStart == other.timeSinceWaveStart;
    }
    std::string ToTxt() const;
};

/// All that one side did in a match, and what its bosses did. As a text:
///
///     3#12.5,Merge:1,7,1,8,5,8
///     Boss rolls:Golem,Dragon,,,,,
///     Boss target nodes v2:*,*,4,11
///     Preboss HPs:320,0
struct Cassette {
    // Far beyond any match, and little enough for any device.
    static constexpr std::size_t largestText = 10 * 1024 * 1024, longestAction = 300;
    static constexpr std::size_t maxRecords = 50'000, maxRecordsAtOnce = 200;

    CassetteMetadata metadata;
    std::vector<Record> records;
    std::vector<std::string> bossTitlesToRoll;
    std::vector<std::vector<int>> bossTargetsV2; ///< The nodes that the boss of each round attacked.
    std::vector<int> legacyBossTargets;          ///< Old recordings have one list for all rounds.
    std::vector<int> prebossHPs;                 ///< What had merged into the boss of each round.

    std::string GenerateRecordingContent() const;
    /// The most that its towers ever weigh together. One weighs as much as the two that were merged into it.
    double HeaviestBoard() const;
    /// Checks every value of both halves, which may come from anybody. One that no match could have written refuses
    /// the whole: it throws `std::invalid_argument`.
    static Cassette Read(CassetteMetadata metadata, std::string_view text);
};
