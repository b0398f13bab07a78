#pragma once

#include "game/ui/framework/NbWindow.h"

#include <vector>

class DailyCheckInRewardPrefab;

/// The window of the daily rewards, with a section for each week. Updates itself when a new day begins.
class DailyCheckInController : public NbWindow {
public:
    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnStart() override;

private:
    void UpdateDisplay();
    /// Called by the button at the bottom.
    void Collect();

    engine::Ref<engine::SceneObject> rewardContainer;
    std::vector<engine::Ref<DailyCheckInRewardPrefab>> tiles; ///< By day.
};
