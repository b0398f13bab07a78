/*
 * Takes a snapshot of the device and puts it into the meta save file, together with the
 * installation ID. That ID decides later whether the snapshot is renewed: one function writes only
 * if it differs from the current one, the other writes regardless and then saves at once. Both do
 * nothing unless saves are available and the setting is on.
 */
#include "game/device/DeviceInfoSaver.h"

#include "engine/core/Fields.h"
#include "engine/window/Window.h"
#include "game/core/NbGameManager.h"
#include "game/device/DeviceInfo.h"
#include "game/persistence/saves/SaveFileManager.h"
#include "services/device/Device.h"

using services::Device;

namespace {

// The initializers query the device whenever an object is created, so each `DeviceInfoData()` is a
// new snapshot, and `lastUpdated` is the UTC time of its creation.
struct DeviceInfoData {
    std::string deviceModel = Device::Model();
    std::string deviceName = Device::Name();
    std::string operatingSystem = Device::OperatingSystem();
    std::string deviceUniqueIdentifier = Device::InstallationId();
    std::string processorType = Device::Processor();
    std::int32_t systemMemorySize = Device::MemoryMegabytes();
    std::string graphicsDeviceName = engine::Window::RendererName();
    std::int32_t graphicsMemorySize = 0; // renderers don't report this
    std::int32_t screenWidth = engine::Window::FullSize().x;
    std::int32_t screenHeight = engine::Window::FullSize().y;
    float screenDpi = DeviceInfo::dotsPerInch;
    std::string deviceType = DeviceInfo::IsDeviceTablet() ? "Tablet" : "Phone";
    std::string lastUpdated = NbGameManager::GetUtcNow().Format("%Y-%m-%d %H:%M:%S");

    void Describe(engine::Fields& f) {
        f("deviceModel", deviceModel)("deviceName", deviceName)("operatingSystem", operatingSystem);
        f("deviceUniqueIdentifier", deviceUniqueIdentifier)("processorType", processorType);
        f("systemMemorySize", systemMemorySize)("graphicsDeviceName", graphicsDeviceName);
        f("graphicsMemorySize", graphicsMemorySize)("screenWidth", screenWidth)("screenHeight", screenHeight);
        f("screenDpi", screenDpi)("deviceType", deviceType)("lastUpdated", lastUpdated);
    }
};

constexpr const char* lastDeviceKey = "lastDeviceId";

bool IsEnabled() { return SaveFileManager::Available() && NbGameManager::settings.deviceInfoEnabled; }

// The ID has to be stored along with the facts. Without it, `TrySendDeviceInfo` would see a
// different device on each call and write again.
void Note() {
    SaveFileManager::Set("deviceInfo", DeviceInfoData(), SaveFileManager::MetaFile);
    SaveFileManager::Set(lastDeviceKey, Device::InstallationId(), SaveFileManager::MetaFile);
}

} // namespace

// If saves move from device A to device B, the first call on B replaces the facts and the ID, and
// later calls there change nothing. It doesn't request a save itself.
void DeviceInfoSaver::TrySendDeviceInfo() {
    if (!IsEnabled()) return;
    const std::string known = SaveFileManager::Get(lastDeviceKey, std::string(), SaveFileManager::MetaFile);
    if (known != Device::InstallationId()) Note();
}

void DeviceInfoSaver::SendDeviceInfo() {
    if (!IsEnabled()) return;
    Note();
    SaveFileManager::SaveNow();
}
