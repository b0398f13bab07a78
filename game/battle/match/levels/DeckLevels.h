#pragma once

struct MatchSide;

/// The levels of a side's cards as players see them.
namespace DeckLevels {

/// 0 for a card that isn't in the deck.
int GetIndividualTowerLevel(const MatchSide& side, int cardId);
int GetTotalTowerLevel(const MatchSide& side);
/// Rounded down. Both are 0 for an empty deck.
int GetAverageTowerLevel(const MatchSide& side);
int GetMinTowerLevel(const MatchSide& side);

} // namespace DeckLevels
