#include "engine/world/ParticleSystem.h"

namespace TDCore {

/// Restarts the particles of its object whenever the object appears, and gives them the object's rotation.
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
