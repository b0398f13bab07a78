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
    /// A free node of the player's board that takes this template.
    bool CanBuildTower(const UnitTower& prefab) const;
    /// No tower and no obstacle lies within a tower's size of the point.
    bool IsFreeGround() const;
};

} // namespace TDCore
