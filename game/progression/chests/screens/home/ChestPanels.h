#pragma once

#include "engine/scene/Component.h"

/// Shows the home page's chests, depending on the arena catalog and the settings. If won chests open by themselves,
/// this opens them.
class ChestPanels : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnStart() override;

private:
    engine::Ref<engine::SceneObject> wonChests; ///< The parent of `chestSystem` and `luckyDrop`.
    engine::Ref<engine::SceneObject> chestSystem, luckyDrop;
    engine::Ref<engine::SceneObject> freeChests, goalChest;
    engine::Ref<engine::SceneObject> banners; ///< Won chests can also be above these.
};
