#pragma once

#include "game/ui/framework/NbButton.h"

/// A button in the list of friends. The list doesn't change while one is pressed, so that taps hit the right player.
class FriendNbButton : public NbButton {
public:
    static bool FriendButtonDown() { return pressed && pressed->IsActive() && pressed->IsHeld(); }

    void OnPointerDown(engine::PointerEvent& event) override;

private:
    inline static engine::Ref<FriendNbButton> pressed;
};
