#pragma once

#include "engine/collision/Shape.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

#include <limits>
#include <optional>
#include <span>
#include <vector>

namespace engine {

class Collider;

struct RayHit {
    Collider* collider;
    float distance;
    glm::vec3 point;
};

/// The space that an object takes up, so that taps and other objects can find it. Nothing is pushed around.
class Collider : public Component {
public:
    /// Tells this object's components (`OnTriggerEnter`) of every other collider that comes in, once each time it does,
    /// and of those that are inside when it is switched on. Not while the game's time stands still.
    bool isTrigger = false;

    /// The nearest along a ray.
    static std::optional<RayHit> Hit(const Ray& ray, LayerMask layers = {},
                                     float atMost = std::numeric_limits<float>::infinity());
    /// Those that reach into a sphere. Fills a list of fixed length and answers how many there are in it.
    static int InSphere(const glm::vec3& center, float radius, std::span<Collider*> found, LayerMask layers = {});
    static std::vector<Collider*> InSphere(const glm::vec3& center, float radius, LayerMask layers = {});

    /// The space that it takes up now.
    virtual Shape WorldShape() const = 0;

    void Describe(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class TriggerLoop;
    std::vector<Ref<Collider>> inside; // of a trigger, as of the last frame
};

class SphereCollider : public Collider {
public:
    float radius = 0.5f;
    glm::vec3 center{0}; ///< In the object's coordinates, like all sizes.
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
