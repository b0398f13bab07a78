#pragma once

#include <array>

namespace TDCore {

/// An amount of each resource of a match, hammers first.
using RscGain = std::array<int, 2>;

/// The values that a creep gets from its wave, or from the creep that it comes from, instead of those of its kind.
struct CreepValues {
    /// Any value up to 0 means that the creep keeps the value of its kind.
    static constexpr float keep = -1;
    static constexpr float maxHP = 2147483648.0f;

    float hp = keep, sh = keep, speed = keep;
    RscGain reward{};
};

} // namespace TDCore
