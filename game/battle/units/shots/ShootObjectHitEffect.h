#pragma once

#include "engine/scene/Component.h"
#include "engine/values/Color.h"

namespace TDCore {

/// The effect where a shot lands: particles in the tower's colour or their own, and optionally a camera shake. Its
/// object is inactive until the effect plays.
class ShootObjectHitEffect : public engine::Component {
public:
    bool useShotColour = true;
    float shakeMagnitude = 0; ///< If 0, the camera doesn't shake.
    float shakeRoughness = 4, shakeFadeIn = 0.1f, shakeFadeOut = 0.5f;

    void Play(const glm::vec3& position, const engine::Color& colour);
    /// Returns the longest time for which the effect can be visible.
    float Seconds() const;

    void OnDisable() override;
    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
