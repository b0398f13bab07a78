#pragma once

#include "engine/values/Curve.h"
#include "engine/values/Gradient.h"
#include "engine/drawing/Picture.h"
#include "engine/world/Drawable.h"

#include <vector>

namespace engine {

/// A line through points.
class LineRenderer : public Drawable {
public:
    std::vector<glm::vec3> points;
    bool inWorldSpace = true; ///< Otherwise the points move with the object.
    bool closed = false;      ///< The last point is joined to the first.
    float width = 0.1f;       ///< In units.
    Curve widthAlong;         ///< Share of the width from the beginning (0) to the end (1). Without keys it is even.
    Gradient colorAlong;
    Picture picture;        ///< Repeats along the line.
    float repeatLength = 0; ///< In units; 0 gives the picture its own shape.
    float scrollSpeed = 0;  ///< Repetitions a second.

    void Describe(Fields& f) override;
    void Draw(const View& view) override;
};

} // namespace engine
