/*
 * Adds a small turn to the object's rotation in each update, in proportion to the time that has
 * passed.
 */
#include "engine/scene/Component.h"

namespace TDCore {

/// Spins around the vertical axis.
class RotateYAxis : public engine::Component {
public:
    static constexpr float degreesPerSpeed = 35;
    float speed = 5;

    void OnUpdate() override {
        // The default speed of 5 gives 175 degrees per second, so a full turn takes about two
        // seconds.
        const float turn = glm::radians(speed * degreesPerSpeed * engine::Time::Delta());
        // The turn is multiplied from the left, so the axis is the world's and not the object's.
        // Normalizing keeps rounding errors from adding up.
        Transform().SetRotation(glm::normalize(glm::angleAxis(turn, glm::vec3(0, 1, 0)) * Transform().Rotation()));
    }
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("speed", speed);
    }
};

static const engine::Registered<RotateYAxis> registeredRotateYAxis;

} // namespace TDCore
