/*
 * Converts between ratings and win rates along a logistic curve, and packs deck texts into Base64.
 * `GetTargetedElo` is the inverse of `PredictedWinRate`, so both have to use the same
 * `scaleDivisor`.
 */
#include "game/opponents/rating/ELOUtils.h"

#include "engine/core/Text.h"
#include "game/core/utilities/StringUtils.h"
#include "game/opponents/rating/EloConfig.h"
#include "game/persistence/files/Crypto.h"

namespace DynamicDifficulty {

/// Returns the default settings if none are loaded, without the warning that `EloConfig::Config` would log.
static const EloConfigData& Settings() {
    static const EloConfigData usual;
    return EloConfig::IsLoaded() ? EloConfig::Config() : usual;
}

float ELOUtils::PredictedWinRate(float playerElo, float deckElo) {
    return 1 / (1 + std::pow(10.0f, (deckElo - playerElo) / Settings().eloSettings.scaleDivisor));
}

float ELOUtils::GetTargetedElo(float playerElo, float winrate) {
    // A win rate of 0 would divide by zero, and 1 would take the logarithm of zero.
    winrate = std::clamp(winrate, 0.01f, 0.99f);
    return playerElo + Settings().eloSettings.scaleDivisor * std::log10((1 - winrate) / winrate);
}

float ELOUtils::NewElo(float playerElo, float deckElo, float K, bool won, float scale) {
    // The rating moves by the gap between the result and the prediction. Against an equal deck the
    // prediction is 0.5, so with K = 32 and a scale of 1 a win adds 16 and a loss takes 16.
    return playerElo + ((won ? 1 : 0) - PredictedWinRate(playerElo, deckElo)) * K * scale;
}

float ELOUtils::CheckWinRate(std::span<const int> lastNGames, int minGamePlayed) {
    if (minGamePlayed < 0) minGamePlayed = Settings().eloSettings.minGamesForWinRate;
    const auto played = std::ranges::count_if(lastNGames, [](int result) { return result >= 0; });
    // The test for zero is needed even if the minimum is 0, as the division below would fail. The
    // results 1, 0, 1, -1 count as three games and give 2/3.
    if (played == 0 || played < minGamePlayed) return Settings().matchmaking.defaultWinRateIfNoData;
    return static_cast<float>(std::ranges::count_if(lastNGames, [](int result) { return result > 0; })) / played;
}

std::string ELOUtils::CompressDeck(std::string_view deckStr) {
    std::string bytes;
    for (const std::string_view part : engine::text::Split(deckStr, ':')) {
        const std::int64_t number = engine::text::ParseInt(part);
        if (!std::in_range<std::uint8_t>(number)) throw std::invalid_argument(fmt::format("{} isn't a byte", number));
        bytes += static_cast<char>(number);
    }
    return StringUtils::Base64(bytes);
}

std::string ELOUtils::DecompressDeck(std::string_view compressedStr) {
    std::string deck;
    for (const unsigned char byte : Crypto::FromBase64(compressedStr))
        deck += (deck.empty() ? "" : ":") + std::to_string(byte);
    return deck;
}

} // namespace DynamicDifficulty
