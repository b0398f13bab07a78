#pragma once

#include "engine/scene/Component.h"

/// The strikes that the player can still take. Each child is a heart with "Whole" and the halves "Left" and "Right".
class CinemaHearts : public engine::Component {
public:
    /// A heart that was whole before breaks.
    void Show(int hearts);

private:
    void Break(engine::SceneObject& heart);

    int shown = 0;
};
