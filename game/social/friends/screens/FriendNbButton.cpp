#include "game/social/friends/screens/FriendNbButton.h"

static const engine::Registered<FriendNbButton> registeredFriendNbButton;

void FriendNbButton::OnPointerDown(engine::PointerEvent& event) {
    NbButton::OnPointerDown(event);
    pressed = this;
    pressedAt = engine::Time::Real();
}
