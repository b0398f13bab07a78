#pragma once

#include "engine/core/Color.h"
#include "engine/core/Fields.h"
#include "engine/drawing/Picture.h"
#include "engine/scene/SceneObject.h"

#include <optional>
#include <vector>

namespace TDCore {

class Unit;

/// How a shot or a trap looks.
class ShootObjectVisControl {
public:
    struct Line {
        std::vector<glm::vec3> points;
        float width = 0;
    };
    std::vector<Line>& Lines() { return lines; }

    void InitVis(Unit* source, float flightSeconds, engine::SceneObject* carrier, const std::optional<engine::Color>& colour);
    void UpdateVis(float seconds);
    /// Shows the hit there. False when there is nothing to show, else the carrier waits for the end of it.
    bool Hit(const glm::vec3& position, bool hide);
    bool HitIsOver() const { return true; }

    void Describe(engine::Fields& f);

private:
    std::vector<Line> lines{1};
};

} // namespace TDCore
