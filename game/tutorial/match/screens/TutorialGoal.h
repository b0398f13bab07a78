#pragma once

#include "engine/scene/Component.h"
#include "game/tutorial/scripts/DialogDB.h"

namespace engine {
class Image;
class Slider;
} // namespace engine
class LocalizedTMPro;

/// The bar that shows the progress towards what a line asks for. Its count doesn't decide when the line ends.
class TutorialGoal : public engine::Component {
public:
    void Set(DialogDB::GoalType type, int target);
    /// Stops counting, but leaves the bar visible.
    void ResetGoalInfo() { activeGoal = DialogDB::GoalType::None; }
    void Hide() { object->SetActive(false); }

    void Describe(engine::Fields& f) override;
    void OnCreate() override;

private:
    void IncrementGoalProgress(DialogDB::GoalType type, int amount = 1);
    void RefreshProgressBar();

    engine::Ref<engine::Slider> progressBar;
    engine::Ref<LocalizedTMPro> progressText;
    engine::Ref<engine::Image> icon;
    DialogDB::GoalType activeGoal = DialogDB::GoalType::None;
    int goalTargetAmount = 0, goalTargetSoFar = 0, goalLastSavedValue = 0;
};
