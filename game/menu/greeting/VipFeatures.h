#pragma once

#include "engine/scene/Layout.h"
#include "game/core/singletons/SceneSingleton.h"

/// Where free chests are only for owners of the pass, the pass's button takes the free chest's place.
class VipFeatures : public SceneSingleton<VipFeatures> {
public:
    /// Call it again after a purchase. Does nothing outside the menu.
    static void CheckVIPFeatures();

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::SceneObject> freeChestTimer, topLeftButtonTransform;
    engine::Ref<engine::SceneObject> battlePassButton; ///< The page may have one of its own.
    engine::TemplateName battlePassButtonPrefab;
};
