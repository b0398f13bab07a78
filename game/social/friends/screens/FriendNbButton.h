#pragma once

#include "game/ui/framework/NbButton.h"

/// A button in the list of friends, which doesn't change while one is pressed: the tap hits the right player.
class FriendNbButton : public NbButton {
public:
    static bool FriendButtonDown() { return pressed && pressed->IsActive() && pressed->IsHeld(); }

    void OnPointerDown(engine::PointerEvent& event) override;

private:
    inline static engine::Ref<FriendNbButton> pressed;
};
