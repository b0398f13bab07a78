#pragma once

#include "game/battle/match/MatchDescription.h"

struct TrophyMatchmakingCatalog;
struct TrophyMatchmakingLoadoutCatalog;

namespace engine {
class Random;
}

/// Finds a bot that is a match for a player.
namespace Matchups {

/// For testers: bots are dealt cards by the rules of their bracket, and show the trophies that the catalogs name.
inline bool dealsFromBrackets = false, useJsonToSetTrophies = false;

/// The player's next opponent, with a profile that `OpponentProfile` keeps.
MatchSide DrawBot(MatchType type, EventID event = EventID::NoEvent);

/// Deck, levels and strength of a bot for so many trophies. Where the catalog has no deck, the starters.
MatchSide GenerateMatchupLevelUsingTrophies(const TrophyMatchmakingLoadoutCatalog& catalog, int trophies,
                                            engine::Random& chance);

/// The same without ready decks: any cards that the bracket allows.
MatchSide GenerateMatchupLevelUsingTrophies(const TrophyMatchmakingCatalog& catalog, int trophies,
                                            engine::Random& chance);

/// What a bot with this deck shows to a player with so many trophies.
int GenerateOpponentTrophies(const TrophyMatchmakingLoadoutCatalog& catalog, const MatchSide& bot, int playerTrophies,
                             bool isCoop, engine::Random& chance);

} // namespace Matchups
