#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Label;
}

/// A simple timer for a chest outside the slots. To start it, write two prefs: "chestMenu" and "timeToOpen", each
/// followed by its number.
class ChestMenuSlot : public engine::Component {
public:
    int chestSlotNum = 0;
    float minutesToWait = 0;
    bool readyToOpen = false;
    engine::Ref<engine::Label> timerText;

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;
};
