#include "game/device/DeviceInfo.h"

#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "engine/window/Window.h"
#include "game/core/NbGameManager.h"
#include "game/device/AndroidANRInfo.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "services/device/Device.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr double sameBootSeconds = 5; // two readings of one start of the device differ by less
std::string StallCountKey() { return "ANRCount-" + NbGameManager::AppVersion; }
} // namespace

DeviceInfo::DeviceType DeviceInfo::GetDeviceType() {
    const glm::ivec2 size = engine::Window::Size();
    return IsTablet(size.x, size.y, dotsPerInch) ? DeviceType::Tablet : DeviceType::Phone;
}

bool DeviceInfo::IsTablet(int width, int height, float dpi) {
    const float diagonal = std::hypot(static_cast<float>(width) / dpi, static_cast<float>(height) / dpi);
    const float ratio = static_cast<float>(std::max(width, height)) / static_cast<float>(std::min(width, height));
    return diagonal > 6.5f && ratio < 2;
}

bool DeviceInfo::IsColdStart() {
    const auto path = engine::Folders::Cache() / "lastBoot";
    const auto boot = engine::DateTime{engine::Clock::SystemUtcTicks()}.AddSeconds(-services::Device::UptimeSeconds());
    const engine::FileContent file = engine::ReadFile(path);
    if (file) {
        engine::DateTime known;
        try {
            known.FromText(file.bytes);
        } catch (const std::invalid_argument& error) {
            engine::Log::Warning("When the device was last switched on can't be read: {}", error.what());
        }
        if (std::abs(boot.SecondsSince(known)) < sameBootSeconds) return false;
    }
    try {
        engine::WriteFile(path, boot.ToText());
    } catch (const std::exception& error) {
        engine::Log::Warning("When the device was switched on can't be noted: {}", error.what());
    }
    return true;
}

int DeviceInfo::DetectedANRs() { return NbPrefs::GetInt(StallCountKey()); }

void DeviceInfo::WatchFrame(double seconds) {
    const std::int32_t limitMs = NbGameManager::settings.anrDetectorConfig.anrThresholdMs;
    if (limitMs <= 0 || seconds * 1000 < limitMs) return;
    NbPrefs::Increment<std::int32_t>(StallCountKey());
    engine::Log::Warning("The game stood still for {:.1f} seconds: {}", seconds, AndroidANRInfo::GetReport());
}
