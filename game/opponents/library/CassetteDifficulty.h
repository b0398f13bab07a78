#pragma once

#include <string>
#include <vector>

namespace engine {
class Fields;
}

enum class CassetteDifficulty {
    Easy,
    Hard,
    Pinch, ///< Hard, and meant for players who keep winning with the same deck.
    Normal
};

/// After how many wins or losses in a row the opponents get harder or easier, for one range of trophies (a bucket).
struct BucketStreakInfo {
    int trophyBracketMin = 0, trophyBracketMax = 0;
    int loseStreakBeforeEasyCassette = 3, winStreakBeforeHardCassette = 3;
    /// If true, compares recordings by the wave that they reached, instead of by players' results against them.
    bool useWavesForDifficulty = false;
    int sameDeckBeforePinchCassette = 3;

    /// Returns the bucket's row of the published table, or one with default values if there is none.
    static BucketStreakInfo Of(const std::string& bucket);
    /// Returns the difficulty of the player's next duel. May use up one of the easy duels that the player is owed.
    CassetteDifficulty GetCassetteDifficulty() const;

    void Describe(engine::Fields& f);
};
