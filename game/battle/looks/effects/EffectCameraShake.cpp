#include "engine/scene/Component.h"
#include "engine/world/CameraShake.h"

namespace TDCore {

/// Shakes the screen whenever its object appears. Use it only for big moments.
class EffectCameraShake : public engine::Component {
public:
    float shakeMagnitude = 2, shakeRoughness = 2, shakeFadeIn = 0.1f, shakeFadeOut = 1;

    void OnEnable() override { engine::CameraShake::Start(shakeMagnitude, shakeRoughness, shakeFadeIn, shakeFadeOut); }
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("shakeMagnitude", shakeMagnitude)("shakeRoughness", shakeRoughness)("shakeFadeIn", shakeFadeIn);
        f("shakeFadeOut", shakeFadeOut);
    }
};

static const engine::Registered<EffectCameraShake> registeredEffectCameraShake;

} // namespace TDCore
