#pragma once

#include "engine/scene/Component.h"
#include "game/persistence/prefs/Pref.h"

namespace TDCore {

/// A bin that appears while a tower is dragged. The tower that is brought there is gone at once.
class TowerDeletionHandler : public engine::Component {
public:
    static constexpr Pref<bool> hasBeenUsed{"HasUsedTowerBin"}; ///< In any match: the player knows it.

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnUpdate() override;

private:
    engine::Ref<engine::SceneObject> zone;
    engine::Ref<engine::SceneObject> idleContent; ///< Has the place while nothing is dragged.
};

} // namespace TDCore
