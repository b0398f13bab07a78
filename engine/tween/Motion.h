#pragma once

#include "engine/core/Ref.h"
#include "engine/tween/Easing.h"

#include <array>
#include <concepts>
#include <cstring>
#include <functional>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <memory>

namespace engine {

class SceneObject;

/// Animates a value of an object. It starts from the value that the object has when the motion begins.
///
/// Any value that consists of up to four floats can be animated, with a getter and a setter that capture nothing:
///
///     Motion::Of(*image, 0.8f, seconds, [](const Image& i) { return i.fillAmount; },
///                [](Image& i, float share) { i.fillAmount = share; })
class Motion {
public:
    template <std::derived_from<Object> T, class Value, class Getter, class Setter>
    static Motion Of(T& target, const Value& end, float seconds, Getter, Setter) {
        static_assert(sizeof(Value) % sizeof(float) == 0 && sizeof(Value) <= sizeof(Numbers) &&
                      std::is_trivially_copyable_v<Value>);
        static_assert(std::is_empty_v<Getter> && std::is_empty_v<Setter>,
                      "the getter and setter must not capture anything");
        Motion motion;
        motion.target = &target;
        motion.seconds = seconds;
        std::memcpy(motion.end.data(), &end, sizeof(Value));
        motion.read = [](const Object& object, Numbers& numbers) {
            const Value value = Getter()(static_cast<const T&>(object));
            std::memcpy(numbers.data(), &value, sizeof(Value));
        };
        motion.write = [](Object& object, const Numbers& numbers) {
            Value value;
            std::memcpy(static_cast<void*>(&value), numbers.data(), sizeof(Value));
            Setter()(static_cast<T&>(object), value);
        };
        return motion;
    }

    Motion&& With(Easing newEasing) && {
        easing = std::move(newEasing);
        return std::move(*this);
    }

private:
    friend class Tween;
    friend Motion Count(double from, double to, float seconds, std::function<void(double)> show);
    using Numbers = std::array<float, 4>;

    void Begin();
    /// Sets the target to its state at this time, in seconds since the motion began.
    void Show(float secondsPassed);

    Ref<Object> target;
    void (*read)(const Object&, Numbers&) = nullptr;
    void (*write)(Object&, const Numbers&) = nullptr;
    std::shared_ptr<const std::function<void(float way)>> step; // called instead of changing a target
    Numbers start{}, end{};
    float seconds = 0;
    Easing easing;
};

/// Animates a number, and passes it to `show` in every frame. The last call gets exactly `to`.
Motion Count(double from, double to, float seconds, std::function<void(double)> show);

Motion ScaleTo(SceneObject& object, const glm::vec3& scale, float seconds);
inline Motion ScaleTo(SceneObject& object, float scale, float seconds) {
    return ScaleTo(object, glm::vec3(scale), seconds);
}
Motion MoveTo(SceneObject& object, const glm::vec3& position, float seconds);
Motion MoveLocallyTo(SceneObject& object, const glm::vec3& localPosition, float seconds);
/// Starts from angles between -180 and 180, and uses the end angles as given: from 0, 360 is a full turn.
Motion TurnLocallyTo(SceneObject& object, const glm::vec3& localAngles, float seconds);

} // namespace engine
