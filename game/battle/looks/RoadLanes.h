#pragma once

#include <glm/glm.hpp>

/// The room that the roads leave for what is drawn on them, between the towers, the strip with the lives and the edge
/// of the screen. In units from the middle of the world; all four quarters are alike.
namespace TDCore::RoadLanes {

constexpr glm::vec2 towersEdge{2.5f, 1}; ///< Beside the boards, and on their side towards the strip.
constexpr float stripEdge = 0.32f, screenEdge = 3.42f;

bool IsAlongStrip(const glm::vec3& place);

/// Where something of this size has to be so that it lies on the stretch of road where the walker is. What is too wide
/// for the road reaches over the towers rather than out of sight.
glm::vec3 KeepOnRoad(glm::vec3 middle, glm::vec2 size, const glm::vec3& walker);

/// The same for what only has to be seen whole: clear of the strip, and on the screen.
glm::vec3 KeepInSight(glm::vec3 middle, glm::vec2 size, const glm::vec3& walker);

} // namespace TDCore::RoadLanes
