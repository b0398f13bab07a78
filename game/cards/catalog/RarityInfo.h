#pragma once

#include <array>
#include <string_view>

/// Rarities as chests combine them.
enum class CardType { Common = 1, Rare = 2, Epic = 4, Legendary = 8, All = 15 };

/// What belongs to a rarity. Catalogs name rarities by word; any word but these four counts as common.
struct RarityInfo {
    const char* word;
    CardType type;
    const char* textTag;
    const char* icon; ///< For rich texts.

    static const std::array<RarityInfo, 4> all; ///< From the most frequent to the rarest.
    static const RarityInfo& Of(std::string_view word);
    static bool IsRarity(std::string_view word);

    /// 0 to 3, for sorting.
    int Order() const { return static_cast<int>(this - all.data()); }
};
