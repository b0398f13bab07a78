#pragma once

#include "engine/scene/Layout.h"
#include "game/battle/units/traps/TrapObject.h"

namespace TDCore {

/// Flies to its target and explodes there once. The attack's damage equals a creep's hit points or, for a boss, a share
/// of them that grows with the tower's level.
class NukeTrap : public TrapObject {
public:
    float NukeRangeBase = 3;
    float NukeRangeIncrease = 0.5f;     ///< Added to the radius for each level of the nuke card.
    engine::TemplateName perkExplosion; ///< Replaces the usual explosion when the card's skill is triggered.

    static constexpr int NUKE_TOWER_ID = 54;

    using TrapObject::InitTrap;
    void InitTrap(const Placement& placement) override;
    void OnCreate() override;
    void OnStep() override;
    void Describe(engine::Fields& f) override;

protected:
    glm::vec3 FindTargetPosition(const glm::vec3&) override { return targetPos; }
    void HitUnit(Unit&) override {}
    void DestroyTrap() override {} // it stays until its explosion has been shown

private:
    void Explode();

    engine::Ref<ShootObjectHitEffect> usualLanding, perkLanding;
    bool exploded = false;
    int towerLevel = 0;
    float blastRadius = 0;
};

} // namespace TDCore
