#pragma once

#include "game/opponents/library/CassetteDifficulty.h"
#include "game/opponents/recordings/CassetteMetadata.h"

#include <optional>

namespace engine {
class Random;
}

/// Chooses which recording of a shelf the player meets next, by the rules in its fields.
struct TapeSelector {
    using Tapes = std::vector<CassetteMetadata>;

    // These decide which recordings the player can meet.
    std::string nickname; ///< The player's own name, whose recordings are skipped.
    std::vector<int> disabledCards;
    std::optional<std::vector<int>> allowedCards; ///< For an event in which both sides have the same cards.
    std::vector<int> requiredCards;
    std::optional<std::string> version;
    /// A bot for the same match. If it has a deck, players' recordings that are much stronger than it are skipped.
    MatchSide bot;
    /// For testers: paths or uuids separated by commas. If set, the rules above don't apply.
    std::string ids;

    // These decide which of the possible recordings is chosen.
    std::string previousMatchupRecordingID;
    std::vector<std::string> recordingIdHistory;
    CassetteDifficulty difficulty = CassetteDifficulty::Normal;
    bool streakModifiesCassetteSelection = true;
    /// A hard or easy opponent is drawn from this many of the hardest or easiest recordings.
    int topEasyOrHardTapes = 5;
    bool useWavesForDifficulty = false;
    bool usePinchTapes = true;
    /// If true, recordings that few players have met are chosen first.
    bool onlyFaceUserCassettes = false;

    Tapes PruneMetadatas(Tapes tapes) const;
    /// Sorts the hardest recordings first.
    static Tapes SortTapes(Tapes tapes, bool useWavesForDifficulty);

    struct Selection {
        std::optional<CassetteMetadata> tape;
        bool needsToResetRecordingIdHistory = false; ///< True if the player has met nearly all candidates.
    };
    Selection SelectTape(Tapes tapes, engine::Random& chance) const;

private:
    bool MeetsOnlyShipped(const Tapes& tapes, engine::Random& chance) const;
    bool IsFarStrongerThanBot(const CassetteMetadata& tape) const;
    /// Returns why the player can't meet the recording, or nullptr if they can.
    const char* ReasonToSkip(const CassetteMetadata& tape) const;
    std::optional<CassetteMetadata> Draw(Tapes sorted, engine::Random& chance) const;
};
