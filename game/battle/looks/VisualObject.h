#pragma once

#include "engine/core/Fields.h"
#include "engine/scene/Layout.h"

namespace TDCore {

/// An effect, such as a puff of smoke, that comes from the object pool and usually returns there by itself.
struct VisualObject {
    engine::TemplateName obj;
    bool autoDestroy = true; ///< If false, the effect stays until the caller returns it.
    float duration = 1.5f;

    /// Returns nullptr if there is no template or no audience.
    engine::SceneObject* Spawn(const glm::vec3& position, const glm::quat& rotation = {1, 0, 0, 0}) const;
    void Describe(engine::Fields& f);
};

} // namespace TDCore
