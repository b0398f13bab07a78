#pragma once

#include "engine/scene/Component.h"
#include "game/ui/effects/IdleBurst.h"

/// Makes an element hover: every now and then, it rises and sinks a little, or grows and shrinks.
class Floating : public engine::Component {
public:
    float height = 14; ///< Units that the element moves up and down.
    float growth = 0;  ///< Share of its size that the element grows and shrinks by.
    float seconds = 4; ///< Duration of one movement.
    float every = 10;  ///< Seconds from the start of one movement to the next. 0 moves without a pause.

    /// Starts the next movement after `delay` seconds, so that neighbours can move one after another.
    void BeginAfter(float delay) { burst.Wait(delay, std::max(every, seconds)); }

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnUpdate() override;

private:
    IdleBurst burst;
    float restingHeight = 0;
};
