#pragma once

#include "game/battle/board/BuildPlatform.h"

namespace TDCore {

/// What is under a point of the screen: a point on the ground, and possibly a node.
struct SelectInfo {
    glm::vec3 buildPoint{0};
    engine::Ref<BuildPlatform> platform;
    int nodeID = -1;

    /// Returns an empty result if there is no camera.
    static SelectInfo At(glm::vec2 screen);

    bool HasValidPoint() const { return static_cast<bool>(platform); }
    UnitTower* GetTower() const { return platform ? platform->GetTower(nodeID) : nullptr; }
    /// Returns the node where the player may put a tower of this template now, or -1 if there is none at this point.
    /// The node belongs to the player's board, or to `FreeGround` in a match where towers stand beside the boards.
    int NodeFor(const UnitTower& prefab) const;
};

} // namespace TDCore
