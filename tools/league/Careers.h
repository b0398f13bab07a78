#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/battle/match/MatchResult.h"

/// Plays the first matches of new players. Each player has their own record and starts matches as the menu does. So
/// they meet the opponents that a real player would meet, according to trophies, streak and earlier opponents.
namespace Careers {

constexpr int length = 12;
constexpr int firstMatches = 3; ///< The number of matches that are meant to be easier.

struct Played {
    std::uint32_t player = 0;
    int number = 0; ///< Counted from 1.
    int trophies = 0;
    MatchResult result = MatchResult::None;
    float seconds = 0;
    bool wasReplay = false, wasTakenOver = false;
    int shutdownCode = 0;
};

/// Gives a side this driver, and the starter cards at the lowest level that bots have at the side's trophies.
void SeatBeginner(MatchSide& side, const std::string& driver = "BeginnerDriver");

/// Plays the matches of all players. If a player's process fails, their matches are missing from the result.
std::vector<Played> Play(const std::string& driver, int players, std::uint32_t firstSeed, int jobs);
void Print(const std::vector<Played>& all, bool eachMatch);

} // namespace Careers
