#pragma once

#include <string>
#include <vector>

/// Which devices count as too weak. A threshold that isn't positive is no rule.
struct DeviceExclusionInfo {
    int memoryThreshold = -1; ///< Megabytes.
    int minimumSdkVersion = -1;
    std::vector<std::string> exclusionList; ///< Models, or parts of their names.

    /// The game's own, with the models that live operations have added.
    static DeviceExclusionInfo Current();
};

enum class DeviceExclusionReason { DeviceBan = 0, MemorySize = 1, SDKVersion = 2, ANRCount = 3 };
