#pragma once

#include <string>
#include <vector>

/// Defines which devices count as excluded. Thresholds that aren't positive are ignored.
struct DeviceExclusionInfo {
    int memoryThreshold = -1; ///< In megabytes.
    int minimumSdkVersion = -1;
    std::vector<std::string> exclusionList; ///< Models, or parts of their names.

    /// Returns a rule that excludes the models that live operations have listed.
    static DeviceExclusionInfo Current();
};

enum class DeviceExclusionReason { DeviceBan = 0, MemorySize = 1, SDKVersion = 2, ANRCount = 3 };
