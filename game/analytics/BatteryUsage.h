#pragma once

#include <array>

/// Measures how fast the game drains the battery.
namespace BatteryUsage {

/// The shares of a full battery that were used in the last 15, 30, 60 and 90 minutes.
using Drain = std::array<float, 4>;

/// Takes a sample, at most every 10 seconds. Calls in between return only zeros.
Drain LogNewUpdate();

} // namespace BatteryUsage
