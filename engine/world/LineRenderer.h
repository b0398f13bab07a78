#pragma once

#include "engine/drawing/Picture.h"
#include "engine/values/Curve.h"
#include "engine/values/Gradient.h"
#include "engine/world/Drawable.h"

#include <vector>

namespace engine {

/// A line through points.
class LineRenderer : public Drawable {
public:
    std::vector<glm::vec3> points;
    bool inWorldSpace = true; ///< If false, the points move with the object.
    bool closed = false;      ///< Whether the last point is connected to the first.
    float width = 0.1f;       ///< In units.
    /// Share of the width from the beginning (0) to the end (1). If it has no keys, the width is constant.
    Curve widthAlong;
    Gradient colorAlong;
    Picture picture;        ///< Repeated along the line.
    float repeatLength = 0; ///< In units. If 0, the picture keeps its proportions.
    float scrollSpeed = 0;  ///< In repetitions per second.

    void Describe(Fields& f) override;
    void Draw(const View& view) override;
};

} // namespace engine
