#pragma once

#include "engine/scene/Component.h"

namespace TDCore {

class AttackInfo;
class Unit;

/// Changes or extends the attacks of the unit that has it. A behaviour is a small component of its own: the content
/// names it in a tower's "onHitBehavioursSource", and every tower made from that record has its own copy.
class OnHitBehaviour : public engine::Component {
public:
    /// The unit fires at a target. The attack may still be changed.
    virtual void OnShoot(Unit& /*source*/, Unit& /*target*/, AttackInfo& /*attack*/) {}
    /// After each shot of an attack has left.
    virtual void PostShot() {}
    /// A shot strikes, before the target feels it. The attack may still be changed.
    virtual void OnHit(Unit& /*source*/, Unit& /*target*/, AttackInfo& /*attack*/) {}
    /// In every step of its unit, before that attacks.
    virtual void OnStep() {}
    /// Whether a shot that goes on from one creep to another has it too.
    virtual bool ApplyToRicochet() const { return true; }
};

} // namespace TDCore
