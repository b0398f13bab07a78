#pragma once

#include "game/battle/board/BuildPlatform.h"

namespace TDCore {

/// What lies under a place of the screen: a point on the ground, and perhaps a node.
struct SelectInfo {
    glm::vec3 buildPoint{0};
    engine::Ref<BuildPlatform> platform;
    int nodeID = -1;

    /// Nothing without a camera.
    static SelectInfo At(glm::vec2 screen);

    bool HasValidPoint() const { return static_cast<bool>(platform); }
    UnitTower* GetTower() const { return platform ? platform->GetTower(nodeID) : nullptr; }
    /// Where the player may put such a tower: a free node of his board, or the point itself in a match where towers
    /// stand beside the boards. -1: not here.
    int NodeFor(const UnitTower& prefab) const;
};

} // namespace TDCore
