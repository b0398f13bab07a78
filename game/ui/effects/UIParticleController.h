#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

/// Switches its object off once the last particle of the system on it has gone, and says so.
class UIParticleController : public engine::Component {
public:
    engine::Event<UIParticleController&> onRewardShown;

    void OnCreate() override;
    void OnEnable() override;

private:
    float particleDuration = 0;
};
