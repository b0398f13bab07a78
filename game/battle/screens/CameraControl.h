#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Camera;
class RectTransform;
} // namespace engine

namespace TDCore {

/// Fits both boards into the space that the HUD leaves, on a screen of any shape. Can also move the view in and out.
class CameraControl : public engine::Component {
public:
    /// If true, the player can zoom and turn the view with two fingers.
    bool useTouchInput = false;
    bool enableZoom = true, enableRotate = true;
    bool avoidClipping = false; ///< If true, obstacles limit how far the view zooms out.
    float zoomSpeed = 0.5f, rotateSpeed = 1;
    float minZoomDistance = 8, maxZoomDistance = 30; ///< The boards fit the screen at `fittingZoom`.
    float minRotateAngle = 10, maxRotateAngle = 89;  ///< In degrees above the ground.
    static constexpr float fittingZoom = 15;

    /// Returns nullptr and logs a warning if the scene has no camera.
    static engine::Camera* GetMainCam();

    void PanIn();
    void PanOut(float seconds);

    void Describe(engine::Fields& f) override;
    void OnLateUpdate() override;

private:
    engine::Routine Pan(float from, float to, float perDecade);
    void FollowFingers(const engine::Camera& camera);
    void FollowZoom(const engine::Camera& camera);

    /// The part of the screen that the boards fill. The world's origin is in its middle.
    engine::Ref<engine::RectTransform> field;
    glm::vec2 worldSize{6.6f, 8};
    float distance = 1; ///< At 1.5, the view is 1.5 times as wide and high as at 1.
    engine::RoutineHandle panning;
    float wantedZoom = fittingZoom, currentZoom = fittingZoom;
    float tilt = 0; ///< In degrees. 0 looks straight down.
};

} // namespace TDCore
