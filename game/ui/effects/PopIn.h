#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"

/// Grows into view each time that it is switched on. With delays, the parts of a screen arrive one after the other.
class PopIn : public engine::Component {
public:
    float delay = 0;
    float seconds = 0.3f;
    float from = 0; ///< Its scale at the beginning. Above 1 it comes down like a stamp.
    float to = 1;   ///< At the end. The layout's own scale doesn't last.

    void Play();
    void Describe(engine::Fields& f) override;
    void OnEnable() override { Play(); }

private:
    engine::Tween growing;
};
