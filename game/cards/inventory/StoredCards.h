#pragma once

#include "game/cards/inventory/PlayerInfoDynamic.h"

#include <string>
#include <vector>

/// The player's cards as stored in their file. Unreadable parts are restored from the snapshot in the player's record.
/// What the snapshot lacks, such as decks, comes from the previous copy of the file.
struct StoredCards {
    std::vector<PlayerInfoDynamic> records;
    bool wereMended = false; ///< Whether the file should be saved again.

    static StoredCards Read(const std::string& json);
    /// Restores the cards of a player who lacks this file.
    static StoredCards FromSnapshot();
};
