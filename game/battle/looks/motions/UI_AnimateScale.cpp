/*
 * Sets the scale from a sine of the real time in each update, on top of the scale stored at the
 * start.
 */
#include "engine/scene/Component.h"

namespace TDCore {

/// Pulsates, even while the game is paused.
class UI_AnimateScale : public engine::Component {
public:
    float magnitude = 0.5f;

    void OnStart() override { defaultScale = Transform().LocalScale(); }
    void OnUpdate() override {
        // Maps the sine to the range from 0 to 1, so that the object swells from its starting
        // scale and returns to it. A cycle takes 2 * pi / 10, or about 0.63 seconds.
        const auto swell = static_cast<float>(0.5 + 0.5 * std::sin(10 * engine::Time::Real()));
        Transform().SetLocalScale(defaultScale + magnitude * swell);
    }
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("magnitude", magnitude);
    }

private:
    glm::vec3 defaultScale{1};
};

static const engine::Registered<UI_AnimateScale> registeredUIAnimateScale;

} // namespace TDCore
