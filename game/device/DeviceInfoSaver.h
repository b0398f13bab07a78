#pragma once

/// Stores in the player's saves which device they come from, for support. Live operations can switch this on.
namespace DeviceInfoSaver {

/// Stores the facts, unless those in the saves are already about this device.
void TrySendDeviceInfo();
/// Stores the facts even if those in the saves are about this device, and saves at once.
void SendDeviceInfo();

} // namespace DeviceInfoSaver
