#include "engine/world/ParticleSystem.h"

namespace TDCore {

/// Starts the particles on its object anew each time that it appears, turned as the object is.
class SelectIndicator : public engine::Component {
public:
    void OnEnable() override {
        auto* system = GetComponent<engine::ParticleSystem>();
        if (system == nullptr) return;
        system->Stop();
        system->startRotation = Transform().Angles().y;
        system->Play();
    }
};

static const engine::Registered<SelectIndicator> registeredSelectIndicator;

} // namespace TDCore
