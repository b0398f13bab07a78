#pragma once

#include "engine/scene/Layout.h"
#include "game/core/singletons/SceneSingleton.h"

/// If free chests are only for owners of the pass, replaces the free chest with the pass's button.
class VipFeatures : public SceneSingleton<VipFeatures> {
public:
    /// Call this again after a purchase. Does nothing outside the menu.
    static void CheckVIPFeatures();

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::SceneObject> freeChestTimer, topLeftButtonTransform;
    engine::Ref<engine::SceneObject> battlePassButton; ///< Created if the page doesn't have one.
    engine::TemplateName battlePassButtonPrefab;
};
