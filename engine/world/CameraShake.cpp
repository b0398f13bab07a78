#include "engine/world/CameraShake.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"

#include <cmath>
#include <functional>
#include <numbers>
#include <vector>

namespace engine {
namespace {

struct Shake {
    float magnitude, roughness, fadeIn, fadeOut;
    double start;
    glm::vec2 direction;

    float Age() const { return static_cast<float>(Time::Now() - start); }
    bool IsOver() const { return Age() >= fadeIn + fadeOut; }
    float Strength() const {
        const float age = Age();
        if (age < fadeIn) return age / fadeIn;
        return fadeOut > 0 ? 1 - (age - fadeIn) / fadeOut : 0;
    }
};
std::vector<Shake> shakes;

} // namespace

void CameraShake::Start(float magnitude, float roughness, float fadeIn, float fadeOut) {
    // Remove old shakes here, too, since `Offset` is never called if nothing is drawn.
    std::erase_if(shakes, std::mem_fn(&Shake::IsOver));
    const float angle = Random::Decoration().Range(0.0f, 2 * std::numbers::pi_v<float>);
    shakes.push_back({magnitude, roughness, fadeIn, fadeOut, Time::Now(), {std::cos(angle), std::sin(angle)}});
}

glm::vec2 CameraShake::Offset() {
    std::erase_if(shakes, std::mem_fn(&Shake::IsOver));
    glm::vec2 offset(0);
    for (const Shake& shake : shakes) {
        // A single push that swings back and forth until it fades. Faster or wider movements can trigger a seizure.
        constexpr float unitsPerMagnitude = 0.04f, radiansPerRoughness = 3;
        const float sway = std::cos((shake.Age() - shake.fadeIn) * shake.roughness * radiansPerRoughness);
        const float strength = shake.Strength();
        offset += shake.direction * (shake.magnitude * unitsPerMagnitude * strength * strength * sway);
    }
    return offset;
}

} // namespace engine
