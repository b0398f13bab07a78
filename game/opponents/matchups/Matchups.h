#pragma once

#include "game/battle/match/MatchDescription.h"

struct TrophyMatchmakingCatalog;
struct TrophyMatchmakingLoadoutCatalog;

namespace engine {
class Random;
}

/// Creates bots that suit a player.
namespace Matchups {

/// For testers: the first switch gives bots cards by the rules of their bracket. The second calculates the trophies
/// that bots show from the catalogs.
inline bool dealsFromBrackets = false, useJsonToSetTrophies = false;

/// Returns a bot for the player's next match, with a profile that `OpponentProfile` remembers.
MatchSide DrawBot(MatchType type, EventID event = EventID::NoEvent);

/// Returns a bot with deck, levels and strength for this many trophies. If the catalog has no deck for them, it gets
/// the starter cards.
MatchSide GenerateMatchupLevelUsingTrophies(const TrophyMatchmakingLoadoutCatalog& catalog, int trophies,
                                            engine::Random& chance);

/// Returns a bot whose cards are drawn by the rules of its bracket, instead of a ready-made deck.
MatchSide GenerateMatchupLevelUsingTrophies(const TrophyMatchmakingCatalog& catalog, int trophies,
                                            engine::Random& chance);

/// Returns the trophies that a bot with this deck can show to a player with `playerTrophies`.
int GenerateOpponentTrophies(const TrophyMatchmakingLoadoutCatalog& catalog, const MatchSide& bot, int playerTrophies,
                             bool isCoop, engine::Random& chance);

} // namespace Matchups
