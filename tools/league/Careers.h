#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/battle/match/MatchResult.h"

/// New players in their first matches. Each has a record of his own and starts his matches as the menu does, so that he
/// meets whom a real one would meet: by his trophies, his streak and whom he has met before.
namespace Careers {

constexpr int length = 12;
constexpr int firstMatches = 3; ///< These are meant to be easier.

struct Played {
    std::uint32_t player = 0;
    int number = 0; ///< From 1.
    int trophies = 0;
    MatchResult result = MatchResult::None;
    float seconds = 0;
    bool wasReplay = false, wasTakenOver = false;
    int shutdownCode = 0;
};

/// Gives a side the scripted beginner and his starters, at the lowest level that bots have at its trophies.
void SeatBeginner(MatchSide& side, const std::string& driver = "BeginnerDriver");

/// The matches of a player whose process failed are missing.
std::vector<Played> Play(const std::string& driver, int players, std::uint32_t firstSeed, int jobs);
void Print(const std::vector<Played>& all, bool eachMatch);

} // namespace Careers
