#pragma once

#include "engine/values/Color.h"
#include "engine/scene/Component.h"

namespace TDCore {

/// What is seen where a shot lands: particles in the colour of the tower, and perhaps a shake. Its object is shown only
/// while it plays.
class ShootObjectHitEffect : public engine::Component {
public:
    bool useShotColour = true;
    float shakeMagnitude = 0; ///< 0: the camera stays still.
    float shakeRoughness = 4, shakeFadeIn = 0.1f, shakeFadeOut = 0.5f;

    void Play(const glm::vec3& position, const engine::Color& colour);
    /// The longest that it can be seen.
    float Seconds() const;

    void OnDisable() override;
    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
