#include "engine/core/Random.h"
#include "engine/scene/Component.h"
#include "game/battle/looks/motions/Axis.h"

namespace TDCore {

/// Rocks back and forth around an axis of the world, and rests at each end.
class OscillateRotate : public engine::Component {
public:
    Axis axis = Axis::X;
    float speed = 1; ///< In degrees per sixtieth of a second.
    float rotateDuration = 2, cooldown = 1;

    void OnStart() override {
        currentTimer = rotateDuration / 2;
        sign = engine::Random::Decoration().Range(0.0f, 1.0f) < 0.5f ? 1 : -1;
    }
    void OnUpdate() override {
        if ((currentCD -= engine::Time::Delta()) > 0) return;
        // Don't turn past the end of a swing, or the object would drift away over the minutes.
        const float seconds = std::min(engine::Time::Delta(), currentTimer);
        const glm::quat turn = glm::angleAxis(glm::radians(speed * sign * 60 * seconds), DirectionOf(axis));
        Transform().SetRotation(glm::normalize(turn * Transform().Rotation()));
        if ((currentTimer -= seconds) > 0) return;
        currentCD = cooldown;
        currentTimer = rotateDuration;
        sign = -sign;
    }
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("axis", axis)("speed", speed)("rotateDuration", rotateDuration);
        f("cooldown", cooldown);
    }

private:
    float sign = 1, currentCD = 0.5f, currentTimer = 0;
};

static const engine::Registered<OscillateRotate> registeredOscillateRotate;

} // namespace TDCore
