#pragma once

#include "engine/core/Event.h"
#include "engine/core/Routine.h"

/// Fetches the settings that live operations have published, and applies them. If that fails, the settings that were
/// fetched before are used, or the defaults in the code.
namespace RemoteConfig {

/// The consent service is asked before the settings arrive. So the devices that test its form are stored in the prefs
/// for the next start.
inline constexpr const char* consentTestDevicesKey = "UMPDebugModeDeviceIdentifiers";

/// Waits 5 seconds for newer settings if those of an earlier run can be used instead, and otherwise without a limit. So
/// callers need a time limit of their own.
engine::Routine Fetch();

/// Applies the values that have already been activated. A value that can't be read is logged and skipped.
void Apply();
/// Raised when settings have been applied, which can also happen after start-up. Subscribe here to react to them.
inline engine::Event<> onApplied;

} // namespace RemoteConfig
