#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Label;
}

/// A simple timer for a chest outside the slots. To start timer 0, set the pref "chestMenu0" to 1 and "timeToOpen0" to
/// the current time.
class ChestMenuSlot : public engine::Component {
public:
    int chestSlotNum = 0;
    float minutesToWait = 0;
    bool readyToOpen = false;
    engine::Ref<engine::Label> timerText;

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;
};
