/*
 * Splits a text into lines and picks a random pair of neighbouring lines as a solution.
 */
#include "game/challenge/SolutionAsset.h"

#include "game/challenge/GameSettings.h"
#include "game/core/utilities/NbRandom.h"

SolutionAsset::SolutionAsset(bool isOneCard)
    : SolutionAsset(FromText(isOneCard ? GameSettings::Instance().textAssetOneCard
                                       : GameSettings::Instance().textAssetThreeCards)) {}

SolutionAsset SolutionAsset::FromText(std::string_view text) {
    SolutionAsset asset;
    // Each pass cuts off one line with its break, so "a\nb\nc" yields only a and b.
    for (std::size_t end; (end = text.find('\n')) != std::string_view::npos; text.remove_prefix(end + 1)) {
        std::string& line = asset.txtLines.emplace_back(text.substr(0, end));
        if (line.ends_with('\r')) line.pop_back();
    }
    return asset;
}

std::optional<std::pair<std::string, std::string>> SolutionAsset::Get() const {
    if (Count() == 0) return std::nullopt;
    // Pairs start at even indices. Five lines make two pairs, 0-1 and 2-3, and the fifth line is
    // unused.
    const int first = 2 * NbRandom::Next(Count());
    return std::pair(txtLines[first], txtLines[first + 1]);
}
