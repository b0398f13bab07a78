#include "engine/world/Camera.h"

namespace TDCore {

/// Turns its object to the camera, so that its x-y plane is upright for this device's player, even on a guest.
class Billboard : public engine::Component {
public:
    void OnEnable() override { OnLateUpdate(); }
    void OnLateUpdate() override {
        const engine::Camera* camera = engine::Camera::Main();
        if (camera == nullptr) return;
        const glm::quat wanted = camera->Transform().Rotation();
        if (std::abs(glm::dot(wanted, Transform().Rotation())) < 0.99999f) Transform().SetRotation(wanted);
    }
};

static const engine::Registered<Billboard> registeredBillboard;

} // namespace TDCore
