#pragma once

#include <vector>

/// Mostly the state of the card collection when it was last saved or read. See `AuditUtils`.
struct AuditFields {
    int firstPlayerCardCount = 0;
    int previousInventoryHash = 0;
    std::vector<int> previousCardCounts, previousCardLevels; ///< By the card's id.
    std::vector<int> previouslyUnlockedCards;
    bool saveBugEventSent = false;
};
