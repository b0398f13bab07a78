#pragma once

struct MatchSide;

/// The levels of a side's cards as players see them.
namespace DeckLevels {

/// Returns 0 if the card isn't in the deck.
int GetIndividualTowerLevel(const MatchSide& side, int cardId);
int GetTotalTowerLevel(const MatchSide& side);
/// These return 0 for an empty deck. The average is rounded down.
int GetAverageTowerLevel(const MatchSide& side);
int GetMinTowerLevel(const MatchSide& side);

} // namespace DeckLevels
