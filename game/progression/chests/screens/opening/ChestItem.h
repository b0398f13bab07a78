#pragma once

#include "engine/drawing/Picture.h"

#include <string>
#include <vector>

class PlayerInfoStatic;
struct OpenedChest;
struct RarityInfo;

/// What one tap brings out of a chest.
struct ChestItem {
    // A card,
    const PlayerInfoStatic* card = nullptr;
    int copies = 0;
    bool isNew = false;
    // or anything else.
    engine::Picture picture;
    std::string caption, sound;

    /// None when it is no card.
    const RarityInfo* Rarity() const;
    /// Epic and legendary cards make the player wait a moment.
    bool IsSpecial() const;

    /// Currencies, then emotes and avatars, then the cards.
    static std::vector<ChestItem> AllOf(const OpenedChest& opened);
};
