#pragma once

#include "engine/scene/Component.h"

#include <vector>

namespace TDCore {

/// The way that creeps walk past a board. The player's is called "Path_Player", the other side's "Path_Opponent".
class Path : public engine::Component {
public:
    std::vector<engine::Ref<engine::SceneObject>> waypointTList;

    /// The path of a side, or none outside a match.
    static Path* OfSide(bool isPlayer);

    const std::vector<glm::vec3>& GetAllWaypointList() const { return points; }
    float GetDistanceToEnd() const { return length; }
    /// From a waypoint to the end; the first leg, which leads from the spawn point, isn't counted.
    float GetRemainingDistance(int startWP) const;
    float GetSqrRemainingDistance(int startWP) const;

    void OnEnable() override;
    void OnDisable() override;
    void Describe(engine::Fields& f) override;

private:
    std::vector<glm::vec3> points;
    float length = 0;
};

} // namespace TDCore
