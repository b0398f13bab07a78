#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Camera;
class RectTransform;
} // namespace engine

namespace TDCore {

/// Keeps both boards in the room that the HUD leaves them, on a screen of any shape, and moves the view in when the
/// match begins and out when it is over.
class CameraControl : public engine::Component {
public:
    /// None, with a warning, when the scene has no camera.
    static engine::Camera* GetMainCam();

    void PanIn();
    void PanOut(float seconds);

    void Describe(engine::Fields& f) override;
    void OnLateUpdate() override;

private:
    engine::Routine Pan(float from, float to, float perDecade);

    engine::Ref<engine::RectTransform> field; ///< The boards fill it. The origin of the world lies in its middle.
    glm::vec2 worldSize{6.6f, 8};
    float distance = 1; ///< 1.5 shows half as much again as fits the field.
    engine::RoutineHandle panning;
};

} // namespace TDCore
