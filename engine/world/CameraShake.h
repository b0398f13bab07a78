#pragma once

#include <glm/vec2.hpp>

namespace engine {

/// Shakes what the cameras show. This doesn't affect where objects are or what a tap hits. Simultaneous shakes add up.
class CameraShake {
public:
    /// Pushes the picture in a random direction and lets it sway back. A magnitude of 1 moves it by 0.04 units, and a
    /// roughness of 1 lets it sway about every two seconds. Shakes grow for `fadeIn` seconds, then fade for `fadeOut`.
    static void Start(float magnitude, float roughness, float fadeIn, float fadeOut);

    static glm::vec2 Offset(); ///< In units of the world, to the right and up.
};

} // namespace engine
