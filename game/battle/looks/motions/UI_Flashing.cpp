/*
 * Drives the opacity of a canvas group with a counter that starts again after each period.
 */
#include "engine/ui/CanvasGroup.h"

namespace TDCore {

/// Fades from `max` towards `min` within a second, and restarts `frequency` times per second.
class UI_Flashing : public engine::Component {
public:
    using Needs = engine::CanvasGroup;
    bool inverse = false;
    float min = 0, max = 1, frequency = 1;

    void OnUpdate() override {
        // Keeps the division below from a frequency of zero, and also rejects negative values and
        // NaN.
        if (!(frequency > 0)) return;
        // The remainder carries over into the next period, so the rhythm doesn't depend on the
        // frame rate.
        counter = std::fmod(counter + engine::Time::Delta(), 1 / frequency);
        // At a frequency of 2, the fade restarts after half a second, when it is halfway. At 0.5,
        // it ends after one second and the last value is held for another.
        const float way = std::min(counter, 1.0f);
        GetComponent<engine::CanvasGroup>()->alpha = inverse ? glm::mix(min, max, way) : glm::mix(max, min, way);
    }
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("inverse", inverse)("min", min)("max", max);
        f("frequency", frequency);
    }

private:
    float counter = 0;
};

static const engine::Registered<UI_Flashing> registeredUIFlashing;

} // namespace TDCore
