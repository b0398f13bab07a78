#pragma once

#include <string>
#include <vector>

namespace engine {
class Fields;
}

enum class CassetteDifficulty {
    Easy,
    Hard,
    Pinch, ///< Hard, and made to trouble a player who keeps winning with one deck.
    Normal
};

/// After how many wins or losses in a row the opponents of a bucket get harder or easier.
struct BucketStreakInfo {
    int trophyBracketMin = 0, trophyBracketMax = 0;
    int loseStreakBeforeEasyCassette = 3, winStreakBeforeHardCassette = 3;
    bool useWavesForDifficulty = false; ///< A recording is hard by how far it got, not by how often it has won.
    int sameDeckBeforePinchCassette = 3;

    /// Its row of the published table; these defaults where there is none.
    static BucketStreakInfo Of(const std::string& bucket);
    /// For the player's next duel. An easy one uses up one of those that he is owed.
    CassetteDifficulty GetCassetteDifficulty() const;

    void Describe(engine::Fields& f);
};
