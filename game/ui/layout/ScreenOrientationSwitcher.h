#pragma once

#include "engine/core/Event.h"
#include "game/core/singletons/SceneSingleton.h"

/// Decides whether the game is laid out in portrait or landscape, by the player's choice or the shape of the canvas.
/// Put this component on the canvas.
class ScreenOrientationSwitcher : public SceneSingleton<ScreenOrientationSwitcher> {
public:
    enum class Choice { Automatic, Portrait, Landscape };
    static Choice currentOrientationSettings();
    static void SetOrientation(Choice choice);

    inline static bool isVertical = true;
    static engine::Event<bool /*isVertical*/> PreOrientationChange, OnOrientationChange, PostOrientationChange;

    bool controlsOrientation = true; ///< If off, the player's choice is neither used nor changed.
    bool allowPortrait = true, allowLandscape = true;
    // Switches for each kind of device, in addition to the general switches above.
    bool allowPhonePortrait = true, allowPhoneLandscape = true, allowTabletPortrait = true, allowTabletLandscape = true;

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnStart() override;
    void OnRectChanged() override { Refresh(); }

private:
    static bool KeepsChoice() { return Available() && Instance()->controlsOrientation; }
    bool AllowsPortrait() const;
    bool AllowsLandscape() const;
    void Refresh() const;
};
