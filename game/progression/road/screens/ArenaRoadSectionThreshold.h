#pragma once

#include "game/progression/road/screens/ArenaRoadSection.h"

/// An arena on the road, with the cards that it brings and the bosses that are met there. A tap explains each.
class ArenaRoadSectionThreshold : public ArenaRoadSection {
public:
    void UpdateDisplay(bool isNext) override;
    void Describe(engine::Fields& f) override;

protected:
    void SetDisplay() override;

private:
    void ShowCards();
    void ShowBosses();
    void OnCardClick(const PlayerInfoStatic& card, engine::SceneObject& tile) const;
    void OnArenaIconClick();
    bool IsReached() const;
};
