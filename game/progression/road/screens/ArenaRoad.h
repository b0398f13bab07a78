#pragma once

#include "game/progression/road/ArenaRoadData.h"
#include "game/ui/framework/NbWindow.h"

class ArenaRoadSection;
class RewardTrack;

/// The trophy road's window: the steps on a track that glides to where the player stands, and under it what to do next.
class ArenaRoad : public NbWindow {
public:
    inline static engine::Event<> onOpened;
    inline static engine::Event<> onPlay; ///< The window has closed, and the player wants a match.

    /// Takes every reward that is reached. False when there was none to take.
    bool OnRewardBtnClicked();
    void UpdateRoad();
    void ScrollToHighestRewardLevel();
    /// None when the road has no such reward.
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
    /// Of the bar that lags.
    float ReachedPlace() const;
    void CollectOrPlay();

    engine::Ref<RewardTrack> track;
    ArenaRoadData road;
    std::vector<engine::Ref<ArenaRoadSection>> sections; ///< One for each step.
};
