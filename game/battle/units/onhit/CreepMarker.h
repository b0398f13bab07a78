#pragma once

#include "game/battle/fight/Stepped.h"

namespace TDCore {

class Unit;

/// Attached to a creep that a tower has hit, to do something with it later.
class CreepMarker : public Stepped {
public:
    CreepMarker() : Stepped(StepOrder::Creeps) {}

    virtual void Init(Unit& source, Unit& creep) = 0;
    void OnStep() override {}
};

} // namespace TDCore
