/*
 * Fits the battlefield into a rectangle of the user interface by setting the camera's size and
 * position in every late update. Two factors scale the view: the distance, which the pan routines
 * change over time, and the zoom, which follows a pinch with two fingers. Touch input is handled
 * first, so that the same frame already shows the new zoom and rotation.
 */
#include "game/battle/screens/CameraControl.h"

#include "engine/collision/Collider.h"
#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/ui/RectTransform.h"
#include "engine/window/Window.h"
#include "engine/world/Camera.h"

#include <algorithm>
#include <cmath>

namespace TDCore {

static const engine::Registered<CameraControl> registeredCameraControl;

void CameraControl::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("field", field)("worldSize", worldSize);
    f("useTouchInput", useTouchInput)("enableZoom", enableZoom)("enableRotate", enableRotate);
    f("avoidClipping", avoidClipping)("zoomSpeed", zoomSpeed)("rotateSpeed", rotateSpeed);
    f("minZoomDistance", minZoomDistance)("maxZoomDistance", maxZoomDistance);
    f("minRotateAngle", minRotateAngle)("maxRotateAngle", maxRotateAngle);
}

engine::Camera* CameraControl::GetMainCam() {
    engine::Camera* camera = engine::Camera::Main();
    if (camera == nullptr) engine::Log::Warning("Main camera not found");
    return camera;
}

void CameraControl::PanIn() {
    panning.Stop();
    // Pan arrives when 6/9 * log10(t + 1) reaches the 0.5 between the two distances, so t is
    // 10^0.75 - 1.
    panning = StartRoutine(Pan(1.5f, 1, -6 / 9.0f)); // takes 4.6 s
}

void CameraControl::PanOut(float seconds) {
    constexpr float perDecade = 1 / 9.0f;
    panning.Stop();
    // The target is where Pan will be after the given time, so it ends then. For 9 seconds,
    // log10(10) is 1 and the distance grows by 1/9.
    panning = StartRoutine(Pan(distance, distance + perDecade * std::log10(seconds + 1), perDecade));
}

/// Moves quickly at first, and then ever more slowly.
engine::Routine CameraControl::Pan(float from, float to, float perDecade) {
    const double began = engine::Time::Now();
    // The clamp below returns exactly the target in the end, so comparing floats is fine here. The
    // sign of perDecade must point from the start to the target, or the loop never ends.
    for (distance = from; distance != to;) {
        co_await engine::NextFrame();
        const auto moved = static_cast<float>(perDecade * std::log10(engine::Time::Now() - began + 1));
        distance = std::clamp(from + moved, std::min(from, to), std::max(from, to));
    }
}

void CameraControl::FollowFingers(const engine::Camera& camera) {
    engine::Input::SetMultiTouch(true);
    const engine::Input::Pointer* fingers[2] = {};
    int count = 0;
    // The count goes on to 3 for a third finger, which isn't stored, so the check below accepts
    // exactly two.
    for (const engine::Input::Pointer& pointer : engine::Input::Pointers())
        if (pointer.buttons[0].held && count++ < 2) fingers[count - 1] = &pointer;
    if (count != 2) return;
    const auto &one = *fingers[0], &other = *fingers[1];

    const glm::vec2 oneBefore = one.position - one.movement, otherBefore = other.position - other.movement;
    const float lengths = glm::length(oneBefore) * glm::length(otherBefore);
    constexpr float widestPinch = 15; // in degrees, seen from the corner of the screen
    // Comparing the dot product with the cosine avoids a division, so a finger right in the corner
    // does no harm.
    if (enableZoom && glm::dot(oneBefore, otherBefore) >= lengths * std::cos(glm::radians(widestPinch))) {
        const float closer = glm::distance(one.position, other.position) - glm::distance(oneBefore, otherBefore);
        // Spreading the fingers brings the camera closer: 20 pixels at a zoomSpeed of 1 lower the
        // wanted zoom by 2.
        wantedZoom = std::clamp(wantedZoom - closer * zoomSpeed * 0.1f, minZoomDistance, maxZoomDistance);
    }

    // Normalizing a zero vector would give NaN, so a resting finger keeps its zero.
    const auto direction = [](glm::vec2 movement) {
        return movement != glm::vec2(0) ? glm::normalize(movement) : movement;
    };
    // This is the mean of both directions, so fingers that move in opposite directions cancel out
    // and a pure pinch doesn't rotate.
    const glm::vec2 together = (direction(one.movement) + direction(other.movement)) * (0.5f * rotateSpeed);
    if (!enableRotate || together == glm::vec2(0)) return;
    const float before = std::exchange(tilt, std::clamp(tilt + together.y, 90 - maxRotateAngle, 90 - minRotateAngle));
    engine::Transform& eye = camera.Transform();
    // The turn is applied on the left, around the world's vertical axis, and the tilt on the
    // right, around the camera's own. Only the part of the tilt that the clamp let through is
    // applied, so nothing moves at the limit.
    eye.SetRotation(engine::Transform::FromAngles({0, together.x, 0}) * eye.Rotation() *
                    engine::Transform::FromAngles({before - tilt, 0, 0}));
}

void CameraControl::FollowZoom(const engine::Camera& camera) {
    const engine::Ray outwards{{}, camera.Transform().Rotation() * glm::vec3(0, 0, -1)};
    const auto obstacle = avoidClipping ? engine::Collider::Distance(outwards) : std::nullopt;
    const bool isHidden = obstacle && *obstacle < wantedZoom;
    // An obstacle is avoided much faster than a zoom is followed. The limit of 1 prevents
    // overshooting in slow frames: after 0.1 s, 50 * 0.1 would be 5.
    const float share = std::min((isHidden ? 50 : 4) * engine::Time::UnscaledDelta(), 1.0f);
    currentZoom = glm::mix(currentZoom, isHidden ? 0.85f * *obstacle : wantedZoom, share);
}

void CameraControl::OnLateUpdate() {
    engine::Camera* camera = engine::Camera::Main();
    const auto corners = field->WorldCorners();
    const glm::vec2 room = corners[2] - corners[0], screen = engine::Window::Size();
    // Without a visible rectangle, the divisions below would have no usable result.
    if (camera == nullptr || room.x <= 0 || room.y <= 0) return;

    if (useTouchInput) {
        FollowFingers(*camera);
        FollowZoom(*camera);
    }

    // The larger ratio makes the whole field fit. A world of 9 by 16 units in 900 by 1200 pixels
    // needs 0.0133 units per pixel for its height, though 0.01 would do for its width.
    const float unitsPerPixel =
        distance * (currentZoom / fittingZoom) * std::max(worldSize.x / room.x, worldSize.y / room.y);
    camera->halfHeight = unitsPerPixel * screen.y / 2;

    // Move along the camera's own axes, since a guest's camera is turned around.
    const glm::vec2 offCentre = (screen / 2.0f - (glm::vec2(corners[0]) + room / 2.0f)) * unitsPerPixel;
    engine::Transform& eye = camera->Transform();
    constexpr float height = 10; // any height works, since there is no perspective
    // The world's origin then appears in the middle of the rectangle. If that lies 100 pixels
    // right of the screen's centre, the camera moves left by as much.
    eye.SetPosition(eye.Rotation() * glm::vec3(offCentre, -height));
}

} // namespace TDCore
