#pragma once

#include "engine/scene/Component.h"

namespace TDCore {

/// Draws an object that moves in fixed steps between its last two positions, so that it glides at every frame rate. Add
/// it to the object's figure, which is a child of the moving object.
class SmoothMotion : public engine::Component {
public:
    void OnEnable() override;
    void OnFixedUpdate() override;
    void OnLateUpdate() override;

private:
    glm::vec3 last{0}, current{0};
};

} // namespace TDCore
