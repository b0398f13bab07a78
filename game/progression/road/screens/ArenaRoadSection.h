#pragma once

#include "engine/scene/Component.h"
#include "game/progression/road/ArenaRoadData.h"

class ArenaRoad;

/// Base class for the rows in the trophy road's window.
class ArenaRoadSection : public engine::Component {
public:
    void SetSectionInfo(const ArenaRoadSectionInfo& step, ArenaRoad& window);
    /// Updates what depends on the player's progress. `isNext` is true for the first step that they haven't reached.
    virtual void UpdateDisplay(bool isNext) = 0;
    /// Returns -1 for an arena.
    int GetRewardUniqueID() const { return sectionInfo.IsReward() ? sectionInfo.trophyRewardInfo->uniqueID : -1; }

protected:
    /// Displays what doesn't depend on the player's progress.
    virtual void SetDisplay() = 0;

    ArenaRoadSectionInfo sectionInfo;
    engine::Ref<ArenaRoad> arenaRoad;
};
