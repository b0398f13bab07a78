#pragma once

#include "game/ui/framework/NbButton.h"

/// A button in the list of friends. The list doesn't change while one is pressed or double-clicked, so that taps hit
/// the right player.
class FriendNbButton : public NbButton {
public:
    static bool FriendButtonDown() {
        const bool mayBeDoubleClick = engine::Time::Real() < pressedAt + doubleClickSeconds;
        return pressed && pressed->IsActive() && (pressed->IsHeld() || mayBeDoubleClick);
    }

    void OnPointerDown(engine::PointerEvent& event) override;

private:
    inline static engine::Ref<FriendNbButton> pressed;
    inline static double pressedAt = 0; ///< On the clock of `engine::Time::Real`.
};
