#pragma once

#include <algorithm>
#include <optional>

namespace engine {
class SceneObject;
}

/// The timer of elements that float or shine by themselves. A screen isn't redrawn while nothing on it moves, so such
/// elements save work by moving in short bursts, and by standing still behind an open window.
class IdleBurst {
public:
    /// Call this once per frame. Returns the progress of the current burst from 0 to 1, or nothing between two bursts.
    /// A burst takes `seconds`, and a new one starts every `every` seconds, or without a pause if `every` is shorter.
    std::optional<float> Advance(const engine::SceneObject& moving, float seconds, float every);

    /// Starts the next burst after `delay` seconds, which must not be longer than the pause between two bursts.
    void Wait(float delay, float every) { time = std::max(every - delay, 0.0f); }

private:
    float time = 0;
};
