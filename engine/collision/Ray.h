#pragma once

#include <glm/vec3.hpp>

namespace engine {

struct Ray {
    glm::vec3 origin{0};
    glm::vec3 direction{0, 0, 1}; ///< Of length 1.
};

} // namespace engine
