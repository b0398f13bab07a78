#pragma once

#include "engine/core/Event.h"
#include "game/core/singletons/SceneSingleton.h"

/// Decides whether the game is laid out upright or lying. It stands on a canvas, follows the shape of the screen, and
/// obeys the player's choice if there is one.
class ScreenOrientationSwitcher : public SceneSingleton<ScreenOrientationSwitcher> {
public:
    enum class Choice { Automatic, Portrait, Landscape };
    static Choice currentOrientationSettings();
    static void SetOrientation(Choice choice);

    inline static bool isVertical = true;
    static engine::Event<bool /*isVertical*/> PreOrientationChange, OnOrientationChange, PostOrientationChange;

    bool controlsOrientation = true; ///< Off, the player's choice is neither heard nor changed.
    bool allowPortrait = true, allowLandscape = true;
    // The same by the kind of device. Either one forbids.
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
