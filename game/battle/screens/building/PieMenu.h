#pragma once

#include <glm/vec2.hpp>
#include <vector>

namespace TDCore {

/// Places for so many buttons around a point. Of three or more, none lies in the `cutoff` degrees below it, where the
/// finger is.
std::vector<glm::vec2> GetPieMenuPos(int count, glm::vec2 centre, float cutoff, float size);

} // namespace TDCore
