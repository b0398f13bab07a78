#pragma once

#include "engine/core/Fields.h"

#include <string>
#include <vector>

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

    void Describe(engine::Fields& f);
};

/// The arenas in the order of their trophies, and the switches of the menu that live operations keep with them.
struct ArenaCatalog {
    std::vector<ArenaInfo> arena;

    bool skipArenaScreen = false, showMatchPopup = false, showCoopMode = false, multiplayer = false;
    bool korvaneArenaScreen = false, showTrophyPass = false, showArenaLevel = false, showMainMenuSlot = false;
    bool showChests = false, showLuckyDrop = false, showQuests = false, showSeasons = false, showCommunity = false;
    bool showAvatar = false, showEmotes = false, showPromoCodes = false, showDailyCheckIn = false;
    bool hidePlayButton = false, hideFreeChests = false;
    int chestsAnchor = 0;
    std::string playButtonText, overridePlayButtonImg;

    bool stopTrophiesAboveArenaMax = false;
    /// The trophies of a match follow the difference between the players, within these bounds.
    bool randomTrophyGrant = false;
    int trophyWinMax = 0, trophyWinMin = 0, trophyLoseMax = 0, trophyLoseMin = 0;
    float trophyMatchMakingRange = 0; ///< Share of an arena's `trophyMax` that opponents may be away.

    void Describe(engine::Fields& f);

    /// The catalog of the loaded content; empty when there is none.
    static const ArenaCatalog& Current();
};
