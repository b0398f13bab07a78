#pragma once

#include "engine/drawing/Picture.h"

#include <string>
#include <vector>

class PlayerInfoStatic;
struct OpenedChest;
struct RarityInfo;

/// An item that leaves the chest with one tap.
struct ChestItem {
    // For a card:
    const PlayerInfoStatic* card = nullptr;
    int copies = 0;
    bool isNew = false;
    // For anything else:
    engine::Picture picture;
    std::string caption, sound;

    /// Returns nullptr if it isn't a card.
    const RarityInfo* Rarity() const;
    /// Returns whether it is an epic or legendary card, which is revealed with a short delay.
    bool IsSpecial() const;

    /// Returns the currencies first, then emotes and avatars, then cards.
    static std::vector<ChestItem> AllOf(const OpenedChest& opened);
};
