#pragma once

#include "engine/scene/Layout.h"
#include "game/battle/units/traps/TrapObject.h"

namespace TDCore {

/// Flies to its target and explodes there, once: ordinary creeps around it are gone, a boss loses a share of its hit
/// points for each star of the tower.
class NukeTrap : public TrapObject {
public:
    float NukeRangeBase = 3;
    float NukeRangeIncrease = 0.5f;     ///< For each level of the nuke card.
    engine::TemplateName perkExplosion; ///< How it lands when the card's perk strikes.

    static constexpr int NUKE_TOWER_ID = 54;

    using TrapObject::InitTrap;
    void InitTrap(const Placement& placement) override;
    void OnCreate() override;
    void OnStep() override;
    void Describe(engine::Fields& f) override;

protected:
    glm::vec3 FindTargetPosition(const glm::vec3&) override { return targetPos; }
    void HitUnit(Unit&) override {}
    void DestroyTrap() override {} // it goes when its landing has been seen

private:
    void Explode();

    engine::Ref<ShootObjectHitEffect> usualLanding, perkLanding;
    bool exploded = false;
    int towerLevel = 0;
    float blastRadius = 0;
};

} // namespace TDCore
