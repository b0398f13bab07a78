#pragma once

#include "engine/values/Curve.h"
#include "engine/values/Gradient.h"
#include "engine/world/Drawable.h"

#include <vector>

namespace engine {

/// A band that follows where its object was.
class TrailRenderer : public Drawable {
public:
    float duration = 0.5f;        ///< Seconds until a place is forgotten.
    float width = 0.2f;           ///< In units.
    Curve widthAlong{"0 1, 1 0"}; ///< Share of the width from the object (0) to the end (1).
    Gradient colorAlong{Color(), Color().WithAlpha(0)};
    float leastDistance = 0.05f; ///< Between two places that it remembers, in units.
    bool emitting = true;

    /// Forgets where the object was: it starts anew, without a band from its last place.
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
