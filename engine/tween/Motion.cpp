/*
 * Plays a single animated value and builds the common kinds of motion. `Begin` stores the target's
 * current value, and `Show` then blends from it to the end value for a given time. A motion made
 * by `Count` has no target and passes its progress to `step` instead.
 */
#include "engine/tween/Motion.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"

namespace engine {

void Motion::Begin() {
    if (const Object* object = target.Get()) read(*object, start);
}

void Motion::Show(float secondsPassed) {
    // Durations of zero, and an infinite time as passed by `Tween::Complete`, take the second
    // branch, so nothing is divided by zero and the ease gets exactly 1.
    const float way = easing(secondsPassed < seconds ? secondsPassed / seconds : 1);
    if (const auto call = step) return (*call)(way); // copied, because the call may end its own tween
    Object* object = target.Get();
    if (object == nullptr) return;
    if (way == 1) return write(*object, end); // avoids rounding errors at the end
    Numbers now;
    // Blends all four floats, though the setter copies only as many as its value has. The "Back"
    // eases give shares outside 0 to 1, which lead past the start or end.
    for (std::size_t i = 0; i < now.size(); ++i) now[i] = start[i] + (end[i] - start[i]) * way;
    write(*object, now);
}

Motion Count(double from, double to, float seconds, std::function<void(double)> show) {
    Motion motion;
    motion.seconds = seconds;
    motion.step = std::make_shared<std::function<void(float)>>([=, show = std::move(show)](float way) {
        // An exception that got out would make `Tween::PlayAll` end the whole tween. Caught here,
        // it costs only this one call.
        try {
            show(way == 1 ? to : from + (to - from) * way);
        } catch (...) {
            Log::CurrentException("Counting");
        }
    });
    return motion;
}

Motion ScaleTo(SceneObject& object, const glm::vec3& scale, float seconds) {
    return Motion::Of(
        object, scale, seconds, [](const SceneObject& o) { return o.transform.LocalScale(); },
        [](SceneObject& o, const glm::vec3& value) { o.transform.SetLocalScale(value); });
}

Motion MoveTo(SceneObject& object, const glm::vec3& position, float seconds) {
    return Motion::Of(
        object, position, seconds, [](const SceneObject& o) { return o.transform.Position(); },
        [](SceneObject& o, const glm::vec3& value) { o.transform.SetPosition(value); });
}

Motion MoveLocallyTo(SceneObject& object, const glm::vec3& localPosition, float seconds) {
    return Motion::Of(
        object, localPosition, seconds, [](const SceneObject& o) { return o.transform.LocalPosition(); },
        [](SceneObject& o, const glm::vec3& value) { o.transform.SetLocalPosition(value); });
}

Motion TurnLocallyTo(SceneObject& object, const glm::vec3& localAngles, float seconds) {
    return Motion::Of(
        object, localAngles, seconds,
        [](const SceneObject& o) {
            // Subtracts 360 from each component above 180, so 354 becomes -6 and a turn to 0
            // covers 6 degrees instead of 354.
            const glm::vec3 angles = o.transform.LocalAngles(); // an angle of -6 degrees reads as 354
            return angles - 360.0f * glm::vec3(glm::greaterThan(angles, glm::vec3(180)));
        },
        [](SceneObject& o, const glm::vec3& value) { o.transform.SetLocalAngles(value); });
}

} // namespace engine
