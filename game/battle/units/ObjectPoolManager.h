#pragma once

#include "engine/scene/SceneObject.h"

// STAND-IN until the pool lands.
class ObjectPoolManager {
public:
    static engine::SceneObject* Spawn(const engine::SceneObject& obj, const glm::vec3& position,
                                      const glm::quat& rotation = {1, 0, 0, 0}, float activeDuration = -1);
    static void Unspawn(engine::SceneObject* object);
};
