#pragma once

#include "game/battle/fight/Stepped.h"

/// Lets a creep walk along its side's path, as far as tests of combat need it. At the end it begins anew.
class Walker : public TDCore::Stepped {
public:
    Walker() : Stepped(TDCore::StepOrder::Creeps) {}
    void Begin(); ///< To be called once the creep knows its side.
    void OnStep() override;

private:
    void WalkTo(std::size_t waypoint);
};
