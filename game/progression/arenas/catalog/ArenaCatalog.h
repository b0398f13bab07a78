#pragma once

#include "engine/core/Fields.h"
#include "game/progression/arenas/catalog/ArenaInfo.h"

#include <string>
#include <vector>

class CatalogCheck;

/// The arenas, sorted by trophies, and settings that operators publish together with them.
struct ArenaCatalog {
    std::vector<ArenaInfo> arena;

    bool skipArenaScreen = false, showMatchPopup = false, showCoopMode = false, multiplayer = false;
    bool korvaneArenaScreen = false, showTrophyPass = false, showArenaLevel = false, showMainMenuSlot = false;
    bool showChests = false, showLuckyDrop = false, showQuests = false, showSeasons = false, showCommunity = false;
    bool showAvatar = false, showEmotes = false, showPromoCodes = false, showDailyCheckIn = false;
    bool showBattleHistory = false, showLeaderboard = false, showUpdateNotes = false;
    bool hidePlayButton = false, hideFreeChests = false;
    int chestsAnchor = 0;
    std::string playButtonText;        ///< A text tag, or the text itself.
    std::string overridePlayButtonImg; ///< The name of an icon.

    bool stopTrophiesAboveArenaMax = false;
    /// If set, the trophies for a match depend on the difference between the players, within the limits below.
    bool randomTrophyGrant = false;
    int trophyWinMax = 0, trophyWinMin = 0, trophyLoseMax = 0, trophyLoseMin = 0;
    /// The range for matchmaking, as a share of the arena's `trophyMax`.
    float trophyMatchMakingRange = 0;

    /// Returns the arena for this number of trophies, or -1 if there are no arenas.
    int GetCurrentArenaLevel(int trophies) const;
    /// These return the trophies at which the arena for `trophies` begins, and at which the next arena begins. In the
    /// last arena, both numbers are the same.
    int GetCurrentArenaTrophy(int trophies) const { return arena.at(GetCurrentArenaLevel(trophies)).trophyMin; }
    int GetNextArenaTrophy(int trophies) const;
    /// Returns the range for matchmaking, in trophies.
    int GetMatchMakingRange(int arenaId) const;
    /// Returns the name of the picture for an arena's rank.
    static std::string GetArenaIcon(int arenaId);
    /// Returns the name of the arena's `image`. If the game has no such picture, returns the one with the arena's
    /// number.
    std::string GetArenaPicture(int arenaId) const;

    void Describe(engine::Fields& f);
    void Check(CatalogCheck& check) const;

    /// Returns the catalog from the loaded content, or an empty one if the content has none.
    static const ArenaCatalog& Current();
};
