#pragma once

#include "game/ui/framework/NbWindow.h"

#include <vector>

class DailyCheckInRewardPrefab;

/// The window of the daily gifts, week by week. It follows the calendar while it is open.
class DailyCheckInController : public NbWindow {
public:
    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnStart() override;

private:
    void UpdateDisplay();
    /// The footer's button.
    void Collect();

    engine::Ref<engine::SceneObject> rewardContainer;
    std::vector<engine::Ref<DailyCheckInRewardPrefab>> tiles; ///< By their day.
};
