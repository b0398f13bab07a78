#include "game/progression/arenas/catalog/ArenaCatalog.h"

#include "engine/assets/Assets.h"
#include "game/core/bundles/Catalog.h"

int ArenaCatalog::GetCurrentArenaLevel(int trophies) const {
    for (int next = 1; next < std::ssize(arena); ++next)
        if (arena[next].trophyMin > trophies) return next - 1;
    return static_cast<int>(arena.size()) - 1;
}

int ArenaCatalog::GetNextArenaTrophy(int trophies) const {
    for (const ArenaInfo& each : arena)
        if (each.trophyMin > trophies) return each.trophyMin;
    return arena.at(arena.size() - 1).trophyMin;
}

int ArenaCatalog::GetMatchMakingRange(int arenaId) const {
    return static_cast<int>(trophyMatchMakingRange * static_cast<float>(arena.at(arenaId).trophyMax));
}

std::string ArenaCatalog::GetArenaIcon(int arenaId) {
    constexpr int ranks = 19;
    return fmt::format("Icons/Ranks/rank_{}", std::min(arenaId + 1, ranks));
}

std::string ArenaCatalog::GetArenaPicture(int arenaId) const {
    const std::string folder = "Backgrounds/Arenas/";
    const std::string image = arenaId >= 0 && arenaId < std::ssize(arena) ? arena[arenaId].image : "";
    if (!image.empty() && engine::Assets::FindResource(folder + image)) return folder + image;
    return fmt::format("{}arena_{}", folder, arenaId);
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
    f("showBattleHistory", showBattleHistory)("showLeaderboard", showLeaderboard)("showUpdateNotes", showUpdateNotes);
    f("chestsAnchor", chestsAnchor)("stopTrophiesAboveArenaMax", stopTrophiesAboveArenaMax);
}

void ArenaCatalog::Check(CatalogCheck& check) const {
    check.That(!arena.empty(), "there are no arenas");
    for (int id = 0; id < std::ssize(arena); ++id) {
        check.That(arena[id].id == id, "arena {} is at position {}", arena[id].id, id);
        check.That(id == 0 || arena[id].trophyMin >= arena[id - 1].trophyMin, "arena {} opens before the previous one",
                   id);
    }
}

static Catalog<ArenaCatalog> arenaCatalog("data/arena", &AssetManager::LoadArenaData);

const ArenaCatalog& ArenaCatalog::Current() { return arenaCatalog.Get(); }
