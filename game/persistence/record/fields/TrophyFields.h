#pragma once

#include <map>
#include <vector>

/// Trophies, and the arena that they lead to.
struct TrophyFields {
    static constexpr int arenaSlots = 20;

    int arena = 0;
    std::vector<int> arenaTrophies; ///< Trophies held in each arena; the player's trophies are their sum.
    std::map<int, int> TrophySeasonRecords = {{-1, -1}}; ///< The most trophies in each season; -1 is a placeholder.
};
