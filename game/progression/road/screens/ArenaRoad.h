#pragma once

#include "game/progression/road/ArenaRoadData.h"
#include "game/ui/framework/NbWindow.h"

class ArenaRoadSection;
class RewardTrack;

/// The window of the trophy road: a track that scrolls to the player's position, and what to do next.
class ArenaRoad : public NbWindow {
public:
    inline static engine::Event<> onOpened;
    /// Raised when the player closes the window to play a match.
    inline static engine::Event<> onPlay;

    /// Claims every reward that has been reached. Returns whether any was claimed.
    bool OnRewardBtnClicked();
    void UpdateRoad();
    void ScrollToHighestRewardLevel();
    /// Returns nullptr if the road has no such reward.
    ArenaRoadSection* FindReward(int uniqueId) const;

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnStart() override;
    void OnDisable() override;

private:
    void UpdateProgressBar();
    void UpdateUpgradeBar();
    void UpdateFooter();
    float UpgradePlace() const;
    /// Returns how far the player has come. With the upgrade road, this is the position of the bar that is behind.
    float ReachedPlace() const;
    void CollectOrPlay();

    engine::Ref<RewardTrack> track;
    ArenaRoadData road;
    std::vector<engine::Ref<ArenaRoadSection>> sections; ///< One for each step.
};
