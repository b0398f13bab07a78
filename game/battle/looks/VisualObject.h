#pragma once

#include "engine/core/Fields.h"
#include "engine/scene/Layout.h"

namespace TDCore {

/// Names a short-lived effect, such as a puff of smoke, that comes from the object pool and goes back by itself.
struct VisualObject {
    engine::TemplateName obj;
    bool autoDestroy = true; ///< Else it stays until somebody returns it.
    float duration = 1.5f;

    /// None when there is no template, or nobody to see it.
    engine::SceneObject* Spawn(const glm::vec3& position, const glm::quat& rotation = {1, 0, 0, 0}) const;
    void Describe(engine::Fields& f);
};

} // namespace TDCore
