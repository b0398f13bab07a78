#pragma once

#include "engine/scene/Component.h"

/// Lets a creep walk along its side's path, as far as tests of combat need it. At the end it begins anew.
class Walker : public engine::Component {
public:
    void Begin(); ///< To be called once the creep knows its side.
    void OnFixedUpdate() override;

private:
    void WalkTo(std::size_t waypoint);
};
