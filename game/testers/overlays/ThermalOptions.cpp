/*
 * Lists the testers' options for the thermal system, with the functions behind those that need
 * more than a single assignment. The module itself can be created and destroyed while the game
 * runs, so most options name what they need, and their functions fetch the manager, the monitor or
 * the scaler anew at each call instead of keeping a pointer. The pretended temperature is static
 * state of the detector, so it can be set before a module exists.
 */
#include "engine/scene/Layout.h"
#include "engine/scene/Scene.h"
#include "game/core/testers/Option.h"
#include "game/device/thermal/ManualThermalDetector.h"
#include "game/device/thermal/ThermalQualityScaler.h"
#include "game/testers/overlays/ThermalDebugUI.h"
#include "game/testers/panel/TestersPanel.h"

namespace ThermalManagement {
namespace {

void SetThermalModule(bool on) {
    // Without this check, switching on twice would create a second module, and switching off twice
    // would dereference a missing manager.
    if (on == ThermalManager::Available()) return;
    if (!on) return engine::Destroy(ThermalManager::Instance()->object);
    // The module becomes the first child of the testers' panel, so it lives and dies with the
    // panel. Instantiating must come before Initialize, because it provides the instance.
    engine::Instantiate(engine::Layout::Template("testers/Thermal"), TestersPanel::Instance()->object)
        ->SetSiblingIndex(0);
    ThermalManager::Instance()->Initialize();
}

/// Makes the game act as if the machine had this temperature. 0 restores the real one.
void PretendTemperature(float celsius) {
    // Must be read before the next line overwrites the value. It tells a return to the real
    // temperature from a 0 that changes nothing.
    const bool wasPretended = ManualThermalDetector::pretendedCelsius.has_value();
    ManualThermalDetector::pretendedCelsius = celsius > 0 ? std::optional(celsius) : std::nullopt;
    // The value stays stored even without a manager, because it belongs to the detector's class
    // and not to an object.
    if (!ThermalManager::Available()) return;
    ThermalManager& manager = *ThermalManager::Instance();
    // Without a sensor, no new reading would replace the pretended one.
    if (wasPretended && celsius <= 0) manager.UpdateThermalState(ThermalManager::ThermalState::Normal, 0);
    // Polls at once, so the change shows without waiting for the detector's own schedule. It comes
    // after the reset to Normal, which would otherwise overwrite the fresh reading.
    if (auto* detector = manager.GetComponent<ManualThermalDetector>()) detector->Poll();
}

// One switch drives both flags. The option reads back only the first, so code that sets them
// separately can make the switch show half of the truth.
void SetChargingRules(bool on) {
    ThermalManager::Instance()->moreAggressiveWhenCharging = on;
    ThermalManager::Instance()->immediateThrottleWhenCharging = on;
}

// Searches the loaded scenes at each call, because the scaler can come and go. It returns nullptr
// if there is none, so the option that dereferences it depends on HasScaler.
ThermalQualityScaler* Scaler() { return engine::SceneManager::FindFirst<ThermalQualityScaler>(); }
bool HasScaler() { return Scaler() != nullptr; }

// Each name must be one that Anchor::FromText understands, since reading and setting the place
// both go through it.
std::vector<std::string> PlacesOfTheMonitor() {
    return {"top-left", "top", "top-right", "left", "center", "right", "bottom-left", "bottom", "bottom-right"};
}

// Finds the name by turning each one into an anchor and comparing. If the anchor matches none of
// them, the result is empty, and the next step in the option's row selects the first name,
// "top-left".
std::string PlaceOfTheMonitor() {
    for (const std::string& name : PlacesOfTheMonitor()) {
        engine::Anchor place;
        place.FromText(name);
        if (place == ThermalDebugUI::Instance()->anchor) return name;
    }
    return {};
}

// The temperature has two finite limits, so it gets a slider, which moves in steps of 5: 43
// becomes 45. Its 0 stands for no pretended value both when it is read and when it is set.
const testers::Option thermalOptions[] = {
    {"Thermal",
     "ThermalManager",
     &ThermalManager::Available,
     &SetThermalModule,
     {.sort = -2, .needs = &TestersPanel::Available}},
    {"Thermal",
     "ThermalTemperature",
     [] { return ManualThermalDetector::pretendedCelsius.value_or(0); },
     &PretendTemperature,
     {.step = 5, .min = 0, .max = 110, .sort = -1, .label = "ThermalTemperature (°C, 0 is the real one)"}},
    {"Thermal",
     "ThermalState",
     [] { return ThermalManager::Instance()->CurrentState(); },
     {.needs = &ThermalManager::Available}},
    {"Thermal", "ThermalGuessFromPlayTime", &ManualThermalDetector::guessesFromPlayTime},
    {"Thermal",
     "ThermalChargingRules",
     [] { return ThermalManager::Instance()->moreAggressiveWhenCharging; },
     &SetChargingRules,
     {.needs = &ThermalManager::Available}},
    {"Thermal",
     "ShowThermalMonitor",
     [] { return ThermalDebugUI::Instance()->showDebugUI; },
     [](bool on) { ThermalDebugUI::Instance()->showDebugUI = on; },
     {.needs = &ThermalDebugUI::Available}},
    {"Thermal",
     "ThermalMonitorPlace",
     &PlaceOfTheMonitor,
     [](const std::string& place) { ThermalDebugUI::Instance()->anchor.FromText(place); },
     {.needs = &ThermalDebugUI::Available, .choices = &PlacesOfTheMonitor}},
    {"Thermal",
     "ThermalKeepsFullPicture",
     [] { return Scaler()->IsDisabledByUser(); },
     [](bool keeps) { Scaler()->SetUserOverride(keeps); },
     {.needs = &HasScaler}},
};

} // namespace
} // namespace ThermalManagement
