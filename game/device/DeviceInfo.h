#pragma once

#include "engine/core/Event.h"
#include "game/core/diagnostics/ANRDetectorConfig.h"
#include "game/device/DeviceExclusionInfo.h"

/// Facts about the device that change how the game looks and what it reports.
class DeviceInfo {
public:
    enum class DeviceType { Phone = 0, Tablet = 1, Other = 2 };

    static DeviceType GetDeviceType();
    static bool IsTablet(int width, int height, float dotsPerInch);
    static bool IsDevicePhone() { return GetDeviceType() == DeviceType::Phone; }
    static bool IsDeviceTablet() { return GetDeviceType() == DeviceType::Tablet; }

    /// Assumed, because a window has no physical size like a phone's.
    inline static float dotsPerInch = 400;
    static float DiagonalInches();
    /// Reduces the resolution to 80 % in each direction.
    static void OptimizeResolution();

    // These differ between phones. A desktop keeps these values, and tests set others.
    inline static int apiLevel = 0;
    inline static bool isHighEndDevice = true;
    static int GetSDKVersion() { return apiLevel; }

    /// Converts a name to lower case, and removes spaces and dashes.
    static std::string NormalizeName(std::string_view name);
    /// Returns whether a rule excludes such a device, and raises `OnExclusionReason` for that rule. Unknown values are
    /// 0 or "n/a".
    static bool IsExcluded(const DeviceExclusionInfo* settings, std::string_view deviceName, int deviceMemory,
                           int sdkVersion);
    /// Reports the reason if this device is excluded, but always returns false.
    static bool IsCurrentDeviceExcluded(const DeviceExclusionInfo& settings = DeviceExclusionInfo::Current());
    inline static engine::Event<DeviceExclusionReason> OnExclusionReason;

    /// Returns whether this is the first call since the device was switched on. Calls in earlier runs count, too.
    static bool IsColdStart();

    /// Returns how often this version of the game has hung for longer than the published limit.
    static int DetectedANRs();
    static void SetDetectedANRs(int count);
    /// Returns how often the game has hung since the last call, even if that was in an earlier run.
    static int TakeUnreportedANRs();
    /// Hangs for longer than the published limit, as a test.
    static void TriggerANR();
    /// Frames that take more seconds than this cause a warning in the log. Stored on the device.
    static float AnrWarningThreshold();
    static void SetAnrWarningThreshold(float seconds);
    /// Counts a frame as a stall if it took longer than the published limit. If the limit is 0, no frame counts.
    static void WatchFrame(double seconds);
};
