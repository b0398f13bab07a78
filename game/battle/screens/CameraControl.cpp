#include "game/battle/screens/CameraControl.h"

#include "engine/core/Log.h"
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
}

engine::Camera* CameraControl::GetMainCam() {
    engine::Camera* camera = engine::Camera::Main();
    if (camera == nullptr) engine::Log::Warning("Main camera not found");
    return camera;
}

void CameraControl::PanIn() {
    panning.Stop();
    panning = StartRoutine(Pan(1.5f, 1, -6 / 9.0f)); // 4.6 s
}

void CameraControl::PanOut(float seconds) {
    constexpr float perDecade = 1 / 9.0f;
    panning.Stop();
    panning = StartRoutine(Pan(distance, distance + perDecade * std::log10(seconds + 1), perDecade));
}

/// Quick at first and ever slower.
engine::Routine CameraControl::Pan(float from, float to, float perDecade) {
    const double began = engine::Time::Now();
    for (distance = from; distance != to;) {
        co_await engine::NextFrame();
        const auto moved = static_cast<float>(perDecade * std::log10(engine::Time::Now() - began + 1));
        distance = std::clamp(from + moved, std::min(from, to), std::max(from, to));
    }
}

void CameraControl::OnLateUpdate() {
    engine::Camera* camera = engine::Camera::Main();
    const auto corners = field->WorldCorners();
    const glm::vec2 room = corners[2] - corners[0], screen = engine::Window::Size();
    if (camera == nullptr || room.x <= 0 || room.y <= 0) return;

    const float unitsPerPixel = distance * std::max(worldSize.x / room.x, worldSize.y / room.y);
    camera->halfHeight = unitsPerPixel * screen.y / 2;

    // Along the camera's own axes: the guest's is turned round.
    const glm::vec2 offCentre = (screen / 2.0f - (glm::vec2(corners[0]) + room / 2.0f)) * unitsPerPixel;
    engine::Transform& eye = camera->Transform();
    const glm::vec3 place = eye.Rotation() * glm::vec3(offCentre, 0);
    eye.SetPosition({place.x, eye.Position().y, place.z});
}

} // namespace TDCore
