#pragma once

#include "game/device/DeviceInfo.h"

enum class ENUM_Device_Type { Tablet = 0, Phone = 1 };

/// The device type from `DeviceInfo`, as another enumeration.
namespace DeviceTypeChecker {

inline bool isTablet = false;
inline float DeviceDiagonalSizeInInches() { return DeviceInfo::DiagonalInches(); }
inline ENUM_Device_Type GetDeviceType() {
    return DeviceInfo::IsDeviceTablet() ? ENUM_Device_Type::Tablet : ENUM_Device_Type::Phone;
}

} // namespace DeviceTypeChecker
