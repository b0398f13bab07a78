#include "game/battle/screens/building/PieMenu.h"

#include <glm/glm.hpp>

namespace TDCore {

std::vector<glm::vec2> GetPieMenuPos(int count, glm::vec2 centre, float cutoff, float size) {
    if (count == 1) return {centre + glm::vec2(0, size)};
    if (count == 2) return {centre + glm::vec2(size, 10), centre + glm::vec2(-size, 10)};

    const auto buttons = static_cast<float>(count);
    const float radius = 0.35f * buttons * size, spacing = cutoff > 0 ? (360 - cutoff) / (buttons - 1) : 360 / buttons;
    std::vector<glm::vec2> places;
    for (int i = 0; i < count; ++i) {
        const float fromBelow = glm::radians(cutoff / 2 + spacing * static_cast<float>(i));
        places.push_back(centre + radius * glm::vec2(std::sin(fromBelow), -std::cos(fromBelow)));
    }
    return places;
}

} // namespace TDCore
