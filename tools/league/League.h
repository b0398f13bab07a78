#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/battle/match/MatchResult.h"

#include <array>
#include <optional>

/// Many matches of bots, without a window and without a player's record. Each follows from its seed alone, so the
/// results don't depend on how many processes share the work.
struct League {
    struct Entrant {
        std::string driver = "RandomDriver";
        std::vector<int> deck; ///< Empty: five other cards in every match.
        int level = 0;
    };
    struct Played {
        std::uint32_t seed = 0;
        MatchResult result = MatchResult::None; ///< Of the lower side. None: it was broken off.
        float seconds = 0, cpuSeconds = 0;
        int wave = 0;
        int errors = 0; ///< In the log.
        std::array<int, MatchSide::deckSize> lowerDeck{}, upperDeck{};
    };

    int matches = 100;
    std::uint32_t firstSeed = 1;
    int jobs = 1;
    MatchType type = MatchType::New;
    Entrant lower, upper;
    /// Both sides play one deck that bots have at so many trophies, with its levels and goals.
    std::optional<int> trophies;

    /// In the order of their seeds. The share of a process that failed is missing.
    std::vector<Played> Play() const;

private:
    MatchDescription Describe(std::uint32_t seed) const;
    std::vector<Played> PlayShare(int job) const;
};
