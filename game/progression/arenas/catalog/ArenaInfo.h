#pragma once

#include <string>
#include <vector>

namespace engine {
class Fields;
}

/// What the card of an arena may tell about one of its rounds.
struct RoundInfo {
    int roundId = 0;
    float xMin = 0, xMax = 0, zMin = 0, zMax = 0;
    void Describe(engine::Fields& f);
};

/// An arena: a band of trophies, and what its matches give and take.
struct ArenaInfo {
    int id = 0; ///< Its place in the catalog.
    std::string name;
    int trophyWin = 0;
    int trophyLose = 0;     ///< Negative.
    int betAmount = 0;      ///< Coins to enter; a win pays them back twice.
    int trophyMin = 0;      ///< The arena opens with this many trophies.
    int trophyMax = 0;      ///< The most that the player's record holds for this arena.
    int targetWPercent = 0; ///< How often players should win here; computer opponents follow it.
    int minGkLevel = 0;
    std::string image;
    std::string displayName;
    std::string arenaColorMain, arenaColorAccent;
    int coinGrantWinMin = 0, coinGrantWinMax = 0; ///< Coins of a win, on top of the bet.
    bool tutorialReplay = false;
    std::vector<RoundInfo> roundInfo;

    /// In the player's language.
    std::string Name() const;
    void Describe(engine::Fields& f);
};
