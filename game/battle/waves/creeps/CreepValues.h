#pragma once

#include <array>

namespace TDCore {

/// An amount of each resource of a match, hammers first.
using RscGain = std::array<int, 2>;

/// What a wave, or a mother, gives a new creep in place of the numbers of its kind.
struct CreepValues {
    static constexpr float keep = -1; ///< Like anything not above 0: the kind's own.
    static constexpr float maxHP = 2147483648.0f;

    float hp = keep, sh = keep, speed = keep;
    RscGain reward{};
};

} // namespace TDCore
