#pragma once

#include <cstdint>
#include <string>

namespace services {

/// Facts about the device. This one is a desktop that stands for a phone.
class Device {
public:
    /// An id that stays for as long as the player's data does.
    static std::string InstallationId();

    static std::string Model();
    static std::string Name();
    static std::string OperatingSystem();
    static std::string Processor();
    static std::int32_t MemoryMegabytes(); ///< 0 when unknown.
    static double UptimeSeconds();
    /// The name of the language that the system speaks, in English: "German".
    static std::string Language();

    /// 0 to 1; -1 without a battery. `Sensors` knows more.
    static float BatteryLevel();
};

} // namespace services
