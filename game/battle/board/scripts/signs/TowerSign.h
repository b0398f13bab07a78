#pragma once

#include <optional>

namespace TDCore {

/// What a tower's scripts want to show of its state. The scripts set it, and `TowerSignDisplay` draws it.
struct TowerSign {
    enum class State { Plain, Asleep, Lit, Blazing };
    enum class Badge { None, Plus, Minus, Row, Column, Harmony, Nuclear, Sword, Target, Crowd, Follower };

    State state = State::Plain;
    Badge badge = Badge::None;
    std::optional<int> count;      ///< Shown as a number in the corner.
    bool countShimmers = false;    ///< Whether the number shimmers. For numbers that never fall.
    std::optional<float> progress; ///< Share of the ring that is filled. Above 1 means all.
    unsigned links = 0;  ///< A bit for each `BuildPlatform::NodeDirection` in which the tower works with another.
    unsigned wishes = 0; ///< A bit for each direction with a free node where the tower could use a neighbour.

    /// If `total` is 0, the progress is complete.
    void SetProgress(float current, float total) { progress = total > 0 ? current / total : 1; }
    bool operator==(const TowerSign&) const = default;
};

} // namespace TDCore
