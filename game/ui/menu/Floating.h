#pragma once

#include "engine/scene/Component.h"

/// Lets something hover: it rises and sinks a little, or swells and shrinks, without end.
class Floating : public engine::Component {
public:
    float height = 14; ///< Units, up and down.
    float growth = 0;  ///< Share of its size, larger and smaller.
    float seconds = 4; ///< For one breath.

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnUpdate() override;

private:
    float restingHeight = 0;
};
