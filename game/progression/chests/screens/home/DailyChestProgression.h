#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"

class DailyChestProgressItem;
namespace engine {
class Label;
}

/// Shows today's chests: those that were opened, and those that come next.
class DailyChestProgression : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnStart() override;
    void OnUpdate() override;

private:
    void UpdateVisuals();

    engine::TemplateName rewardPrefab;
    engine::Ref<engine::SceneObject> row, invitation, timerContainer;
    engine::Ref<engine::Label> timerText;
    std::vector<engine::Ref<DailyChestProgressItem>> items;
};
