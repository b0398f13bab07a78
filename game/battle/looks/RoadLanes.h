#pragma once

#include <glm/glm.hpp>

/// The space on the roads for figures and numbers. It lies between the towers, the strip with the lives, and the edge
/// of the screen. Measured in units from the middle of the world; all four quarters are the same.
namespace TDCore::RoadLanes {

constexpr glm::vec2 towersEdge{2.5f, 1}; ///< Edges of the boards: x to the sides, and z towards the strip.
constexpr float stripEdge = 0.32f, screenEdge = 3.42f;

bool IsAlongStrip(const glm::vec3& place);

/// Moves `middle` so that something of this size lies on the stretch of road where `walker` is. If it is too wide for
/// the road, it covers towers rather than leaving the screen.
glm::vec3 KeepOnRoad(glm::vec3 middle, glm::vec2 size, const glm::vec3& walker);

/// Like `KeepOnRoad`, but may leave the road: it only moves things until they are fully visible, beside the strip and
/// on the screen.
glm::vec3 KeepInSight(glm::vec3 middle, glm::vec2 size, const glm::vec3& walker);

} // namespace TDCore::RoadLanes
