/*
 * Estimates a flat box in x and z for a number from its digit count and line height, to test
 * numbers for overlap. Three digits at line height 1 give 1.88 by 0.8.
 */
#pragma once

#include <glm/vec3.hpp>

#include <cmath>
#include <cstddef>

namespace TDCore {

/// The area of the ground that a number's digits cover.
struct NumberBox {
    glm::vec3 middle{0};
    float width = 0, height = 0;

    static NumberBox Of(const glm::vec3& middle, std::size_t digits, float lineHeight) {
        return {middle, (0.56f * static_cast<float>(digits) + 0.2f) * lineHeight, 0.8f * lineHeight};
    }
    NumberBox Grown(float by) const { return {middle, width + by, height + by}; }
    // Boxes that merely share an edge don't touch.
    bool Touches(const NumberBox& other) const {
        return 2 * std::abs(middle.x - other.middle.x) < width + other.width &&
               2 * std::abs(middle.z - other.middle.z) < height + other.height;
    }
};

} // namespace TDCore
