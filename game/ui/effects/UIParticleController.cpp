/*
 * Works out in OnCreate how long the particles can last, and starts a timer of that length on each
 * activation.
 */
#include "game/ui/effects/UIParticleController.h"

#include "engine/world/ParticleSystem.h"

static const engine::Registered<UIParticleController> registeredUIParticleController;

void UIParticleController::OnCreate() {
    // A particle born at the end of `duration` can still live for lifetime.max.
    if (const auto* particles = GetComponent<engine::ParticleSystem>())
        particleDuration = particles->duration + particles->lifetime.max;
}

void UIParticleController::OnEnable() {
    CallLaterInRealTime(particleDuration, [this] {
        object->SetActive(false);
        onRewardShown(*this);
    });
}
