#pragma once

#include "engine/core/Random.h"
#include "game/opponents/library/SeedRecordings.h"
#include "game/opponents/matchups/TrophyMatchmaking.h"
#include "game/opponents/recordings/Cassette.h"
#include "tests/support/MatchDriver.h"

/// Lets the game's bots play the recordings of one trophy bucket. In the buckets of beginners each is tried against
/// the scripted beginner, and the next one is played better or worse, until he wins as often as he is meant to. So
/// they stay easy whatever becomes of cards and waves.
class SeedStudio {
public:
    static constexpr int perBucket = 12, partnersPerBucket = 4;
    static constexpr int takesForPinch =
        3; ///< Besides, the longest of so many waits for who keeps winning with one deck.
    /// The recorded side has lives without end, and plays on for so long after it would have lost. Nobody takes over
    /// the board near a recording's end, so that end must lie beyond the player's match.
    static constexpr int wavesAfterDefeat = 8;
    // How often the beginner is to win: where he plays his first matches, and later. The second lies below a half,
    // since some of his later matches are still in the first buckets.
    static constexpr double firstShare = 0.85, laterShare = 0.55, tolerance = 0.025;
    /// So many of a bucket's recordings are slow whatever the share: who never upgrades can't beat the others, however
    /// often the scripted beginner does.
    static constexpr int gentleAmongFirst = perBucket / 2, gentleAmongLater = perBucket / 3;
    static constexpr int trialsEach = 10, maxRetakes = 8;

    /// Of duels, or of co-op.
    SeedStudio(MatchDriver& driver, const TrophyBracket& bucket, MatchType type);

    SeedRecordings Record();
    /// The opponent of a newcomer's second duel: slow, and yet he holds until the first boss.
    Cassette RecordGentleOpponent();
    /// Of the trials against these. None where there are no trials.
    static std::optional<double> BeginnersShare(const std::vector<CassetteMetadata>& recordings);

private:
    std::vector<Cassette> RecordOpponents();
    std::vector<Cassette> RecordPartners();
    std::vector<Cassette> RecordForBeginners();
    Cassette RecordOne(int skill);
    /// None when the recorded side was beaten before its second boss, or a wave never ended, unless any will do.
    std::optional<Cassette> TryToRecord(int skill, bool anyWillDo);
    /// Answers in how many of the trials the first boss came.
    int TryAgainstBeginner(Cassette& cassette, int trials = trialsEach);
    MatchDescription DescribeDuel();
    bool HasFirstMatches() const;

    MatchDriver& driver;
    const TrophyBracket bucket;
    const MatchType type;
    bool recordsPinch = false;
    const TrophyMatchmakingLoadoutCatalog decks = TrophyMatchmakingLoadoutCatalog::LoadLoadoutCatalog(type);
    engine::Random chance;
};
