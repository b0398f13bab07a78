#pragma once

#include "engine/core/Event.h"
#include "engine/scene/BoundEvent.h"
#include "game/core/singletons/SceneSingleton.h"

/// Determines the device's orientation from the shape of this object's rectangle, and reports it to code and layouts:
/// `on.vertical="..." on.horizontal="..."`. Reports portrait for devices on which landscape isn't allowed.
class DeviceOrientationHandler : public SceneSingleton<DeviceOrientationHandler> {
public:
    enum class Orientation { Unknown, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight, FaceUp, FaceDown };

    bool allowAnyLandscape = true;       ///< Allows landscape on tablets.
    bool allowPhoneLandscape = true;     ///< Allows landscape on phones.
    bool lockVerticalInPreload = false;  ///< Forces portrait while the game starts. Needs `subscribeToSceneChange`.
    bool subscribeToSceneChange = false; ///< Checks and reports the orientation in every new scene.
    bool logOrientation = true;

    engine::Event<Orientation> OnDeviceOrientationChanged;
    engine::Event<bool> OnVerticalOrientationChanged;

    bool IsVertical() const { return currentOrientation <= Orientation::PortraitUpsideDown; }
    bool AllowLandscape() const;
    /// Returns the orientation of the rectangle, whether or not it is allowed.
    Orientation DeviceOrientation() const;
    bool IsLandscapeMode() const { return DeviceOrientation() > Orientation::PortraitUpsideDown; }
    bool IsOrientationAllowed(Orientation orientation) const;
    /// Returns how many seconds a screen should wait before it arranges itself, until the orientation has settled.
    static float GetStageDelay() { return stageDelay; }

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnStart() override;
    void OnRectChanged() override;

private:
    void OnActiveSceneChanged(const std::string& from, const std::string& to);
    void SetUp();
    void Apply(Orientation orientation);

    engine::BoundEvent onVertical, onHorizontal;
    Orientation currentOrientation = Orientation::Unknown; ///< Unknown until the first check.
    bool isLocked = false;
    inline static float stageDelay = 1;
};
