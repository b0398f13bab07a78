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
    /// Two fingers zoom and turn the view. Off in duels, which take one finger at a time.
    bool useTouchInput = false;
    bool enableZoom = true, enableRotate = true;
    bool avoidClipping = false; ///< The view comes in front of what stands between it and the boards.
    float zoomSpeed = 0.5f, rotateSpeed = 1;
    float minZoomDistance = 8, maxZoomDistance = 30; ///< The boards fit the screen at `fittingZoom`.
    float minRotateAngle = 10, maxRotateAngle = 89;  ///< Degrees above the ground.
    static constexpr float fittingZoom = 15;

    /// None, with a warning, when the scene has no camera.
    static engine::Camera* GetMainCam();

    void PanIn();
    void PanOut(float seconds);

    void Describe(engine::Fields& f) override;
    void OnLateUpdate() override;

private:
    engine::Routine Pan(float from, float to, float perDecade);
    void FollowFingers(const engine::Camera& camera);
    void FollowZoom(const engine::Camera& camera);

    engine::Ref<engine::RectTransform> field; ///< The boards fill it. The origin of the world lies in its middle.
    glm::vec2 worldSize{6.6f, 8};
    float distance = 1; ///< 1.5 shows half as much again as fits the field.
    engine::RoutineHandle panning;
    float wantedZoom = fittingZoom, currentZoom = fittingZoom;
    float tilt = 0; ///< Degrees down from straight above.
};

} // namespace TDCore
