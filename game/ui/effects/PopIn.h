#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"

/// Grows into view whenever it is activated. With different delays, the parts of a screen appear one after another.
class PopIn : public engine::Component {
public:
    float delay = 0;
    float seconds = 0.3f;
    float from = 0; ///< Scale at the beginning. Above 1, the object comes down like a stamp.
    float to = 1;   ///< Scale at the end. It replaces the scale from the layout.

    void Play();
    void Describe(engine::Fields& f) override;
    void OnEnable() override { Play(); }

private:
    engine::Tween growing;
};
