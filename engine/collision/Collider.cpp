#include "engine/collision/Collider.h"

#include "engine/core/Log.h"
#include "engine/scene/Loop.h"

#include <glm/geometric.hpp>

namespace engine {

static const Registered<SphereCollider> sphereRegistered;
static const Registered<BoxCollider> boxRegistered;

static std::vector<Collider*>& All() {
    static auto* colliders = new std::vector<Collider*>; // in the order they were switched on
    return *colliders;
}

void Collider::Describe(Fields& f) {
    Component::Describe(f);
    f("isTrigger", isTrigger);
}

void Collider::OnEnable() { All().push_back(this); }
void Collider::OnDisable() {
    std::erase(All(), this);
    inside.clear();
}

std::optional<RayHit> Collider::Hit(const Ray& ray, LayerMask layers, float atMost) {
    std::optional<RayHit> nearest;
    for (Collider* collider : All()) {
        if (!layers.Has(collider->object->layer)) continue;
        const std::optional<float> distance = collider->WorldShape().Distance(ray);
        if (!distance || *distance > atMost) continue;
        atMost = *distance;
        nearest = {collider, *distance, ray.At(*distance)};
    }
    return nearest;
}

template <class Take> static void FindInSphere(const glm::vec3& center, float radius, LayerMask layers, Take take) {
    const Shape sphere{.center = center, .radius = radius};
    for (Collider* collider : All())
        if (layers.Has(collider->object->layer) && collider->WorldShape().Overlaps(sphere) && !take(collider)) return;
}

int Collider::InSphere(const glm::vec3& center, float radius, std::span<Collider*> found, LayerMask layers) {
    std::size_t count = 0;
    if (found.empty()) return 0;
    FindInSphere(center, radius, layers, [&](Collider* collider) {
        found[count++] = collider;
        return count < found.size();
    });
    return static_cast<int>(count);
}

std::vector<Collider*> Collider::InSphere(const glm::vec3& center, float radius, LayerMask layers) {
    std::vector<Collider*> found;
    FindInSphere(center, radius, layers, [&](Collider* collider) {
        found.push_back(collider);
        return true;
    });
    return found;
}

Shape SphereCollider::WorldShape() const {
    const class Transform& place = Transform();
    const glm::vec3 scale = glm::abs(place.WorldScale());
    return {.center = place.ToWorld(center), .radius = radius * std::max({scale.x, scale.y, scale.z})};
}
void SphereCollider::Describe(Fields& f) {
    Collider::Describe(f);
    f("radius", radius)("center", center);
}

Shape BoxCollider::WorldShape() const {
    const glm::mat4& matrix = Transform().Matrix();
    Shape box{.center = Transform().ToWorld(center), .isBox = true};
    for (int i = 0; i < 3; ++i) {
        const float length = glm::length(glm::vec3(matrix[i]));
        box.axes[i] = length > 0 ? glm::vec3(matrix[i]) / length : glm::vec3(0);
        box.half[i] = std::abs(size[i]) * length / 2;
    }
    box.radius = glm::length(box.half);
    return box;
}
void BoxCollider::Describe(Fields& f) {
    Collider::Describe(f);
    f("size", size)("center", center);
}

// ---------------------------------------------------------------- triggers

/// Looks once a frame who has come into which trigger.
class TriggerLoop {
public:
    static void Run() {
        if (Time::Delta() <= 0) return;
        triggers.clear();
        for (Collider* collider : All())
            if (collider->isTrigger && HasListener(*collider)) triggers.push_back(collider);
        if (triggers.empty()) return;
        places.clear();
        for (Collider* collider : All()) places.push_back({collider, collider->WorldShape()});
        for (const Ref<Collider>& trigger : triggers)
            if (trigger && trigger->IsActive()) Look(*trigger);
    }

private:
    struct Place {
        Ref<Collider> collider;
        Shape shape;
    };
    // Kept for their memory.
    inline static std::vector<Ref<Collider>> triggers, now, entered;
    inline static std::vector<Place> places;

    static bool HasListener(const Collider& trigger) {
        const auto& components = trigger.object->Components();
        return std::any_of(components.begin(), components.end(),
                           [](auto* component) { return component->Type().callbacks & ComponentType::TriggerEnter; });
    }

    static void Look(Collider& trigger) {
        const Shape volume = trigger.WorldShape();
        now.clear();
        entered.clear();
        for (const Place& place : places) {
            const Collider* collider = place.collider.Get();
            if (collider == nullptr || collider->object == trigger.object || !place.shape.Overlaps(volume)) continue;
            now.push_back(place.collider);
            if (std::find(trigger.inside.begin(), trigger.inside.end(), place.collider) == trigger.inside.end())
                entered.push_back(place.collider);
        }
        trigger.inside.assign(now.begin(), now.end());
        const Ref<Collider> stillThere = &trigger;
        for (const Ref<Collider>& other : entered) {
            if (!stillThere || !trigger.IsActive()) return;
            if (other && other->IsActive()) Tell(*trigger.object, *other->object);
        }
    }

    static void Tell(SceneObject& listener, SceneObject& other) {
        for (std::size_t i = 0; i < listener.Components().size(); ++i) { // a callback may change them
            Component* component = listener.Components()[i];
            if (other.IsDestroyed()) return;
            if (!component->IsActive()) continue;
            try {
                component->OnTriggerEnter(other);
            } catch (...) {
                Log::CurrentException(component->DebugName());
            }
        }
    }
};

static const bool looksEveryFrame = (Loop::Add(Loop::Phase::Updates, &TriggerLoop::Run), true);

} // namespace engine
