#pragma once

#include <span>
#include <string>

namespace DynamicDifficulty::ELOUtils {

float PredictedWinRate(float playerElo, float deckElo);
/// Returns the rating of a deck that the player beats with this win rate.
float GetTargetedElo(float playerElo, float winrate);
float NewElo(float playerElo, float deckElo, float K, bool won, float scale);
/// Returns the share of won games, or the default if there are too few. Each entry is 1 for a win, 0 for a loss and -1
/// for a game that wasn't played yet.
float CheckWinRate(std::span<const int> lastNGames, int minGamePlayed = -1);

/// These convert between numbers such as "3:17:200" and the Base64 of their bytes, and throw if the text is invalid.
std::string CompressDeck(std::string_view deckStr);
std::string DecompressDeck(std::string_view compressedStr);

} // namespace DynamicDifficulty::ELOUtils
