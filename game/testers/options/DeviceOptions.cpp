#include "engine/scene/Layout.h"
#include "engine/scene/Scene.h"
#include "game/core/testers/Option.h"
#include "game/core/time/NetworkInfo.h"
#include "game/device/FrameRateController.h"
#include "game/device/Geoloc.h"
#include "game/device/QualitySettings.h"
#include "game/device/native/NativeCallbackManager.h"
#include "game/device/system/AndroidDeviceInfo.h"
#include "game/device/system/AndroidQuitScreen.h"
#include "game/device/system/DeviceTypeChecker.h"
#include "game/device/system/IOSDeviceInfo.h"
#include "game/device/system/SystemFontChecker.h"
#include "game/device/system/ThemeDetector.h"
#include "game/liveops/StartupTracking.h"
#include "game/testers/panel/TestersPanel.h"

namespace DeviceOptions {
namespace {

/// Creates an option that adds or removes a component that the game itself doesn't use.
template <class T> testers::Option ComponentSwitch(const char* name, const char* layout) {
    const auto set = [layout](bool on) {
        if (const T* placed = engine::SceneManager::FindFirst<T>()) engine::Destroy(placed->object);
        if (on)
            engine::Instantiate(engine::Layout::Template(layout), TestersPanel::Instance()->object)->SetSiblingIndex(0);
    };
    return {"Device",
            name,
            [] { return engine::SceneManager::FindFirst<T>() != nullptr; },
            set,
            {.needs = &TestersPanel::Available}};
}

std::string DescribeScreen() {
    return fmt::format("{}, {:.1f} inches at {} dpi", engine::NameOf(DeviceTypeChecker::GetDeviceType()),
                       DeviceTypeChecker::DeviceDiagonalSizeInInches(), DeviceInfo::dotsPerInch);
}

std::string DescribeDesktop() {
    using namespace SystemFontChecker;
    return fmt::format("{}, letters {} (x {}){}", engine::NameOf(ThemeDetector::GetTheme()),
                       engine::NameOf(GetSystemFontSize()), GetAndroidFontScale(), IsSystemFontBold() ? ", bold" : "");
}

int heldFrameRate = 0;
void HoldFrameRate(int rate) {
    heldFrameRate = rate;
    FrameRateController::SetTempPowersave(rate > 0, rate);
}

void LogDeviceModel() {
    AndroidDeviceInfo::IsSamsung();
    engine::Log::Info("{}", IOSDeviceInfo::GetDeviceInfo().ToString());
}

/// Registers a callback and answers it, as a program on the device would.
void AnswerNativeCallback() {
    const std::string id = NativeCallbackManager::RegisterCallbackFunction(
        [](const std::string& result) { engine::Log::Info("The device answered: {}", result); });
    NativeCallbackManager::NativePerformCallback(fmt::format(R"({{"callbackId": "{}", "result": "yes"}})", id));
}

const testers::Option options[] = {
    {"Quality",
     "PixelPerInch",
     &QualitySettings::DpiFactor,
     &QualitySettings::SetDpiFactor,
     {.step = 0.1, .min = 0.1, .max = 1, .announced = "dpiValue"}},
    {"Quality",
     "HeldFrameRate",
     [] { return heldFrameRate; },
     &HoldFrameRate,
     {.step = 15, .min = 0, .max = FrameRateController::full, .label = "HeldFrameRate (0 is the game's own)"}},
    {"Device", "DeviceType", &DescribeScreen},
    {"Network", "PrintNetworkLogs", &NetworkInfo::printDebugLogs},
    {"Network", "NetworkErrorCode", &NetworkInfo::GetErrorCode, {.needs = &NetworkInfo::Available}},
    {"Network", "TimeSinceStartup", &NetworkInfo::TimeSinceStartup, {.needs = &NetworkInfo::Available}},
    ComponentSwitch<ThemeDetector>("DetectDesktopLook", "testers/ThemeDetector"),
    {"Device",
     "DesktopLook",
     &DescribeDesktop,
     {.needs = [] { return engine::SceneManager::FindFirst<ThemeDetector>() != nullptr; }}},
    ComponentSwitch<AndroidQuitScreen>("BackKeyAsksToQuit", "testers/QuitScreen"),
    {"Device",
     "ExclusionReasons",
     [] { return StartupTracking::Instance()->deviceExclusionReasonStr; },
     {.sort = 1, .needs = &StartupTracking::Available}},
    {"Device", "CountryCode", [] { return Geoloc::CountryCode; }, {.sort = 2}},
};
const testers::Action actions[] = {
    {"Quality", "OptimizeResolution", &DeviceInfo::OptimizeResolution, {.sort = 1}},
    {"Device", "LogDeviceModel", &LogDeviceModel},
    {"Device", "AnswerNativeCallback", &AnswerNativeCallback},
    {"Device", "CheckExclusion", [] { DeviceInfo::IsCurrentDeviceExcluded(); }, {.sort = 1}},
    {"Device",
     "LookUpCountry",
     [] { TestersPanel::Instance()->StartRoutine(Geoloc::SetCountry()); },
     {.sort = 2, .needs = &TestersPanel::Available}},
};

} // namespace
} // namespace DeviceOptions
