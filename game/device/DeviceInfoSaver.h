#pragma once

/// Stores in the player's saves which device they come from, for support. Live operations can switch this on.
namespace DeviceInfoSaver {

/// Does nothing if the saves were last used on this device.
void TrySendDeviceInfo();
/// Stores the facts again, and saves at once.
void SendDeviceInfo();

} // namespace DeviceInfoSaver
