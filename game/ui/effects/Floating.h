#pragma once

#include "engine/scene/Component.h"
#include "game/ui/effects/IdleBurst.h"

/// Lets something hover: it rises and sinks a little, or swells and shrinks, every now and then.
class Floating : public engine::Component {
public:
    float height = 14; ///< Units, up and down.
    float growth = 0;  ///< Share of its size, larger and smaller.
    float seconds = 4; ///< For one breath.
    float every = 10;  ///< Seconds from one breath to the next; 0 never rests.

    /// The next breath comes after so many seconds, so that neighbours can breathe one after another.
    void BeginAfter(float delay) { burst.Wait(delay, std::max(every, seconds)); }

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnUpdate() override;

private:
    IdleBurst burst;
    float restingHeight = 0;
};
