#pragma once

#include <array>

namespace TDCore {

/// An amount of each resource of a match, hammers first.
using RscGain = std::array<int, 2>;

/// The values that a creep gets from its wave or its mother, instead of those of its kind.
struct CreepValues {
    static constexpr float keep = -1; ///< Keeps the value of the creep's kind, as any value up to 0 does.
    static constexpr float maxHP = 2147483648.0f;

    float hp = keep, sh = keep, speed = keep;
    RscGain reward{};
};

} // namespace TDCore
