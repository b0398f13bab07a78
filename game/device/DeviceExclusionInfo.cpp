/*
 * Turns the comma-separated device list from the settings into an exclusion rule: "Foo 1, foo 1,,"
 * gives the single entry "foo 1", and the thresholds stay at -1.
 */
#include "game/device/DeviceExclusionInfo.h"

#include "engine/core/Text.h"
#include "game/core/NbGameManager.h"

#include <algorithm>

DeviceExclusionInfo DeviceExclusionInfo::Current() {
    DeviceExclusionInfo info;
    for (const std::string_view piece : engine::text::Split(NbGameManager::settings.additionalExcludedDevices, ',')) {
        std::string model = engine::text::Lower(engine::text::Trim(piece));
        if (!model.empty() && std::ranges::count(info.exclusionList, model) == 0)
            info.exclusionList.push_back(std::move(model));
    }
    return info;
}
