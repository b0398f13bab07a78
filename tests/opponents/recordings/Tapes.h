#pragma once

#include "game/opponents/recordings/Cassette.h"
#include "tests/support/MatchDriver.h"

#include <map>

/// Recordings for tests, and matches with them.
namespace Tapes {

/// Returns the metadata of a stranger's recording.
CassetteMetadata About(const std::string& path = "PvP-10-C100-test");
/// Returns a recording's line that builds a tower, without the time in front.
std::string Build(int card, int node, int level = 0, bool isBought = false);

/// Returns the match with this recording on the other side. A bot may take over when the recording ends.
MatchDescription Against(const Cassette& cassette, MatchDescription duel = MatchDriver::Duel());
/// Starts a match in which neither side runs out of lives.
void StartEndless(MatchDriver& match, MatchDescription description);

using Board = std::map<int, std::pair<int, int>>; ///< Card and level, by node.
/// Returns a side's board. The other side's nodes are numbered as that side sees them.
Board BoardOf(bool isPlayer);

} // namespace Tapes
