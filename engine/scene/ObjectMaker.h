#pragma once

#include "engine/scene/SceneObject.h"

#include <functional>

namespace engine {

/// Makes objects without running their callbacks, so that whole trees can be put together first.
class ObjectMaker {
public:
    /// A root when there is no parent. It is switched off until `Release`.
    static SceneObject* New(std::string name, Scene& scene, SceneObject* parent);
    static Component* Add(SceneObject& object, const ComponentType& type);
    /// For a component of a derived class on the same object: it takes the other's place, fields and references.
    static void Replace(Component& general, Component& special);
    static SceneObject* Copy(const SceneObject& original, Scene& scene, SceneObject* parent);
    /// The object's own flag, without callbacks.
    static void SetActiveFlag(SceneObject& object, bool active);
    /// The tree is complete: from now on its flags count, and callbacks run.
    static void Release(SceneObject& object);
};

} // namespace engine
