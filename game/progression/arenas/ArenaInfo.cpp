#include "game/progression/arenas/ArenaInfo.h"

#include "engine/core/Fields.h"
#include "game/core/texts/LocalizationManager.h"

std::string ArenaInfo::Name() const {
    const std::string tag = "Arena" + std::to_string(id);
    if (!LocalizationManager::HasText(tag, XMLDatabase::Data)) return name;
    return LocalizationManager::GetTextWithTag(tag, {}, XMLDatabase::Data);
}

void ArenaInfo::Describe(engine::Fields& f) {
    f("id", id)("name", name)("trophyWin", trophyWin)("trophyLose", trophyLose)("betAmount", betAmount);
    f("trophyMin", trophyMin)("trophyMax", trophyMax)("targetWPercent", targetWPercent)("minGkLevel", minGkLevel);
    f("image", image)("displayName", displayName)("arenaColorMain", arenaColorMain);
    f("arenaColorAccent", arenaColorAccent)("coinGrantWinMin", coinGrantWinMin)("coinGrantWinMax", coinGrantWinMax);
    f("tutorialReplay", tutorialReplay);
}
