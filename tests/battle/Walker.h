#pragma once

#include "engine/scene/Component.h"

/// Lets a creep walk along its side's path, as far as tests of combat need it. At the end it begins anew.
class Walker : public engine::Component {
public:
    void OnEnable() override;
    void OnFixedUpdate() override;

private:
    void WalkTo(std::size_t waypoint);
};
