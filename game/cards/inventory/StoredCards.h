#pragma once

#include "game/cards/inventory/PlayerInfoDynamic.h"

#include <string>
#include <vector>

/// The player's cards as their file has them. What can't be read there comes from the snapshot in the player's record,
/// which is as new as the file but knows no decks, or else from the file's previous copy.
struct StoredCards {
    std::vector<PlayerInfoDynamic> records;
    bool wereMended = false; ///< The file should be written again.

    static StoredCards Read(const std::string& json);
    /// For a player without the file.
    static StoredCards FromSnapshot();
};
