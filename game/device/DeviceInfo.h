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

    /// A window doesn't know how large it would be in a hand.
    inline static float dotsPerInch = 400;
    static float DiagonalInches();
    /// Draws 80 % of the pixels on each side.
    static void OptimizeResolution();

    // Of phones. A desktop keeps these values; tests set others.
    inline static int apiLevel = 0;
    inline static bool isHighEndDevice = true;
    static int GetSDKVersion() { return apiLevel; }

    /// Lower case, without blanks and dashes.
    static std::string NormalizeName(std::string_view name);
    /// Whether a rule holds for such a device; `OnExclusionReason` says which. What is unknown is 0, or "n/a".
    static bool IsExcluded(const DeviceExclusionInfo* settings, std::string_view deviceName, int deviceMemory,
                           int sdkVersion);
    /// Records the reason, if there is one, and lets every device play.
    static bool IsCurrentDeviceExcluded(const DeviceExclusionInfo& settings = DeviceExclusionInfo::Current());
    inline static engine::Event<DeviceExclusionReason> OnExclusionReason;

    /// The first start since the device was switched on.
    static bool IsColdStart();

    /// How often this version of the game stood still for longer than the published limit.
    static int DetectedANRs();
    static void SetDetectedANRs(int count);
    /// How often since this was asked last, in any run.
    static int TakeUnreportedANRs();
    /// Stands still for longer than that limit.
    static void TriggerANR();
    /// A frame of more seconds than this is a warning in the log. Kept on the device.
    static float AnrWarningThreshold();
    static void SetAnrWarningThreshold(float seconds);
    /// Counts a frame that took this many seconds, if it was such a one. A limit of 0 counts none.
    static void WatchFrame(double seconds);
};
