#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>

/// Measurements of this machine and this process, which are read from the system at each call.
namespace services::Sensors {

/// The folder that contains "proc" and "sys". Tests use a folder of their own.
inline std::filesystem::path root = "/";

enum class BatteryState { Unknown, Charging, Discharging, NotCharging, Full };

struct Battery {
    BatteryState state = BatteryState::Unknown;
    float level = -1; ///< From 0 to 1, or -1 without a battery.
    std::optional<float> celsius;
};
/// Returns the state of the machine's own battery, not that of a mouse.
Battery ReadBattery();

/// How close a thermal zone is to its limits.
struct Heat {
    float celsius = 0;
    float level = 0; ///< 0 at the temperature of an idle processor, 1 where the system shuts down.
    int status = 0;  ///< 0 none, 1 light, 2 moderate, 3 severe, 4 critical, 5 emergency, 6 shutdown.
};
/// Returns the level at which a status begins, or 0 if the status isn't between 1 and 6.
float LevelOfStatus(int status);
/// Returns the heat of the hottest zone, or nothing if there is no zone. A simulated temperature is compared with that
/// zone's limits or, without a zone, with default limits.
std::optional<Heat> ReadHeat(std::optional<float> pretendedCelsius = std::nullopt);

/// In bytes. Values that the system doesn't provide are empty.
struct Memory {
    std::optional<std::int64_t> heap, heapUsed, resident, peakResident;
};
Memory ReadMemory();
std::optional<int> CountThreads();

} // namespace services::Sensors
