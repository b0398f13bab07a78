/*
 * Reduces the shape of a rectangle to portrait or landscape, checks that against the device's
 * rules and announces the result. `SetUp` does this at the start or at each scene change,
 * depending on `subscribeToSceneChange`, and `OnRectChanged` follows later changes of shape. Both
 * end in `Apply`, which stores the orientation before it raises the events.
 */
#include "game/ui/sizing/DeviceOrientationHandler.h"

#include "engine/scene/Scene.h"
#include "engine/ui/RectTransform.h"
#include "game/device/DeviceInfo.h"

static const engine::Registered<DeviceOrientationHandler> registeredDeviceOrientationHandler;

void DeviceOrientationHandler::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("allowAnyLandscape", allowAnyLandscape)("allowPhoneLandscape", allowPhoneLandscape);
    f("lockVerticalInPreload", lockVerticalInPreload)("subscribeToSceneChange", subscribeToSceneChange);
    f("logOrientation", logOrientation)("vertical", onVertical)("horizontal", onHorizontal);
}

void DeviceOrientationHandler::OnCreate() {
    SceneSingleton::OnCreate();
    if (subscribeToSceneChange)
        engine::SceneManager::onActiveSceneChanged.Subscribe(this, &DeviceOrientationHandler::OnActiveSceneChanged);
}

void DeviceOrientationHandler::OnStart() {
    // Static, so once a handler has started, the delay stays at 0.05 seconds instead of the
    // initial 1, in later scenes too.
    stageDelay = 0.05f;
    if (!subscribeToSceneChange) SetUp();
}

void DeviceOrientationHandler::OnActiveSceneChanged(const std::string& from, const std::string& to) {
    engine::Log::Info("Scene change! old: {}, new: {}", from, to);
    // Set before `SetUp`, which reads it through `IsOrientationAllowed`. It is worked out anew for
    // each scene, so leaving `_preload` lifts the lock.
    isLocked = lockVerticalInPreload && to == "_preload";
    SetUp();
}

void DeviceOrientationHandler::OnRectChanged() {
    // Unknown means that `SetUp` hasn't run yet, and it must make the first report.
    if (currentOrientation == Orientation::Unknown || (DeviceInfo::IsDevicePhone() && !allowPhoneLandscape)) return;
    const Orientation now = DeviceOrientation();
    if (now != currentOrientation && IsOrientationAllowed(now)) Apply(now);
}

bool DeviceOrientationHandler::AllowLandscape() const {
    return DeviceInfo::IsDeviceTablet() ? allowAnyLandscape : DeviceInfo::IsDevicePhone() && allowPhoneLandscape;
}

DeviceOrientationHandler::Orientation DeviceOrientationHandler::DeviceOrientation() const {
    const glm::vec2 size = engine::RectTransform::Of(*object).Size();
    // A square counts as portrait. For example, 1920 by 1080 gives `LandscapeRight`, and 1080 by
    // 1920 gives `Portrait`.
    return size.x > size.y ? Orientation::LandscapeRight : Orientation::Portrait;
}

bool DeviceOrientationHandler::IsOrientationAllowed(Orientation orientation) const {
    switch (orientation) {
    case Orientation::Portrait:
    case Orientation::PortraitUpsideDown: return true;
    case Orientation::LandscapeLeft:
    case Orientation::LandscapeRight: return AllowLandscape() && !isLocked;
    default: return false;
    }
}

void DeviceOrientationHandler::SetUp() {
    const Orientation now = DeviceOrientation();
    Apply(IsOrientationAllowed(now) ? now : Orientation::Portrait);
}

void DeviceOrientationHandler::Apply(Orientation orientation) {
    // Stored first, because `IsVertical` reads it for the log and the events below.
    currentOrientation = orientation;
    if (logOrientation)
        engine::Log::Info("Orientation: Apply orientation {} is vert? {}", engine::NameOf(orientation), IsVertical());
    OnDeviceOrientationChanged(orientation);
    OnVerticalOrientationChanged(IsVertical());
    IsVertical() ? onVertical() : onHorizontal();
}
