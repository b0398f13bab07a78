/*
 * Derives facts about the device from the window, the device service and stored values, and
 * watches for frames that hang. Two subscriptions pass frame durations to the stall check, which
 * raises two stored counts: a lasting one for each app version, and one that is emptied when it is
 * read. The exclusion check raises an event for the first part of a rule that fits. The cold-start
 * check compares the device's boot time with the one in a cache file.
 */
#include "game/device/DeviceInfo.h"

#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "engine/platform/Prefs.h"
#include "engine/window/Program.h"
#include "engine/window/Window.h"
#include "game/core/NbGameManager.h"
#include "game/device/AndroidANRInfo.h"
#include "game/device/QualitySettings.h"
#include "services/device/Device.h"

#include <algorithm>
#include <cmath>
#include <thread>

namespace {
constexpr double sameBootSeconds = 5; // two measurements of the same boot time differ by less
const std::string stallWarningKey = "AnrWarningThreshold";

// The game can hang before the saves are loaded, so both counts are stored on the device.
const std::string unreportedStallsKey = "ANRLastSession";
// The version is part of the key, so an update starts a count of its own and leaves the old one
// stored.
std::string StallCountKey() { return "ANRCount-" + NbGameManager::AppVersion; }

// Uses unscaled time, so that slow motion in the game doesn't distort the length of a hang.
void WatchLastFrame() { DeviceInfo::WatchFrame(engine::Time::UnscaledDelta()); }
const engine::PermanentSubscription watchingFrames(NbGameManager::onFrame, &WatchLastFrame);
const engine::PermanentSubscription watchingStandstills(engine::Program::onStandstill, &DeviceInfo::WatchFrame);
} // namespace

DeviceInfo::DeviceType DeviceInfo::GetDeviceType() {
    const glm::ivec2 size = engine::Window::FullSize();
    return IsTablet(size.x, size.y, dotsPerInch) ? DeviceType::Tablet : DeviceType::Phone;
}

// Both conditions are needed because long phones have long diagonals, too. At 400 dpi, 2400 x 1080
// pixels are 6 x 2.7 inches: the diagonal of 6.58 is over 6.5, but the ratio of 2.22 makes it a
// phone. The longer side is divided by the shorter one, so turning the device changes nothing. No
// argument may be 0.
bool DeviceInfo::IsTablet(int width, int height, float dpi) {
    const float diagonal = std::hypot(static_cast<float>(width) / dpi, static_cast<float>(height) / dpi);
    const float ratio = static_cast<float>(std::max(width, height)) / static_cast<float>(std::min(width, height));
    return diagonal > 6.5f && ratio < 2;
}

float DeviceInfo::DiagonalInches() {
    const glm::vec2 size = engine::Window::FullSize();
    return std::hypot(size.x, size.y) / dotsPerInch;
}

void DeviceInfo::OptimizeResolution() { QualitySettings::SetDpiFactor(0.8f); }

std::string DeviceInfo::NormalizeName(std::string_view name) {
    std::string normal = engine::text::Lower(name);
    std::erase_if(normal, [](char letter) { return letter == ' ' || letter == '-'; });
    return normal;
}

// Checks name, memory and SDK version in this order and stops at the first match, so a device that
// breaks several limits raises one event. A null rule excludes nothing. A threshold of -1 never
// matches, because the values compared with it are above 0.
bool DeviceInfo::IsExcluded(const DeviceExclusionInfo* settings, std::string_view deviceName, int deviceMemory,
                            int sdkVersion) {
    if (settings == nullptr) return false;
    // Both sides are normalized, so the entry "ab 12" matches the device "AB-12x". An entry like
    // "-" becomes empty, and would exclude every named device without the check, since each string
    // contains the empty one.
    const auto namesIt = [name = NormalizeName(deviceName)](const std::string& entry) {
        const std::string part = NormalizeName(entry);
        return !part.empty() && name.find(part) != std::string::npos;
    };
    using enum DeviceExclusionReason;
    if (deviceName != "n/a" && std::ranges::any_of(settings->exclusionList, namesIt)) OnExclusionReason(DeviceBan);
    else if (deviceMemory > 0 && deviceMemory < settings->memoryThreshold) OnExclusionReason(MemorySize);
    else if (sdkVersion > 0 && sdkVersion < settings->minimumSdkVersion) OnExclusionReason(SDKVersion);
    else return false;
    return true;
}

