#pragma once

#include <vector>

/// What the collection looked like when it was last saved; see `AuditUtils`.
struct AuditFields {
    int firstPlayerCardCount = 0;
    int previousInventoryHash = 0;
    std::vector<int> previousCardCounts, previousCardLevels; ///< By the card's id.
    std::vector<int> previouslyUnlockedCards;
    bool saveBugEventSent = false;
};
