#pragma once

#include "engine/scene/Component.h"

/// Keeps the image on its object at the player's avatar. Where the game has no avatars, the object hides.
class AvatarListener : public engine::Component {
public:
    void OnStart() override;

private:
    void SetCurrentAvatar(int trophies = 0);
};
