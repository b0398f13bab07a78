#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/battle/match/MatchResult.h"
#include "game/battle/match/flow/MatchStatistics.h"

#include <array>
#include <optional>

/// Plays many matches between bots, without a window. Each match depends only on its seed, so the results are the same
/// for any number of processes.
struct League {
    struct Entrant {
        std::string driver = "GoapManager";
        std::vector<int> deck; ///< Missing cards, up to five, are drawn for each match.
        int levelsAhead = 0;   ///< How many levels its cards have above `level`.
    };
    using Deck = std::array<int, MatchSide::deckSize>;
    /// Trivially copyable, so that it can be passed between processes.
    struct Played {
        std::uint32_t seed = 0;
        int arena = 0;
        MatchResult result = MatchResult::None; ///< From the lower side's view. `None` if the match was aborted.
        float seconds = 0;
        int wave = 0;
        int errors = 0; ///< The number of errors in the log.
        Deck lowerDeck{}, upperDeck{};
        int leadChanges = 0;
        bool isComeback = false; ///< Whether the winner had fewer lives than the loser at some point.
        bool endedByBoss = false;
        bool fellAtOnce = false; ///< Whether the loser lost all lives within two seconds.
        /// The highest number of stars that a tower has reached on the upper and on the lower board.
        std::array<int, 2> mostStars{};
        float furthestShare = 0; ///< The largest part of its path that a creep has walked in the first minute.
        float longestCalm = 0;   ///< The longest time, in seconds, in which no creep was past a fifth of its path.
        std::array<TDCore::MatchStatistics::CardDamage, 12> lowerDamage{}; ///< Only filled if `countsVariants` is true.
        int bossesMet = 0;
        std::array<std::array<char, 24>, 12> bosses{}; ///< The titles of the first bosses.
    };

    int matches = 100;
    std::uint32_t firstSeed = 1;
    int jobs = 1;
    MatchType type = MatchType::New;
    Entrant lower, upper;
    /// If not empty, these replace the lower side's deck. Each is used for an equal share of the matches.
    std::vector<std::vector<int>> lowerDecks;
    /// If unset, the arenas in which the given cards are available take turns. Ignored if `trophies` is set.
    std::optional<int> arena;
    std::optional<int> level; ///< The level of all cards, as players see it. If unset, that of the arena's bots.
    /// If set, both sides play the same deck (unless `dealsFromBrackets` is true), with cards, levels and goals that
    /// bots have at this number of trophies.
    std::optional<int> trophies;
    /// If true and `trophies` is set, the upper side gets any cards that its bracket allows.
    bool dealsFromBrackets = false;
    bool countsVariants = false; ///< Whether to count the damage of a tower's other forms separately.
    /// If set, the lower side plays in this type of event, and has already won `eventWins` matches of its run. The
    /// year's events of this type take turns.
    EventID event = EventID::NoEvent;
    int eventWins = 0;

    /// Returns the matches sorted by seed. If a process fails, its matches are missing.
    std::vector<Played> Play() const;

private:
    std::vector<Played> PlayShare(int job) const;
};
