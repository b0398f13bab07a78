#pragma once

#include <glm/vec2.hpp>

namespace engine {

/// Shakes what the cameras show; where things are and what a tap hits stays as it is. Shakes add up.
class CameraShake {
public:
    /// A magnitude of 1 moves the picture by about a twentieth of a unit, a roughness of 1 about twice a second. It
    /// grows for `fadeIn` seconds and fades for `fadeOut` seconds.
    static void Start(float magnitude, float roughness, float fadeIn, float fadeOut);

    static glm::vec2 Offset(); ///< In units of the world, to the right and up.
};

} // namespace engine
