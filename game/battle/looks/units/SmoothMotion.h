#pragma once

#include "engine/scene/Component.h"

namespace TDCore {

/// Draws what moves in fixed steps between its last two places, so that it glides at every frame rate. It belongs on
/// the object's look, a child of what moves.
class SmoothMotion : public engine::Component {
public:
    void OnEnable() override;
    void OnFixedUpdate() override;
    void OnLateUpdate() override;

private:
    glm::vec3 last{0}, current{0};
};

} // namespace TDCore
