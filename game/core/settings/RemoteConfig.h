#pragma once

#include "engine/core/Event.h"
#include "engine/core/Routine.h"

/// Fetches what live operations have published and puts it into the game's settings. Whatever fails, the game goes on
/// with what it fetched before, or with the values of the code.
namespace RemoteConfig {

/// Consent is asked for before the settings are there, so its test devices are kept in the prefs for the next start.
inline constexpr const char* consentTestDevicesKey = "UMPDebugModeDeviceIdentifiers";

/// Takes an answer however late it comes, so nobody should wait for its end without a limit of his own.
engine::Routine Fetch();

/// Applies published values by their keys, for what is already here. A value that doesn't fit is logged and skipped.
void Apply();
/// Settings may also come after the start. Whoever decided by them subscribes, and decides again.
inline engine::Event<> onApplied;

} // namespace RemoteConfig
