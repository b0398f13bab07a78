#include "services/device/Device.h"

#include "engine/core/Log.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "services/device/Sensors.h"

#include <algorithm>
#include <cstdlib>
#include <fmt/core.h>
#include <fstream>
#include <random>
#include <sys/utsname.h>
#include <unistd.h>

namespace services {
namespace {

std::string FirstLine(const char* path) {
    std::ifstream file(Sensors::root / path);
    std::string line;
    std::getline(file, line);
    return line;
}

/// Returns the value after "key : " in one of the system's tables.
std::string ValueIn(const char* path, std::string_view key) {
    std::ifstream file(Sensors::root / path);
    for (std::string line; std::getline(file, line);)
        if (line.starts_with(key)) return line.substr(std::min(line.size(), line.find(':') + 2));
    return {};
}

std::string ReadOrMakeId() {
    const auto path = engine::Folders::Data() / "installation";
    const engine::FileContent file = engine::ReadFile(path);
    if (!file.bytes.empty()) return file.bytes;
    if (file.status == engine::FileContent::Status::Unreadable)
        engine::Log::Warning("Can't read this installation's id, so it gets a new one: {}. The file was moved to {}",
                             file.error, engine::MoveAside(path).string());
    std::random_device source;
    const std::string id = fmt::format("{:08x}{:08x}{:08x}{:08x}", source(), source(), source(), source());
    try {
        engine::WriteFile(path, id);
    } catch (const std::exception& error) {
        engine::Log::Warning("Can't store this installation's new id, so it is lost when the game closes: {}",
                             error.what());
    }
    return id;
}

} // namespace

std::string Device::InstallationId() {
    static const std::string id = ReadOrMakeId();
    return id;
}

std::string Device::Model() {
    const std::string model = FirstLine("sys/devices/virtual/dmi/id/product_name");
    return model.empty() ? "Desktop" : model;
}
std::string Device::Name() {
    char name[256] = {};
    return gethostname(name, sizeof(name) - 1) == 0 ? name : "";
}
std::string Device::OperatingSystem() {
    utsname system{};
    return uname(&system) == 0 ? fmt::format("{} {}", system.sysname, system.release) : "";
}
std::string Device::Processor() { return ValueIn("proc/cpuinfo", "model name"); }
std::int32_t Device::MemoryMegabytes() {
    return static_cast<std::int32_t>(std::atoll(ValueIn("proc/meminfo", "MemTotal").c_str()) / 1024);
}
double Device::UptimeSeconds() { return std::atof(FirstLine("proc/uptime").c_str()); }

std::string Device::Language() {
    constexpr std::pair<std::string_view, const char*> languages[] = {
        {"cs", "Czech"},  {"da", "Danish"},     {"de", "German"},   {"es", "Spanish"}, {"fr", "French"},
        {"hi", "Hindi"},  {"it", "Italian"},    {"ja", "Japanese"}, {"ko", "Korean"},  {"nl", "Dutch"},
        {"pl", "Polish"}, {"pt", "Portuguese"}, {"sv", "Swedish"},  {"zh", "Chinese"}};
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(variable);
        if (value == nullptr || *value == '\0') continue;
        for (const auto& [code, name] : languages)
            if (std::string_view(value).starts_with(code)) return name;
        return "English";
    }
    return "English";
}

float Device::BatteryLevel() { return Sensors::ReadBattery().level; }

} // namespace services
