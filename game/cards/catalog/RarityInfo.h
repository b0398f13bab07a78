#pragma once

#include <array>
#include <string_view>

/// Rarities as bits, so that chests can combine them.
enum class CardType { Common = 1, Rare = 2, Epic = 4, Legendary = 8, All = 15 };

/// The properties of a rarity. Catalogs name rarities by word.
struct RarityInfo {
    const char* word;
    CardType type;
    const char* textTag;
    const char* icon; ///< For rich text.

    static const std::array<RarityInfo, 4> all;         ///< From the most common to the rarest.
    static const RarityInfo& Of(std::string_view word); ///< Returns the common rarity for unknown words.
    static bool IsRarity(std::string_view word);

    /// Returns 0 for common to 3 for legendary.
    int Order() const { return static_cast<int>(this - all.data()); }
};
