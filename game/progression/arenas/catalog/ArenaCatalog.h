#pragma once

#include "engine/core/Fields.h"
#include "game/progression/arenas/catalog/ArenaInfo.h"

#include <string>
#include <vector>

class CatalogCheck;

/// The arenas in the order of their trophies, and the switches of the menu that live operations keep with them.
struct ArenaCatalog {
    std::vector<ArenaInfo> arena;

    bool skipArenaScreen = false, showMatchPopup = false, showCoopMode = false, multiplayer = false;
    bool korvaneArenaScreen = false, showTrophyPass = false, showArenaLevel = false, showMainMenuSlot = false;
    bool showChests = false, showLuckyDrop = false, showQuests = false, showSeasons = false, showCommunity = false;
    bool showAvatar = false, showEmotes = false, showPromoCodes = false, showDailyCheckIn = false;
    bool showBattleHistory = false, showLeaderboard = false, showUpdateNotes = false;
    bool hidePlayButton = false, hideFreeChests = false;
    int chestsAnchor = 0;
    std::string playButtonText;        ///< A tag, or the words themselves.
    std::string overridePlayButtonImg; ///< One of the icons.

    bool stopTrophiesAboveArenaMax = false;
    /// The trophies of a match follow the difference between the players, within these bounds.
    bool randomTrophyGrant = false;
    int trophyWinMax = 0, trophyWinMin = 0, trophyLoseMax = 0, trophyLoseMin = 0;
    float trophyMatchMakingRange = 0; ///< Share of an arena's `trophyMax` that opponents may be away.

    /// The arena that so many trophies fall into; -1 without arenas.
    int GetCurrentArenaLevel(int trophies) const;
    /// Where that arena begins, and where the next one does. The last one is its own next.
    int GetCurrentArenaTrophy(int trophies) const { return arena.at(GetCurrentArenaLevel(trophies)).trophyMin; }
    int GetNextArenaTrophy(int trophies) const;
    /// How many trophies an opponent may have more, or less.
    int GetMatchMakingRange(int arenaId) const;
    /// The name of the picture of an arena's rank.
    static std::string GetArenaIcon(int arenaId);
    /// The name of the picture that its `image` asks for, or of the one with its number where the game has none such.
    std::string GetArenaPicture(int arenaId) const;

    void Describe(engine::Fields& f);
    void Check(CatalogCheck& check) const;

    /// The catalog of the loaded content; empty when there is none.
    static const ArenaCatalog& Current();
};
