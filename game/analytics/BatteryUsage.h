#pragma once

#include <array>

/// Watches how fast the game empties the battery.
namespace BatteryUsage {

/// Shares of a full battery that went in the last 15, 30, 60 and 90 minutes.
using Drain = std::array<float, 4>;

/// Takes a sample, at most every 10 seconds. Between them the answer is nothing but zeros.
Drain LogNewUpdate();

} // namespace BatteryUsage
