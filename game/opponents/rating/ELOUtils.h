#pragma once

#include <span>
#include <string>

namespace DynamicDifficulty::ELOUtils {

float PredictedWinRate(float playerElo, float deckElo);
/// The rating of a deck that the player beats so often.
float GetTargetedElo(float playerElo, float winrate);
float NewElo(float playerElo, float deckElo, float K, bool won, float scale);
/// Of results that are 1 for a win, 0 for a loss and -1 for no game yet. With too few, the configured one.
float CheckWinRate(std::span<const int> lastNGames, int minGamePlayed = -1);

/// "3:17:200" becomes the Base64 of these three bytes, and back. Both throw on anything else.
std::string CompressDeck(std::string_view deckStr);
std::string DecompressDeck(std::string_view compressedStr);

} // namespace DynamicDifficulty::ELOUtils
