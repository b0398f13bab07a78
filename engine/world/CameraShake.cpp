#include "engine/world/CameraShake.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"

#include <cmath>
#include <functional>
#include <vector>

namespace engine {
namespace {

struct Shake {
    float magnitude, roughness, fadeIn, fadeOut;
    double start;
    float phase;

    float Age() const { return static_cast<float>(Time::Now() - start); }
    bool IsOver() const { return Age() >= fadeIn + fadeOut; }
    float Strength() const {
        const float age = Age();
        if (age < fadeIn) return age / fadeIn;
        return fadeOut > 0 ? 1 - (age - fadeIn) / fadeOut : 0;
    }
};
std::vector<Shake> shakes;

/// Returns a wave that doesn't repeat within any shake.
float Wave(float t) {
    return (std::sin(t) + std::sin(t * 1.7f + 1.3f) * 0.7f + std::sin(t * 2.9f + 4.1f) * 0.4f) / 2.1f;
}

} // namespace

void CameraShake::Start(float magnitude, float roughness, float fadeIn, float fadeOut) {
    std::erase_if(shakes, std::mem_fn(&Shake::IsOver)); // `Offset` is never called where nothing is drawn
    shakes.push_back({magnitude, roughness, fadeIn, fadeOut, Time::Now(), Random::Decoration().Range(0.0f, 100.0f)});
}

glm::vec2 CameraShake::Offset() {
    std::erase_if(shakes, std::mem_fn(&Shake::IsOver));
    glm::vec2 offset(0);
    for (const Shake& shake : shakes) {
        constexpr float unitsPerMagnitude = 0.05f, turnsPerRoughness = 12;
        const float t = shake.phase + shake.Age() * shake.roughness * turnsPerRoughness;
        offset += glm::vec2(Wave(t), Wave(t + 50)) * (shake.magnitude * unitsPerMagnitude * shake.Strength());
    }
    return offset;
}

} // namespace engine
