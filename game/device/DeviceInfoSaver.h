#pragma once

/// Notes in the player's saves which device they come from, for the support. Live operations switch it on.
namespace DeviceInfoSaver {

/// Once for each device.
void TrySendDeviceInfo();
/// Anew, and stores it at once.
void SendDeviceInfo();

} // namespace DeviceInfoSaver
