#pragma once

#include "engine/scene/Component.h"

/// An animation of an element that can be started and reversed, and knows how long it takes.
class NbTween : public engine::Component {
public:
    bool delayAnim = false;
    float delayTime = 0;

    virtual void StartTween() = 0;
    virtual void UndoTween() = 0;
    virtual float GetTweenDuration() const = 0;

    void Describe(engine::Fields& f) override;
};
