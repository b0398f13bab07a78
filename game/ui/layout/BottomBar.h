#pragma once

#include "engine/scene/Component.h"

/// A bar along the lower edge, which grows and moves up on a phone that keeps that edge for gestures.
class BottomBar : public engine::Component {
public:
    /// No desktop has one; testers can say that it does.
    inline static bool deviceHasGestureBar = false;

    void OnCreate() override;
};
