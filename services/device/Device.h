#pragma once

#include <cstdint>
#include <string>

namespace services {

/// Facts about this device.
class Device {
public:
    /// Returns this installation's id, which is stored in the player's data folder.
    static std::string InstallationId();

    static std::string Model();
    static std::string Name();
    static std::string OperatingSystem();
    static std::string Processor();
    static std::int32_t MemoryMegabytes(); ///< 0 if unknown.
    static double UptimeSeconds();
    /// Returns the English name of the system's language, such as "German". Unknown languages count as English.
    static std::string Language();

    /// Returns a level from 0 to 1, or -1 without a battery. `Sensors` has more details.
    static float BatteryLevel();
};

} // namespace services
