#pragma once

#include <glm/vec3.hpp>
#include <vector>

namespace TDCore {

/// The points of a creep's current section. Most sections have only one point, which is stored in this object, so that
/// a step doesn't have to read a separate list for every creep.
class SubPath {
public:
    SubPath& operator=(const std::vector<glm::vec3>& newPoints) {
        points = newPoints;
        if (!points.empty()) first = points.front();
        return *this;
    }

    const glm::vec3& operator[](std::size_t index) const { return index == 0 ? first : points[index]; }
    const glm::vec3& front() const { return first; }
    std::size_t size() const { return points.size(); }
    bool empty() const { return points.empty(); }
    void clear() { points.clear(); }

private:
    std::vector<glm::vec3> points;
    glm::vec3 first{0};
};

} // namespace TDCore
