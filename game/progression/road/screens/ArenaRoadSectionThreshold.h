#pragma once

#include "game/progression/road/screens/ArenaRoadSection.h"

/// Shows an arena on the road, with the cards that it unlocks and its bosses. Tapping a card or a boss explains it.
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
