/*
 * Stores the step and the window before calling SetDisplay, whose overrides read `sectionInfo`.
 */
#include "game/progression/road/screens/ArenaRoadSection.h"

#include "game/progression/road/screens/ArenaRoad.h"

void ArenaRoadSection::SetSectionInfo(const ArenaRoadSectionInfo& step, ArenaRoad& window) {
    sectionInfo = step;
    arenaRoad = &window;
    SetDisplay();
}
