#pragma once

#include "engine/scene/Component.h"

/// Shows those chests on the home page that the arenas' catalog and the settings ask for.
class ChestPanels : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnCreate() override;

private:
    engine::Ref<engine::SceneObject> wonChests; ///< Holds the next two, of which one is shown.
    engine::Ref<engine::SceneObject> chestSystem, luckyDrop;
    engine::Ref<engine::SceneObject> freeChests, goalChest;
};
