#pragma once

#include <optional>

namespace TDCore {

/// What a tower's scripts have to say about its state. They write it, `TowerSignDisplay` shows it.
struct TowerSign {
    enum class State { Plain, Asleep, Lit, Blazing };
    enum class Badge { None, Plus, Minus, Row, Column, Harmony, Nuclear, Sword, Target, Crowd, Follower };

    State state = State::Plain;
    Badge badge = Badge::None;
    std::optional<int> count;      ///< A number that its strength depends on.
    bool countShimmers = false;    ///< Its colour runs to and fro: it grows with each merge.
    std::optional<float> progress; ///< Towards what it waits for, from 0 to 1.
    unsigned links = 0;            ///< A bit for each `BuildPlatform::NodeDirection` in which it works with another.
    unsigned wishes = 0;           ///< The same for free nodes where it would like to have company.

    /// An empty total is full.
    void SetProgress(float current, float total) { progress = total > 0 ? current / total : 1; }
    bool operator==(const TowerSign&) const = default;
};

} // namespace TDCore
