#pragma once

#include "engine/core/Event.h"
#include "engine/scene/BoundEvent.h"
#include "game/core/singletons/SceneSingleton.h"

/// Follows how the device is held, by the shape of its own rectangle, and tells code and layouts:
/// `on.vertical="..." on.horizontal="..."`. Where the device may not lie, it counts as upright.
class DeviceOrientationHandler : public SceneSingleton<DeviceOrientationHandler> {
public:
    enum class Orientation { Unknown, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight, FaceUp, FaceDown };

    bool allowAnyLandscape = true;       ///< Tablets may lie.
    bool allowPhoneLandscape = true;     ///< Phones may.
    bool lockVerticalInPreload = false;  ///< Nothing lies while the game starts.
    bool subscribeToSceneChange = false; ///< It looks and tells anew in every scene, not only as it starts.
    bool logOrientation = true;

    engine::Event<Orientation> OnDeviceOrientationChanged;
    engine::Event<bool> OnVerticalOrientationChanged;

    bool IsVertical() const { return currentOrientation <= Orientation::PortraitUpsideDown; }
    bool AllowLandscape() const;
    /// As the rectangle says, whether or not it is allowed.
    Orientation DeviceOrientation() const;
    bool IsLandscapeMode() const { return DeviceOrientation() > Orientation::PortraitUpsideDown; }
    bool IsOrientationAllowed(Orientation orientation) const;
    /// Seconds that a screen gives the device to settle before it arranges itself.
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
    Orientation currentOrientation = Orientation::Unknown; ///< Until it starts.
    bool isLocked = false;
    inline static float stageDelay = 1;
};
