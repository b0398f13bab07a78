#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"

/// The tongue at the wheel's rim, which each pin flicks aside.
class Stopper : public engine::Component {
public:
    engine::Event<> onStopperUpdateE; ///< A wedge has passed.
    void PinPassed();

private:
    engine::Tween swinging;
};
