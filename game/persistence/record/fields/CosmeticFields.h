/*
 * Plain data for owned and chosen cosmetics; `noEmote` marks a free slot in `currentEmotes`.
 */
#pragma once

#include <vector>

/// Emotes and avatars.
struct CosmeticFields {
    static constexpr int emoteSlots = 8;
    static constexpr int noEmote = -1;

    std::vector<int> unlockedEmotes, currentEmotes;
    std::vector<int> unlockedAvatars;
    int currentAvatar = 0;
};
