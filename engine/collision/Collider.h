#pragma once

#include "engine/collision/Shape.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

#include <optional>

namespace engine {

/// The space that an object occupies, to check whether it is in the way. Colliders don't push each other.
class Collider : public Component {
public:
    /// Returns the distance at which a ray enters the nearest collider, or nothing if it doesn't hit any.
    static std::optional<float> Distance(const Ray& ray, LayerMask layers = {});
    /// Returns whether any collider overlaps a sphere.
    static bool IsInSphere(const glm::vec3& center, float radius, LayerMask layers = {});

    /// Returns the space that this collider occupies now.
    virtual Shape WorldShape() const = 0;

    void OnEnable() override;
    void OnDisable() override;
};

class SphereCollider : public Collider {
public:
    float radius = 0.5f;
    glm::vec3 center{0}; ///< In the object's coordinates, like `radius`.
    Shape WorldShape() const override;
    void Describe(Fields& f) override;
};

class BoxCollider : public Collider {
public:
    glm::vec3 size{1};
    glm::vec3 center{0};
    Shape WorldShape() const override;
    void Describe(Fields& f) override;
};

} // namespace engine
