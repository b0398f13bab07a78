#pragma once

#include "engine/scene/Component.h"

namespace TDCore {

class AttackInfo;
class Unit;

/// Changes or extends a unit's attacks. Each behaviour is a small component: a card's file names it in `[[behaviour]]`,
/// and every tower of that card has its own copy.
class OnHitBehaviour : public engine::Component {
public:
    /// Called when the unit fires at a target, or its shot at a node hits a tower. The attack can still be changed.
    virtual void OnShoot(Unit& /*source*/, Unit& /*target*/, AttackInfo& /*attack*/) {}
    /// Called after each shot of an attack.
    virtual void PostShot() {}
    /// Called when a shot reaches its target, before the target takes damage. The attack can still be changed.
    virtual void OnHit(Unit& /*source*/, Unit& /*target*/, AttackInfo& /*attack*/) {}
    /// Called in every step, before the unit attacks.
    virtual void OnStep() {}
    /// Returns whether shots that bounce from one creep to another have the behaviour too.
    virtual bool ApplyToRicochet() const { return true; }
};

} // namespace TDCore
