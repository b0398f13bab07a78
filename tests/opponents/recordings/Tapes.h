#pragma once

#include "game/opponents/recordings/Cassette.h"
#include "tests/support/MatchDriver.h"

#include <map>

/// Recordings for tests, and matches against them.
namespace Tapes {

/// Returns the metadata of a stranger's recording.
CassetteMetadata About(const std::string& path = "PvP-10-C100-test");
/// Returns a recording's line that builds a tower, without the time in front.
std::string Build(int card, int node, int level = 0, bool isBought = false);

/// Returns the duel with this recording as the opponent. A bot may take over when the recording ends.
MatchDescription Against(const Cassette& cassette, MatchDescription duel = MatchDriver::Duel());
/// Starts a match in which neither side runs out of lives.
void StartEndless(MatchDriver& match, MatchDescription description);

using Board = std::map<int, std::pair<int, int>>; ///< Card and level, by node.
/// Returns a side's board. The opponent's nodes are numbered as the opponent sees them.
Board BoardOf(bool isPlayer);

} // namespace Tapes
