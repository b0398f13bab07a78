/*
 * Holds the parts of a device identifier, together with fixed answers to questions about iPhones,
 * iPads and iOS versions.
 */
#pragma once

#include "game/device/DeviceInfo.h"

#include <string>

/// A model identifier such as "iPhone12,8", split into its parts.
struct IOSDeviceInfo {
    static constexpr const char *IPHONE_SE_GEN_1 = "iPhone8,4", *IPHONE_SE_GEN_2 = "iPhone12,8",
                                *IPHONE_SE_GEN_3 = "iPhone14,6";

    // These defaults mark an identifier that doesn't start with "i". A parsed one starts from an
    // empty name and zeros instead, so "iPhone" without digits has model 0, not -1.
    std::string modelName = "NONE";
    int model = -1, subModel = -1;
    DeviceInfo::DeviceType type = DeviceInfo::DeviceType::Other;

    static IOSDeviceInfo ParseInfo(std::string_view identifier);
    static IOSDeviceInfo GetDeviceInfo();
    std::string ToString() const;

    // This build doesn't run on any of these devices.
    static constexpr bool IsIphoneXAndAbove() { return false; }
    static constexpr bool IsIphone6AndBelow() { return false; }
    static constexpr bool IsIphone7AndAbove() { return false; }
    static constexpr bool IsIphoneSEVersion() { return false; }
    static constexpr bool IsIpad() { return false; }
    static constexpr bool IsIOSVersionLessThan13() { return false; }
    static constexpr bool IsIOSVersion18AndAbove() { return false; }
    // Like the default of `model`, -1 stands for no version.
    static constexpr int GetIOSMajorVersion() { return -1; }
};
