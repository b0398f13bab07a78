#pragma once

#include "engine/scene/Component.h"
#include "game/battle/looks/VisualObject.h"

#include <vector>

namespace TDCore {

enum class CreepType;
class Unit;
class UnitCreep;

/// Draws a boss wider than its road. If the edge of the screen or the strip with the lives would cut off the picture,
/// moves the picture away from it. Also shows the boss's abilities and the towers that they hit.
class BossLook : public engine::Component {
public:
    static constexpr float size = 1.36f; ///< In units.

    engine::Ref<engine::SceneObject> body;
    VisualObject area, heal, dash, call;
    VisualObject struck; ///< Shown on each tower that an area attack has hit.

    void OnCreate() override;
    void OnLateUpdate() override;
    void Describe(engine::Fields& f) override;

private:
    void ShowAbility(CreepType type);
    void ShowStruck(const std::vector<Unit*>& towers);

    engine::Ref<UnitCreep> boss;
};

} // namespace TDCore
