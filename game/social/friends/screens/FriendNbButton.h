#pragma once

#include "game/ui/framework/NbButton.h"

/// A button in the list of friends. While one is held the list stays as it is, so that the tap meets who was pressed.
class FriendNbButton : public NbButton {
public:
    static bool FriendButtonDown() { return pressed && pressed->IsActive() && pressed->IsHeld(); }

    void OnPointerDown(engine::PointerEvent& event) override;

private:
    inline static engine::Ref<FriendNbButton> pressed;
};
