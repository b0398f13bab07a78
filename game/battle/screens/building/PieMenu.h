#pragma once

#include <glm/vec2.hpp>
#include <vector>

namespace TDCore {

/// Returns positions for `count` buttons around a point. If there are three or more, the `cutoff` degrees below the
/// point stay free for the finger.
std::vector<glm::vec2> GetPieMenuPos(int count, glm::vec2 centre, float cutoff, float size);

} // namespace TDCore
