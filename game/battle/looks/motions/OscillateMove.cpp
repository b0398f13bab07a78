/*
 * Sets a local position from a sine of the game time in each update, as an offset from the
 * position stored at the start.
 */
#include "engine/scene/Component.h"
#include "game/battle/looks/motions/Axis.h"

namespace TDCore {

/// Moves back and forth around its starting position.
class OscillateMove : public engine::Component {
public:
    Axis axis = Axis::X;
    float speed = 5, magnitude = 0.5f;

    void OnStart() override { startingPos = Transform().LocalPosition(); }
    void OnUpdate() override {
        // The offset comes from the clock and isn't summed up, so no error builds up, and objects
        // of equal speed move in step. At speed 5, a cycle takes 2 * pi / 5, or about 1.26
        // seconds.
        const auto way = static_cast<float>(std::sin(speed * engine::Time::Now()));
        Transform().SetLocalPosition(startingPos + DirectionOf(axis) * (magnitude * way));
    }
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("axis", axis)("speed", speed)("magnitude", magnitude);
    }

private:
    glm::vec3 startingPos{0};
};

static const engine::Registered<OscillateMove> registeredOscillateMove;

} // namespace TDCore
