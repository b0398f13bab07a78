#pragma once

#include <glm/vec2.hpp>

namespace engine {

/// Shakes what the cameras show. This doesn't affect where objects are or what a tap hits. Simultaneous shakes add up.
class CameraShake {
public:
    /// A magnitude of 1 moves the picture by about a twentieth of a unit, and a roughness of 1 does so about twice a
    /// second. The shake grows for `fadeIn` seconds and fades for `fadeOut` seconds.
    static void Start(float magnitude, float roughness, float fadeIn, float fadeOut);

    static glm::vec2 Offset(); ///< In units of the world, to the right and up.
};

} // namespace engine
