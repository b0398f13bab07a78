/*
 * Keeps a list of all enabled colliders and answers ray and sphere queries by testing each one on
 * the wanted layers. Shapes are computed from the transform during each query, so moved objects
 * need no update, but the cost grows with the number of colliders.
 */
#include "engine/collision/Collider.h"

#include <glm/geometric.hpp>

namespace engine {

static const Registered<SphereCollider> sphereRegistered;
static const Registered<BoxCollider> boxRegistered;

static std::vector<const Collider*>& All() {
    static auto* colliders = new std::vector<const Collider*>;
    return *colliders;
}

// The list doesn't own the colliders, so each must be disabled before it is destroyed.
void Collider::OnEnable() { All().push_back(this); }
void Collider::OnDisable() { std::erase(All(), this); }

std::optional<float> Collider::Distance(const Ray& ray, LayerMask layers) {
    std::optional<float> nearest;
    for (const Collider* collider : All()) {
        if (!layers.Has(collider->object->layer)) continue;
        const std::optional<float> distance = collider->WorldShape().Distance(ray);
        if (distance && (!nearest || *distance < *nearest)) nearest = distance;
    }
    return nearest;
}

bool Collider::IsInSphere(const glm::vec3& center, float radius, LayerMask layers) {
    const Shape sphere{.center = center, .radius = radius};
    return std::ranges::any_of(All(), [&](const Collider* collider) {
        return layers.Has(collider->object->layer) && collider->WorldShape().Overlaps(sphere);
    });
}

Shape SphereCollider::WorldShape() const {
    const class Transform& place = Transform();
    // A sphere can't be stretched, so the largest scale counts: a radius of 0.5 with the scale (1,
    // -2, 1) becomes 1.
    const glm::vec3 scale = glm::abs(place.WorldScale());
    return {.center = place.ToWorld(center), .radius = radius * std::max({scale.x, scale.y, scale.z})};
}
void SphereCollider::Describe(Fields& f) {
    Component::Describe(f);
    f("radius", radius)("center", center);
}

Shape BoxCollider::WorldShape() const {
    const glm::mat4& matrix = Transform().Matrix();
    Shape box{.center = Transform().ToWorld(center), .isBox = true};
    for (int i = 0; i < 3; ++i) {
        // A column of the matrix is an axis times its scale. With a size of 2 and a scale of 3,
        // `half` is 3.
        const float length = glm::length(glm::vec3(matrix[i]));
        // A scale of 0 leaves no direction, and dividing by it would give NaN.
        box.axes[i] = length > 0 ? glm::vec3(matrix[i]) / length : glm::vec3(0);
        box.half[i] = std::abs(size[i]) * length / 2;
    }
    box.radius = glm::length(box.half);
    return box;
}
void BoxCollider::Describe(Fields& f) {
    Component::Describe(f);
    f("size", size)("center", center);
}

} // namespace engine