bool DeviceInfo::IsCurrentDeviceExcluded(const DeviceExclusionInfo& settings) {
    IsExcluded(&settings, services::Device::Model(), services::Device::MemoryMegabytes(), GetSDKVersion());
    return false;
}

// The current time minus the uptime gives the moment of the boot, which stays nearly the same
// until the next one. At 12:00:00 with an uptime of 3600 seconds it is 11:00:00. If the file says
// 11:00:02, that is the same boot.
bool DeviceInfo::IsColdStart() {
    const auto path = engine::Folders::Cache() / "lastBoot";
    const auto boot = engine::DateTime{engine::Clock::SystemUtcTicks()}.AddSeconds(-services::Device::UptimeSeconds());
    const engine::FileContent file = engine::ReadFile(path);
    bool isCold = true;
    if (file) {
        try {
            engine::DateTime known;
            known.FromText(file.bytes);
            // Returns before the file is written, so later calls compare with the same first
            // measurement.
            if (std::abs(boot.SecondsSince(known)) < sameBootSeconds) return false;
        } catch (const std::invalid_argument& error) {
            engine::Log::Warning("The time of the device's last boot can't be read: {}", error.what());
            isCold = false; // unknown this time, but the next start will know
        }
    }
    try {
        engine::WriteFileUnsynced(path, boot.ToText());
    } catch (const std::exception& error) {
        engine::Log::Warning("The time of the device's boot can't be stored: {}", error.what());
    }
    return isCold;
}

int DeviceInfo::DetectedANRs() { return static_cast<int>(engine::Prefs::GetInt(StallCountKey())); }

void DeviceInfo::SetDetectedANRs(int count) { engine::Prefs::SetInt(StallCountKey(), count); }

// Reading empties the count, so each stall is handed out once. The caller must keep the number if
// it can't report it yet.
int DeviceInfo::TakeUnreportedANRs() {
    const auto untold = engine::Prefs::GetInt(unreportedStallsKey);
    engine::Prefs::SetInt(unreportedStallsKey, 0);
    return static_cast<int>(untold);
}

// Blocks the calling thread, so it has to run on the one that plays the frames. The extra tenth
// lifts the frame over the limit: 5000 ms become 5500 ms.
void DeviceInfo::TriggerANR() {
    const std::int32_t limitMs = NbGameManager::settings.anrDetectorConfig.anrThresholdMs;
    std::this_thread::sleep_for(std::chrono::milliseconds(limitMs) * 1.1);
}

float DeviceInfo::AnrWarningThreshold() { return static_cast<float>(engine::Prefs::GetFloat(stallWarningKey, 1)); }
void DeviceInfo::SetAnrWarningThreshold(float seconds) { engine::Prefs::SetFloat(stallWarningKey, seconds); }

// The warning and the count have separate limits. With a warning threshold of 1 second and a
// published limit of 5000 ms, a frame of 4.9 seconds is only logged, while one of 5 seconds is
// also counted.
void DeviceInfo::WatchFrame(double seconds) {
    if (const float threshold = AnrWarningThreshold(); seconds > threshold)
        engine::Log::Warning("ANR Warning: The last frame took more than {} seconds to play ({:.2f})", threshold,
                             seconds);
    const std::int32_t limitMs = NbGameManager::settings.anrDetectorConfig.anrThresholdMs;
    if (limitMs <= 0 || seconds * 1000 < limitMs) return;
    for (const std::string& key : {StallCountKey(), unreportedStallsKey})
        engine::Prefs::SetInt(key, engine::Prefs::GetInt(key) + 1);
    engine::Log::Warning("The game hung for {:.1f} seconds: {}", seconds, AndroidANRInfo::GetReport());
}
