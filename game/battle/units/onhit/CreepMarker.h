#pragma once

#include "game/battle/fight/Stepped.h"

namespace TDCore {

class Unit;

/// Sits on a creep that a tower has hit, and does something with it later.
class CreepMarker : public Stepped {
public:
    CreepMarker() : Stepped(StepOrder::Creeps) {}

    virtual void Init(Unit& source, Unit& creep) = 0;
    void OnStep() override {}
};

} // namespace TDCore
