#pragma once

#include "game/battle/match/MatchDescription.h"

struct TrophyMatchmakingLoadout;
struct TrophyMatchmakingLoadoutCatalog;

namespace engine {
class Random;
}

/// Finds a bot that is a match for a player.
namespace Matchups {

/// The player's next opponent, with a profile that `OpponentProfile` keeps.
MatchSide DrawBot(MatchType type, EventID event = EventID::NoEvent);

/// Deck, levels and strength of a bot for so many trophies. Where the catalog has no deck, the starters.
MatchSide GenerateMatchupLevelUsingTrophies(const TrophyMatchmakingLoadoutCatalog& catalog, int trophies,
                                            engine::Random& chance);

} // namespace Matchups
