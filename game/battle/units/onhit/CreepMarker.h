#pragma once

#include "engine/scene/Component.h"

namespace TDCore {

class Unit;

/// Sits on a creep that a tower has hit, and does something with it later.
class CreepMarker : public engine::Component {
public:
    virtual void Init(Unit& source, Unit& creep) = 0;
};

} // namespace TDCore
