#pragma once

#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "services/device/Sensors.h"

/// Replaces "/sys" and "/proc" with folders that have no sensors at first. Create this after the `GameDriver`.
struct FakeMachine {
    FakeMachine() { services::Sensors::root = engine::Folders::Temporary() / "machine"; }

    static void Write(const std::string& path, const std::string& line) {
        engine::WriteFile(services::Sensors::root / path, line + "\n");
    }
    static void Battery(int percent, const char* status, const std::string& name = "CMB1") {
        Write("sys/class/power_supply/" + name + "/type", "Battery");
        Write("sys/class/power_supply/" + name + "/capacity", std::to_string(percent));
        Write("sys/class/power_supply/" + name + "/status", status);
    }
    /// Sets the processor's temperature. The processor shuts down at 100 degrees. Another sensor stays cool.
    static void Temperature(int celsius) {
        Write("sys/class/thermal/thermal_zone0/temp", "31000");
        Write("sys/class/thermal/thermal_zone1/temp", std::to_string(celsius * 1000));
        Write("sys/class/thermal/thermal_zone1/trip_point_0_type", "critical");
        Write("sys/class/thermal/thermal_zone1/trip_point_0_temp", "100000");
    }
};
