#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Button;
class Image;
class Label;
class Slider;
} // namespace engine

/// The button for the goal chest, with the player's co-op tickets.
class GoalChest : public engine::Component {
public:
    void ClickChest();

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;

private:
    void UpdateGoalDisplay(int tickets);
    void ShowRest();

    engine::Ref<engine::Button> button;
    engine::Ref<engine::Image> chestImage;
    engine::Ref<engine::Label> progressText, goalChestText;
    engine::Ref<engine::Slider> progressBar;
    engine::Ref<engine::SceneObject> progressCompleteImage;
    bool isResting = false;
};
