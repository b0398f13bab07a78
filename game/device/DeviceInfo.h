#pragma once

#include "game/core/diagnostics/ANRDetectorConfig.h"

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

    /// The first start since the device was switched on.
    static bool IsColdStart();

    /// How often this version of the game stood still for longer than the published limit.
    static int DetectedANRs();
    /// Counts a frame that took this many seconds, if it was such a one. A limit of 0 counts none.
    static void WatchFrame(double seconds);
};
