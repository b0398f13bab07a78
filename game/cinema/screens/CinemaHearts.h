#pragma once

#include "engine/scene/Component.h"

/// Shows how many strikes the player can still take. Each child is a heart with the parts "Whole", "Left" and "Right".
class CinemaHearts : public engine::Component {
public:
    /// Breaks the hearts that have been lost since the last call.
    void Show(int hearts);

private:
    void Break(engine::SceneObject& heart);

    int shown = 0;
};
