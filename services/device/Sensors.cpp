#include "services/device/Sensors.h"

#include <algorithm>
#include <array>
#include <fmt/core.h>
#include <fstream>
#include <malloc.h>
#include <set>

namespace services::Sensors {
namespace {

namespace fs = std::filesystem;

constexpr float idleCelsius = 50, defaultCriticalCelsius = 100;
constexpr std::array statusLevels{0.3f, 0.5f, 0.7f, 0.85f, 0.95f, 1.0f};
constexpr int severe = 3, emergency = 5;

std::string LineOf(const fs::path& file) {
    std::string line;
    std::getline(std::ifstream(file), line);
    return line;
}

std::optional<float> NumberOf(const fs::path& file, float divisor) {
    float number = 0;
    return std::ifstream(file) >> number ? std::optional(number / divisor) : std::nullopt;
}

std::set<fs::path> Entries(const char* folder) {
    std::error_code missing;
    return {fs::directory_iterator(root / folder, missing), {}};
}

std::optional<std::int64_t> ProcessFact(std::string_view name, std::int64_t factor) {
    std::ifstream status(root / "proc/self/status");
    for (std::string word; status >> word;)
        if (std::int64_t number = 0; word == name && status >> number) return number * factor;
    return std::nullopt;
}

/// Returns the lowest trip point of a kind. Mainboards set unused trip points to zero or below.
std::optional<float> TripPoint(const fs::path& zone, std::string_view kind) {
    std::optional<float> lowest;
    for (int i = 0; !zone.empty(); ++i) {
        const std::string type = LineOf(zone / fmt::format("trip_point_{}_type", i));
        if (type.empty()) break;
        const auto celsius = NumberOf(zone / fmt::format("trip_point_{}_temp", i), 1000);
        if (type == kind && celsius > 0.0f && (!lowest || celsius < lowest)) lowest = celsius;
    }
    return lowest;
}

Heat HeatOf(float celsius, const fs::path& zone) {
    const float critical = TripPoint(zone, "critical").value_or(defaultCriticalCelsius);
    const float idle = std::min(idleCelsius, critical / 2);
    Heat heat{celsius, std::clamp((celsius - idle) / (critical - idle), 0.0f, 1.0f)};
    heat.status = static_cast<int>(std::ranges::upper_bound(statusLevels, heat.level) - statusLevels.begin());

    const auto hasPassed = [&](std::string_view kind) {
        const auto point = TripPoint(zone, kind);
        return point && celsius >= *point;
    };
    if (hasPassed("passive")) heat.status = std::max(heat.status, severe); // the system slows the processor down
    if (hasPassed("hot")) heat.status = std::max(heat.status, emergency);
    return heat;
}

} // namespace

Battery ReadBattery() {
    for (const fs::path& supply : Entries("sys/class/power_supply")) {
        if (LineOf(supply / "type") != "Battery" || LineOf(supply / "scope") == "Device") continue;
        const auto level = NumberOf(supply / "capacity", 100);
        if (!level) continue; // an empty battery bay
        const std::string status = LineOf(supply / "status");
        using enum BatteryState;
        return {status == "Charging"       ? Charging
                : status == "Discharging"  ? Discharging
                : status == "Not charging" ? NotCharging
                : status == "Full"         ? Full
                                           : Unknown,
                std::clamp(*level, 0.0f, 1.0f), NumberOf(supply / "temp", 10)};
    }
    return {};
}

float LevelOfStatus(int status) {
    return status >= 1 && status <= std::ssize(statusLevels) ? statusLevels[status - 1] : 0;
}

std::optional<Heat> ReadHeat(std::optional<float> pretendedCelsius) {
    fs::path hottest;
    std::optional<float> most;
    for (const fs::path& zone : Entries("sys/class/thermal")) {
        if (const auto celsius = NumberOf(zone / "temp", 1000); celsius > most) {
            most = celsius;
            hottest = zone;
        }
    }
    if (pretendedCelsius) most = pretendedCelsius;
    return most ? std::optional(HeatOf(*most, hottest)) : std::nullopt;
}

Memory ReadMemory() {
    const struct mallinfo2 heap = mallinfo2();
    return {heap.arena + heap.hblkhd, heap.uordblks + heap.hblkhd, ProcessFact("VmRSS:", 1024),
            ProcessFact("VmHWM:", 1024)};
}

std::optional<int> CountThreads() { return ProcessFact("Threads:", 1); }

} // namespace services::Sensors
