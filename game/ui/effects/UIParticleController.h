#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

/// Deactivates its object once the last particle of its particle system has disappeared, and raises `onRewardShown`.
class UIParticleController : public engine::Component {
public:
    engine::Event<UIParticleController&> onRewardShown;

    void OnCreate() override;
    void OnEnable() override;

private:
    float particleDuration = 0;
};
