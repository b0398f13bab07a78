#pragma once

#include "engine/scene/Component.h"

/// Lets a picture hover: it rises and sinks a little, without end.
class Floating : public engine::Component {
public:
    float height = 14;  ///< Units, up and down.
    float seconds = 4;  ///< For one breath.

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnUpdate() override;

private:
    float restingHeight = 0;
};
