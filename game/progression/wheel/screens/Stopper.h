#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"

/// The pointer at the edge of the wheel, which each pin pushes aside.
class Stopper : public engine::Component {
public:
    engine::Event<> onStopperUpdateE; ///< Raised when a wedge has passed.
    void PinPassed();

private:
    engine::Tween swinging;
};
