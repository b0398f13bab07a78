/*
 * Keeps a list of the enabled cameras and draws the world for each of them, in ascending `order`.
 * A View built from the object's transform and the screen size holds the mapping, and drawing
 * starts from it, as do both conversions between world and screen. Enabling and disabling maintain
 * the list, and a layer added to the Painter during static initialization calls `DrawAll`.
 */
#include "engine/world/Camera.h"

#include "engine/drawing/Painter.h"
#include "engine/world/CameraShake.h"
#include "engine/world/Drawable.h"

namespace engine {

static const Registered<Camera> registeredCamera;

static std::vector<Camera*>& Active() {
    static auto* cameras = new std::vector<Camera*>; // sorted by `order` whenever they are drawn
    return *cameras;
}

View View::OfScreen() {
    View view;
    view.center = {0, Painter::Size().y};
    return view;
}

void Camera::Describe(Fields& f) {
    Component::Describe(f);
    f("halfHeight", halfHeight)("layers", layers)("order", order)("clears", clears)("background", background);
}

void Camera::OnEnable() { Active().push_back(this); }
void Camera::OnDisable() { std::erase(Active(), this); }

Camera* Camera::Main() {
    for (Camera* camera : Active())
        if (camera->object->tag == "MainCamera") return camera;
    return nullptr;
}

View Camera::GetView() const {
    const glm::vec2 screen = Painter::Size();
    const class Transform& place = Transform();
    // The scale is in pixels per unit: a screen 1080 pixels high with a `halfHeight` of 5 gives
    // 1080 / 10 = 108.
    return {place.Position(), place.Right(), place.Up(), place.Forward(), screen.y / (2 * halfHeight), screen * 0.5f};
}

glm::vec3 Camera::WorldToScreen(const glm::vec3& world) const {
    const View view = GetView();
    const glm::vec2 pixels = view.ToPixels(world);
    // `ToPixels` counts y down from the top, but screen positions count it up from the bottom.
    return {pixels.x, Painter::Size().y - pixels.y, view.Depth(world)};
}

glm::vec3 Camera::ScreenToWorld(const glm::vec3& screen) const {
    const View view = GetView();
    const glm::vec2 units = (glm::vec2(screen) - glm::vec2(Painter::Size()) * 0.5f) / view.scale;
    return view.position + view.right * units.x + view.up * units.y + view.forward * screen.z;
}

void Camera::Draw() const {
    if (clears) Painter::Clear(background);
    View view = GetView();
    const glm::vec2 shake = CameraShake::Offset();
    // Only this copy of the view is shifted, so `WorldToScreen` and `ScreenToWorld` ignore the
    // shake.
    view.position += view.right * shake.x + view.up * shake.y;
    Drawable::DrawAll(view, layers);
}

void Camera::DrawAll() {
    // This sorts the shared list itself, so `Main` searches in this order afterwards. Cameras with
    // an equal order have no fixed sequence.
    std::sort(Active().begin(), Active().end(), [](auto* a, auto* b) { return a->order < b->order; });
    for (const Camera* camera : Active()) camera->Draw();
}

const bool Camera::drawsEveryFrame = (Painter::AddLayer(0, &Camera::DrawAll), true);

} // namespace engine
