#pragma once

#include "engine/scene/SceneObject.h"

#include <functional>

namespace engine {

/// Creates objects that aren't active yet, so that whole trees can be assembled first.
class ObjectFactory {
public:
    /// Creates an inactive object, as a root if `parent` is null.
    static SceneObject* New(std::string name, Scene& scene, SceneObject* parent);
    static Component* Add(SceneObject& object, const ComponentType& type);
    /// Replaces `general` with `special`, a component of a derived class on the same object. `special` takes over the
    /// fields, the place in the list of components, and all references from the same tree.
    static void Replace(Component& general, Component& special);
    static SceneObject* Copy(const SceneObject& original, Scene& scene, SceneObject* parent);
    /// Sets the object's own active flag, without running callbacks.
    static void SetActiveFlag(SceneObject& object, bool active);
    /// Call this when the tree is complete: its active flags take effect, and callbacks run.
    static void Release(SceneObject& object);
};

} // namespace engine
