#pragma once

#include "game/battle/looks/units/UnitFrame.h"

namespace TDCore {

class UnitCreep;

/// Shows that a creep was hit: it flashes and is pushed back along its road, but only visually. A layout can add a sign
/// for its armour, which empties with the hits.
class CreepFrame : public UnitFrame {
public:
    engine::Ref<engine::SpriteRenderer> figure, flash, creepArmour;
    bool showsArmour = false; ///< Whether to show the armour of creeps. Ignored in co-op.
    float flashSeconds = 0.1f;
    float pushSeconds = 0.24f, pushDistance = 0.09f; ///< Hits during a push don't start another one.

    void InitFrame(Unit& unit) override;
    void InitSpawn() override;

    void OnLateUpdate() override;
    void Describe(engine::Fields& f) override;

private:
    void AnimationTrigger(const std::string& trigger) override;
    void DrainArmour();
    void Rest();

    engine::Ref<UnitCreep> creep;
    float startHP = 0;
    float sinceHit = 0;
    glm::vec3 backwards{0};
};

} // namespace TDCore
