#pragma once

#include "game/progression/road/screens/ArenaRoadSection.h"

/// Shows a reward on the road: its tile, its name, and how far away it is.
class ArenaRoadSectionReward : public ArenaRoadSection {
public:
    void UpdateDisplay(bool isNext) override;

protected:
    void SetDisplay() override;
};
