#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>

/// What the system measures of this machine and this process, read anew at each call.
namespace services::Sensors {

/// Where "proc" and "sys" lie. Tests point it at a folder of their own.
inline std::filesystem::path root = "/";

enum class BatteryState { Unknown, Charging, Discharging, NotCharging, Full };

struct Battery {
    BatteryState state = BatteryState::Unknown;
    float level = -1; ///< 0 to 1; -1 without a battery.
    std::optional<float> celsius;
};
/// The machine's own, not that of a mouse.
Battery ReadBattery();

/// How near a thermal zone is to its limits.
struct Heat {
    float celsius = 0;
    float level = 0; ///< 0 at the temperature of an idle processor, 1 where the system shuts down.
    int status = 0;  ///< 0 none, 1 light, 2 moderate, 3 severe, 4 critical, 5 emergency, 6 shutdown.
};
/// The level at which a status begins; 0 for anything but 1 to 6.
float LevelOfStatus(int status);
/// Of the hottest zone; none without a zone. A pretended temperature is held against that zone's limits, or against
/// usual ones.
std::optional<Heat> ReadHeat(std::optional<float> pretendedCelsius = std::nullopt);

/// In bytes. What the system doesn't tell is none.
struct Memory {
    std::optional<std::int64_t> heap, heapUsed, resident, peakResident;
};
Memory ReadMemory();
std::optional<int> CountThreads();

} // namespace services::Sensors
