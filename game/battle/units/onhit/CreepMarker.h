#pragma once

#include "engine/scene/Layout.h"
#include "game/battle/units/onhit/OnHitBehaviour.h"

namespace TDCore {

/// Sits on a creep that a tower has hit, and does something with it later.
class CreepMarker : public engine::Component {
public:
    virtual void Init(Unit& source, Unit& creep) = 0;
};

/// Puts its marker on every creep that it hits and that has none yet.
class MarkingBehaviour : public OnHitBehaviour {
public:
    void OnCreate() override;
    void OnHit(Unit& source, Unit& target, AttackInfo& attack) override;

protected:
    virtual const engine::TemplateName& Marker() const = 0;
};

} // namespace TDCore
