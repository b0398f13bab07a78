#pragma once

namespace AndroidDeviceInfo {

bool IsSamsung();

} // namespace AndroidDeviceInfo
