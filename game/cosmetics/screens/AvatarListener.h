#pragma once

#include "engine/scene/Component.h"

/// Shows the player's avatar in the image on this object. If avatars are switched off, the object is hidden.
class AvatarListener : public engine::Component {
public:
    void OnStart() override;

private:
    void SetCurrentAvatar(int trophies = 0);
};
