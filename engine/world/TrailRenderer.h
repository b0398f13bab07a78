#pragma once

#include "engine/values/Curve.h"
#include "engine/values/Gradient.h"
#include "engine/world/Drawable.h"

#include <vector>

namespace engine {

/// A ribbon that shows where its object has been.
class TrailRenderer : public Drawable {
public:
    float duration = 0.5f;        ///< Seconds until a place is forgotten.
    float width = 0.2f;           ///< In units.
    Curve widthAlong{"0 1, 1 0"}; ///< Share of the width from the object (0) to the end of the trail (1).
    Gradient colorAlong{Color(), Color().WithAlpha(0)};
    float leastDistance = 0.05f; ///< Minimum distance between stored places, in units.
    bool emitting = true;

    /// Forgets where the object has been. The trail starts again from its current position.
    void Clear() { places.clear(); }

    void Describe(Fields& f) override;
    void OnDisable() override;
    void OnLateUpdate() override;
    void Draw(const View& view) override;

private:
    struct Place {
        glm::vec3 position;
        float age;
    };
    std::vector<Place> places; // oldest first
};

} // namespace engine
