#pragma once

/// Stores in the player's saves which device they come from, for support. Live operations can switch this on.
namespace DeviceInfoSaver {

/// Stores the facts, unless the saves were last used on this device.
void TrySendDeviceInfo();
/// Stores the facts even if the saves were last used on this device, and saves at once.
void SendDeviceInfo();

} // namespace DeviceInfoSaver
