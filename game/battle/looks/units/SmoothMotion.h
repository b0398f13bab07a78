#pragma once

#include "engine/scene/Component.h"

namespace TDCore {

/// Makes an object that moves in fixed steps glide at every frame rate: it is drawn between its last two positions. Add
/// this to the object's figure, which is a child of the moving object.
class SmoothMotion : public engine::Component {
public:
    void OnEnable() override;
    void OnFixedUpdate() override;
    void OnLateUpdate() override;

private:
    glm::vec3 last{0}, current{0};
};

} // namespace TDCore
