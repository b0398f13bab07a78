#pragma once

#include "engine/drawing/Picture.h"

#include <string>
#include <vector>

class PlayerInfoStatic;
struct OpenedChest;
struct RarityInfo;

/// An item that a single tap takes out of the chest.
struct ChestItem {
    // For a card:
    const PlayerInfoStatic* card = nullptr;
    int copies = 0;
    bool isNew = false;
    // For other items (cards have a sound, too):
    engine::Picture picture;
    std::string caption, sound;

    /// Returns nullptr if the item isn't a card.
    const RarityInfo* Rarity() const;
    /// Returns whether the item is an epic or legendary card, which is revealed with a short delay.
    bool IsSpecial() const;

    /// Returns all items in the order of their reveal: currencies, then emotes and avatars, then cards.
    static std::vector<ChestItem> AllOf(const OpenedChest& opened);
};
