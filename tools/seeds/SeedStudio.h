#pragma once

#include "engine/core/Random.h"
#include "game/opponents/library/SeedRecordings.h"
#include "game/opponents/matchups/TrophyMatchmaking.h"
#include "game/opponents/recordings/Cassette.h"
#include "tests/support/MatchDriver.h"

/// Creates the recordings of one trophy bucket, by letting the game's bots play. In the beginners' buckets, it tests
/// recordings against a beginner bot, and plays later ones better or worse, so that this bot wins the intended share.
class SeedStudio {
public:
    static constexpr int perBucket = 12, partnersPerBucket = 4;
    /// The longest of this many recordings is added for players who keep winning with the same deck.
    static constexpr int takesForPinch = 3;
    /// How many more waves the recorded side plays after it would have lost a duel, with endless lives. When the replay
    /// of a duel ends, no bot takes over the board, so the recording must be longer than the player's match.
    static constexpr int wavesAfterDefeat = 8;
    // The share of matches that the beginner bot should win against a bucket's recordings: `firstShare` in the
    // buckets of a player's first matches, `laterShare` in the other beginners' buckets. Beginners win more than
    // `laterShare` of their later matches, because some of these still take place in the first buckets.
    static constexpr double firstShare = 0.85, laterShare = 0.55, tolerance = 0.025;
    /// How many recordings of a beginners' bucket are always slow, so that players who never upgrade have a chance.
    static constexpr int gentleAmongFirst = perBucket / 2, gentleAmongLater = perBucket / 3;
    static constexpr int trialsEach = 10, maxRetakes = 8;

    /// Records duels or co-op matches, depending on `type`.
    SeedStudio(MatchDriver& driver, const TrophyBracket& bucket, MatchType type);

    SeedRecordings Record();
    /// Records the opponent of a new player's second duel: slow, but still in the match when the first boss comes.
    Cassette RecordGentleOpponent();
    /// Returns how often the beginner has won against these recordings, or nothing if they weren't tested.
    static std::optional<double> BeginnersShare(const std::vector<CassetteMetadata>& recordings);

private:
    std::vector<Cassette> RecordOpponents();
    std::vector<Cassette> RecordPartners();
    std::vector<Cassette> RecordForBeginners();
    Cassette RecordOne(int skill);
    /// Returns nothing if the recorded side lost too early or a wave never ended. With `anyWillDo`, always records.
    std::optional<Cassette> TryToRecord(int skill, bool anyWillDo);
    /// Tests a recording against the beginner. Returns the number of matches in which the first boss has come.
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
