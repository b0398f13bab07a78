#pragma once

#include "engine/scene/Component.h"
#include "game/progression/road/ArenaRoadData.h"

class ArenaRoad;

/// A row of the trophy road's window.
class ArenaRoadSection : public engine::Component {
public:
    void SetSectionInfo(const ArenaRoadSectionInfo& step, ArenaRoad& window);
    /// What changes with the player's progress. `isNext`: it is the first step that he hasn't reached.
    virtual void UpdateDisplay(bool isNext) = 0;
    /// -1 for an arena.
    int GetRewardUniqueID() const { return sectionInfo.IsReward() ? sectionInfo.trophyRewardInfo->uniqueID : -1; }

protected:
    /// What stays the same.
    virtual void SetDisplay() = 0;

    ArenaRoadSectionInfo sectionInfo;
    engine::Ref<ArenaRoad> arenaRoad;
};
