#include "game/progression/arenas/catalog/ArenaInfo.h"

#include "engine/core/Fields.h"
#include "game/core/texts/LocalizationManager.h"

std::string ArenaInfo::Name() const {
    const std::string tag = "txtArena" + std::to_string(id) + "Name";
    return LocalizationManager::HasText(tag) ? LocalizationManager::GetTextWithTag(tag) : name;
}

void ArenaInfo::Describe(engine::Fields& f) {
    f("id", id)("name", name)("trophyWin", trophyWin)("trophyLose", trophyLose)("betAmount", betAmount);
    f("trophyMin", trophyMin)("trophyMax", trophyMax)("targetWPercent", targetWPercent)("minGkLevel", minGkLevel);
    f("image", image)("displayName", displayName)("arenaColorMain", arenaColorMain);
    f("arenaColorAccent", arenaColorAccent)("coinGrantWinMin", coinGrantWinMin)("coinGrantWinMax", coinGrantWinMax);
    f("tutorialReplay", tutorialReplay)("roundInfo", roundInfo);
}

void RoundInfo::Describe(engine::Fields& f) {
    f("roundId", roundId)("xMin", xMin)("xMax", xMax)("zMin", zMin)("zMax", zMax);
}
