#pragma once

#include "engine/scene/Component.h"
#include "game/battle/looks/VisualObject.h"

#include <vector>

namespace TDCore {

enum class CreepType;
class Unit;
class UnitCreep;

/// Draws a boss wider than his road, leaning out of it where the strip or the screen's edge would cut him. Shows what
/// he does, and to whom.
class BossLook : public engine::Component {
public:
    static constexpr float size = 1.36f; ///< Units that his figure covers, each way.

    engine::Ref<engine::SceneObject> body;
    VisualObject area, heal, dash, call;
    VisualObject struck; ///< On each tower that an area attack has hit.

    void OnCreate() override;
    void OnLateUpdate() override;
    void Describe(engine::Fields& f) override;

private:
    void ShowAbility(CreepType type);
    void ShowStruck(const std::vector<Unit*>& towers);

    engine::Ref<UnitCreep> boss;
};

} // namespace TDCore
