#pragma once

#include "game/opponents/recordings/Cassette.h"
#include "tests/support/MatchDriver.h"

#include <map>

/// Recordings for tests, and matches against them.
namespace Tapes {

/// Of a player with the cards of `MatchDriver::Duel`.
CassetteMetadata About(const std::string& path = "PvP-10-C100-test");
/// A line that builds, without its time.
std::string Build(int card, int node, int level = 0, bool isBought = false);

/// The duel, with this recording as its opponent and the planner behind it.
MatchDescription Against(const Cassette& cassette, MatchDescription duel = MatchDriver::Duel());
/// Starts a match in which nobody runs out of lives.
void StartEndless(MatchDriver& match, MatchDescription description);

using Board = std::map<int, std::pair<int, int>>; ///< Card and level, by node.
/// The opponent's as the player would see it from the other side.
Board BoardOf(bool isPlayer);

} // namespace Tapes
