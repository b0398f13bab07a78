/*
 * Plays the particles and the camera shake where a shot lands, and tells how long they take. The
 * shot uses that time to decide when it may return to the pool.
 */
#include "game/battle/units/shots/ShootObjectHitEffect.h"

#include "engine/world/CameraShake.h"
#include "engine/world/ParticleSystem.h"

namespace TDCore {

static const engine::Registered<ShootObjectHitEffect> registeredShootObjectHitEffect;

void ShootObjectHitEffect::Play(const glm::vec3& position, const engine::Color& colour) {
    auto* particles = GetComponent<engine::ParticleSystem>();
    // Without particles there is no shake either, and `Seconds` returns 0.
    if (particles == nullptr) return;
    if (useShotColour) particles->SetStartColor(colour);
    object->SetActive(false); // restart it, because a trap shows it repeatedly
    // Moved while inactive, so that the particles start at the new place.
    Transform().SetPosition(position);
    object->SetActive(true);
    if (shakeMagnitude > 0) engine::CameraShake::Start(shakeMagnitude, shakeRoughness, shakeFadeIn, shakeFadeOut);
}

float ShootObjectHitEffect::Seconds() const {
    const auto* particles = GetComponent<engine::ParticleSystem>();
    // The last particle may appear at the very end of the duration: a delay of 0.1, a duration of
    // 0.5 and a longest lifetime of 1 give 1.6 seconds.
    return particles != nullptr ? particles->startDelay + particles->duration + particles->lifetime.max : 0;
}

/// Hides the effect, so that it isn't visible when the pool reuses the shot.
void ShootObjectHitEffect::OnDisable() { object->SetActive(false); }

void ShootObjectHitEffect::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("useShotColour", useShotColour)("shakeMagnitude", shakeMagnitude)("shakeRoughness", shakeRoughness);
    f("shakeFadeIn", shakeFadeIn)("shakeFadeOut", shakeFadeOut);
}

} // namespace TDCore
