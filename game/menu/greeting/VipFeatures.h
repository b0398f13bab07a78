#pragma once

#include "engine/scene/Layout.h"
#include "game/core/singletons/SceneSingleton.h"

/// While `vipEnabled` is on, hides the free chest, and adds the pass's button if it is missing.
class VipFeatures : public SceneSingleton<VipFeatures> {
public:
    /// Does nothing outside the menu.
    static void CheckVIPFeatures();

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::SceneObject> freeChestTimer, topLeftButtonTransform;
    engine::Ref<engine::SceneObject> battlePassButton; ///< May be created later.
    engine::TemplateName battlePassButtonPrefab;
};
