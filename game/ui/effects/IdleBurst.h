#pragma once

#include <algorithm>
#include <optional>

namespace engine {
class SceneObject;
}

/// The clock of whatever floats or shines by itself. A screen only costs nothing while nothing on it moves, so such
/// things move in short bursts, and stand still behind an open window.
class IdleBurst {
public:
    /// Once a frame. How far the burst is, from 0 to 1; none between two. One begins every so many seconds.
    std::optional<float> Advance(const engine::SceneObject& moving, float seconds, float every);

    /// The next burst begins after so many seconds.
    void Wait(float delay, float every) { time = std::max(every - delay, 0.0f); }

private:
    float time = 0;
};
