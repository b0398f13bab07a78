#pragma once

#include "engine/scene/Component.h"

/// Shows those chests on the home page that the arenas' catalog and the settings ask for, and opens those that open by
/// themselves.
class ChestPanels : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnStart() override;

private:
    engine::Ref<engine::SceneObject> wonChests; ///< Holds the next two, of which one is shown.
    engine::Ref<engine::SceneObject> chestSystem, luckyDrop;
    engine::Ref<engine::SceneObject> freeChests, goalChest;
    engine::Ref<engine::SceneObject> banners; ///< Above and below them are the other places for won chests.
};
