#pragma once

#include "game/battle/fight/Stepped.h"

namespace TDCore {

class Unit;

/// Stays attached to a creep that a tower has hit. Derived classes say what happens while the creep lives or dies.
class CreepMarker : public Stepped {
public:
    CreepMarker() : Stepped(StepOrder::Creeps) {}

    virtual void Init(Unit& source, Unit& creep) = 0;
    void OnStep() override {}
};

} // namespace TDCore
