/*
 * Writes log lines of the mediation only while `AdPrefs::showLogs` is 1. The pref is read once and
 * remembered until `ClearCache` forgets it.
 */
#include "game/ads/mediation/ApplovinMaxLogger.h"

#include "engine/core/Log.h"
#include "game/ads/AdPrefs.h"

#include <optional>

namespace {
std::optional<bool> showsMediationLogs;
}

bool ApplovinMaxLogger::ShowLogs() {
    if (!showsMediationLogs) showsMediationLogs = AdPrefs::showLogs == 1;
    return *showsMediationLogs;
}

void ApplovinMaxLogger::Log(std::string_view message) {
    if (ShowLogs()) engine::Log::Info("ApplovinMax : {}", message);
}

void ApplovinMaxLogger::ClearCache() { showsMediationLogs.reset(); }
