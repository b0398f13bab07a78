#pragma once

#include "engine/values/Color.h"

#include <glm/geometric.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

namespace engine {

/// How a camera shows the world: without perspective, so that directions and lengths are the same everywhere.
struct View {
    glm::vec3 position{0}, right{1, 0, 0}, up{0, 1, 0}, forward{0, 0, 1};
    float scale = 1;     ///< Pixels per unit.
    glm::vec2 center{0}; ///< Where `position` is on the screen, in pixels, with y pointing down.

    /// Returns the view of the UI, whose units are the pixels of the screen, from its lower left corner.
    static View OfScreen();

    glm::vec2 ToPixels(const glm::vec3& world) const { return center + DirectionToPixels(world - position); }
    glm::vec2 DirectionToPixels(const glm::vec3& direction) const {
        return glm::vec2(glm::dot(direction, right), -glm::dot(direction, up)) * scale;
    }
    float Depth(const glm::vec3& world) const { return glm::dot(world - position, forward); }
};

} // namespace engine
