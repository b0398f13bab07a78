#pragma once

#include "engine/scene/Component.h"
#include "game/persistence/prefs/Pref.h"

namespace TDCore {

/// A bin that appears while the player drags a tower. A tower that is dragged there is deleted immediately.
class TowerDeletionHandler : public engine::Component {
public:
    static constexpr Pref<bool> hasBeenUsed{"HasUsedTowerBin"}; ///< Whether the player has ever used the bin.

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnUpdate() override;

private:
    engine::Ref<engine::SceneObject> zone;
    engine::Ref<engine::SceneObject> idleContent; ///< Shown instead of the bin while nothing is dragged.
};

} // namespace TDCore
