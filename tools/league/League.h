#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/battle/match/MatchResult.h"
#include "game/battle/match/flow/MatchStatistics.h"

#include <array>
#include <optional>

/// Many matches of bots, without a window and without a player's record. Each follows from its seed alone, so the
/// results don't depend on how many processes share the work.
struct League {
    struct Entrant {
        std::string driver = "GoapManager";
        std::vector<int> deck; ///< What is missing of five is dealt anew in every match.
        int levelsAhead = 0;   ///< Of the league's level.
    };
    using Deck = std::array<int, MatchSide::deckSize>;
    /// Plain bytes, so that it can travel between processes.
    struct Played {
        std::uint32_t seed = 0;
        int arena = 0;
        MatchResult result = MatchResult::None; ///< Of the lower side. None: it was broken off.
        float seconds = 0;
        int wave = 0;
        int errors = 0; ///< In the log.
        Deck lowerDeck{}, upperDeck{};
        int leadChanges = 0;
        bool isComeback = false; ///< The winner once had fewer lives than the loser.
        bool endedByBoss = false;
        bool fellAtOnce = false;        ///< The loser lost all lives within two seconds.
        std::array<int, 2> mostStars{}; ///< Of any tower that the upper, and the lower, board has held.
        float furthestShare = 0;        ///< Of its road, that any creep has walked in the first minute.
        float longestCalm = 0;          ///< Seconds in which no creep was past a fifth of its road.
        std::array<TDCore::MatchStatistics::CardDamage, 12> lowerDamage{}; ///< With `countsVariants`.
        int bossesMet = 0;
        std::array<std::array<char, 24>, 12> bosses{}; ///< The titles of the first ones.
    };

    int matches = 100;
    std::uint32_t firstSeed = 1;
    int jobs = 1;
    MatchType type = MatchType::New;
    Entrant lower, upper;
    /// In the place of the lower side's deck: these in turn, each for an equal share of the matches.
    std::vector<std::vector<int>> lowerDecks;
    std::optional<int> arena; ///< None: one after the other, of those where the given cards can be had.
    std::optional<int> level; ///< Of all cards, as their windows show it. None: that of the arena's bots.
    /// Both sides play one deck that bots have at so many trophies, with its levels and goals.
    std::optional<int> trophies;
    bool dealsFromBrackets = false; ///< With `trophies`: the upper side has any cards that the bracket allows.
    bool countsVariants = false;    ///< The damage of a tower's other forms is counted apart.
    /// The lower side plays a run of this type of event, at so many wins: the year's events of that type in turn.
    EventID event = EventID::NoEvent;
    int eventWins = 0;

    /// In the order of their seeds. The share of a process that failed is missing.
    std::vector<Played> Play() const;

private:
    std::vector<Played> PlayShare(int job) const;
};
