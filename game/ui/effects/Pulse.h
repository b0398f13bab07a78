#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"

/// Grows for a moment and shrinks back, to show that something has changed.
class Pulse : public engine::Component {
public:
    float scale = 1.25f;
    float seconds = 0.3f;

    /// Plays the animation from its beginning, even if it is already running.
    void Play();
    void Describe(engine::Fields& f) override;

private:
    engine::Tween swelling;
};
