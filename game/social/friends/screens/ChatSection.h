#pragma once

#include "engine/scene/Component.h"

struct NbMessage;

/// Shows a chat message: the player's own on the right, a friend's on the left. Players have no chat screen yet.
class ChatSection : public engine::Component {
public:
    void Display(const NbMessage& message);
};
