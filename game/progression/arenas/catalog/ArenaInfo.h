#pragma once

#include <string>
#include <vector>

namespace engine {
class Fields;
}

/// Describes one of the arena's rounds. `ArenaConditionsContainer` turns these numbers into symbols.
struct RoundInfo {
    int roundId = 0;
    float xMin = 0, xMax = 0, zMin = 0, zMax = 0;
    void Describe(engine::Fields& f);
};

/// An arena: a range of trophies, and what its matches give and cost.
struct ArenaInfo {
    int id = 0; ///< Its position in the catalog.
    std::string name;
    int trophyWin = 0;
    int trophyLose = 0;     ///< Negative or 0.
    int betAmount = 0;      ///< The coins to enter.
    int trophyMin = 0;      ///< The trophies at which the arena opens.
    int trophyMax = 0;      ///< Trophies above this number are added to the next arena.
    int targetWPercent = 0; ///< How often players should win here. No rule reads it.
    int minGkLevel = 0;
    std::string image;
    std::string displayName;
    std::string arenaColorMain, arenaColorAccent;
    int coinGrantWinMin = 0, coinGrantWinMax = 0; ///< Extra coins for a win.
    bool tutorialReplay = false;
    std::vector<RoundInfo> roundInfo;

    /// Returns the name in the player's language.
    std::string Name() const;
    void Describe(engine::Fields& f);
};
