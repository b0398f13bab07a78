/*
 * Ties the fields of the arena data to their names in the catalog, and gives the game one shared
 * copy of it. The Describe methods pair each name with its member, and Current hands out the
 * catalog that is loaded through AssetManager.
 */
#include "game/progression/arenas/ArenaCatalog.h"

#include "game/core/bundles/Catalog.h"

// The quoted names have to match the data, so renaming a member must leave its string alone. A new
// member needs an entry here as well.
void ArenaInfo::Describe(engine::Fields& f) {
    f("id", id)("name", name)("trophyWin", trophyWin)("trophyLose", trophyLose)("betAmount", betAmount);
    f("trophyMin", trophyMin)("trophyMax", trophyMax)("targetWPercent", targetWPercent)("minGkLevel", minGkLevel);
    f("image", image)("displayName", displayName)("arenaColorMain", arenaColorMain);
    f("arenaColorAccent", arenaColorAccent)("coinGrantWinMin", coinGrantWinMin)("coinGrantWinMax", coinGrantWinMax);
    f("tutorialReplay", tutorialReplay);
}

void ArenaCatalog::Describe(engine::Fields& f) {
    f("arena", arena)("skipArenaScreen", skipArenaScreen)("showMatchPopup", showMatchPopup);
    f("showCoopMode", showCoopMode)("multiplayer", multiplayer)("randomTrophyGrant", randomTrophyGrant);
    f("korvaneArenaScreen", korvaneArenaScreen)("showTrophyPass", showTrophyPass)("showArenaLevel", showArenaLevel);
    f("showMainMenuSlot", showMainMenuSlot)("showChests", showChests)("showLuckyDrop", showLuckyDrop);
    f("showQuests", showQuests)("trophyWinMax", trophyWinMax)("trophyWinMin", trophyWinMin);
    f("trophyLoseMax", trophyLoseMax)("trophyLoseMin", trophyLoseMin);
    f("trophyMatchMakingRange", trophyMatchMakingRange)("playButtonText", playButtonText);
    f("overridePlayButtonImg", overridePlayButtonImg)("showSeasons", showSeasons)("showCommunity", showCommunity);
    f("showAvatar", showAvatar)("showEmotes", showEmotes)("showPromoCodes", showPromoCodes);
    f("showDailyCheckIn", showDailyCheckIn)("hidePlayButton", hidePlayButton)("hideFreeChests", hideFreeChests);
    f("chestsAnchor", chestsAnchor)("stopTrophiesAboveArenaMax", stopTrophiesAboveArenaMax);
}

const ArenaCatalog& ArenaCatalog::Current() {
    // Created on the first call and never deleted on purpose, so it can still be used while other
    // static objects are destroyed at exit.
    static auto& catalog = *new Catalog<ArenaCatalog>(&AssetManager::LoadArenaData);
    return catalog.Get();
}
