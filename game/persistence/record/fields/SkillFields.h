#pragma once

#include <map>
#include <vector>

/// The skills of the player's cards.
struct SkillFields {
    std::vector<int> unlockedPerks;
    std::map<int, int> selectedPerks; ///< The older form of `selectedPerksNew`.
    std::vector<int> selectedPerksNew;
};
