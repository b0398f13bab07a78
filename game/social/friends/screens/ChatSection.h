#pragma once

#include "engine/scene/Component.h"

struct NbMessage;

/// One message of a chat: the player's own on the right, a friend's on the left. No screen for players has a chat yet.
class ChatSection : public engine::Component {
public:
    void Display(const NbMessage& message);
};
