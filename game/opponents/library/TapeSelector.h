#pragma once

#include "game/opponents/library/CassetteDifficulty.h"
#include "game/opponents/recordings/CassetteMetadata.h"

#include <optional>

namespace engine {
class Random;
}

/// Which of a shelf's recordings a player meets next. It reads nothing but its own fields.
struct TapeSelector {
    using Tapes = std::vector<CassetteMetadata>;

    // Which ones he may meet at all.
    std::string nickname; ///< Never himself.
    std::vector<int> disabledCards;
    std::optional<std::vector<int>> allowedCards; ///< In an event where both sides have the same.
    std::vector<int> requiredCards;
    std::optional<std::string> version;
    /// A bot of the same match, dealt as the decks of this shelf are: what a player has handed in is passed over when
    /// it is far stronger. Without a deck it sets no bound.
    MatchSide bot;
    /// For testers: paths or uuids between commas. No other rule holds then.
    std::string ids;

    // Which of these.
    std::string previousMatchupRecordingID;
    std::vector<std::string> recordingIdHistory;
    CassetteDifficulty difficulty = CassetteDifficulty::Normal;
    bool streakModifiesCassetteSelection = true;
    int topEasyOrHardTapes = 5; ///< A streak draws among so many at that end.
    bool useWavesForDifficulty = false;
    bool usePinchTapes = true;
    bool onlyFaceUserCassettes = false; ///< Those that have hardly been played come first.

    Tapes PruneMetadatas(Tapes tapes) const;
    /// The hardest first.
    static Tapes SortTapes(Tapes tapes, bool useWavesForDifficulty);

    struct Selection {
        std::optional<CassetteMetadata> tape;
        bool needsToResetRecordingIdHistory = false; ///< He has met nearly all of them.
    };
    Selection SelectTape(Tapes tapes, engine::Random& chance) const;

private:
    bool MeetsOnlyShipped(const Tapes& tapes, engine::Random& chance) const;
    bool IsFarStrongerThanBot(const CassetteMetadata& tape) const;
    /// None for one that he may meet.
    const char* ReasonToSkip(const CassetteMetadata& tape) const;
    std::optional<CassetteMetadata> Draw(Tapes sorted, engine::Random& chance) const;
};
