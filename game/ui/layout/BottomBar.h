#pragma once

#include "engine/scene/Component.h"

/// A bar at the bottom of the screen. It is taller and higher up on phones that reserve the bottom edge for gestures.
class BottomBar : public engine::Component {
public:
    /// Desktops have no gesture bar, but testers can switch this on.
    inline static bool deviceHasGestureBar = false;

    void OnCreate() override;
};
