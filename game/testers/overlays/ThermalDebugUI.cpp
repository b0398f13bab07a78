/*
 * Draws a small monitor of the thermal manager: a title, the state, a bar for the temperature
 * level and a list of facts. OnUpdate handles the toggle, decides whether the box is active, and
 * calls Refresh at most twice a second while it is. Refresh places the box again and reads
 * everything anew from the manager, the sensors and the frame rate controller. It dereferences the
 * manager, so it may run only after OnUpdate has found one.
 */
#include "game/testers/overlays/ThermalDebugUI.h"

#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/TextInput.h"
#include "engine/window/Program.h"
#include "game/device/FrameRateController.h"
#include "game/device/thermal/ManualThermalDetector.h"
#include "game/device/thermal/ThermalManager.h"
#include "services/device/Sensors.h"

namespace ThermalManagement {

static const engine::Registered<ThermalDebugUI> registeredThermalDebugUI;

void ThermalDebugUI::Describe(engine::Fields& f) {
    // `showDebugUI` and `nextRefresh` aren't described here. They are state of the running
    // monitor, not part of its set-up.
    Component::Describe(f);
    f("anchor", anchor)("offset", offset)("fontSize", fontSize);
    f("box", box)("titleText", titleText)("stateText", stateText)("factsText", factsText)("fill", fill)("toggleKey",
                                                                                                        toggleKey);
    f("normalColor", normalColor)("warningColor", warningColor)("criticalColor", criticalColor);
    f("emergencyColor", emergencyColor);
}

bool ThermalDebugUI::WasToggled() const {
    // While a text input is active, the key belongs to the text being typed and doesn't toggle
    // anything. This branch returns either way, so the fingers aren't examined in a frame with the
    // key press.
    if (engine::Input::WasPressed(toggleKey))
        return std::ranges::none_of(engine::SceneManager::FindAll<engine::TextInput>(),
                                    &engine::TextInput::IsActivated);
    // The first pointer isn't counted as a finger, and it must exist for subspan(1). Four pointers
    // therefore make three fingers, while two or four fingers don't count as the gesture.
    const auto fingers = engine::Input::Pointers().subspan(1);
    return fingers.size() == 3 &&
           std::ranges::all_of(fingers, [](const auto& each) { return each.buttons[0].pressed; });
}

void ThermalDebugUI::OnUpdate() {
    if (WasToggled()) showDebugUI = !showDebugUI;
    // Tied to the manager as well, so the box disappears when the thermal module is destroyed, and
    // Refresh never runs without a manager. `showDebugUI` keeps its value, so the box returns with
    // the module.
    box->SetActive(showDebugUI && ThermalManager::Available());
    // `nextRefresh` isn't moved on while the box is hidden, so after half a second or more out of
    // sight it is filled in the frame in which it appears.
    if (box->IsActive() && engine::Time::Real() >= nextRefresh) Refresh();
}

// Blends between neighbouring colours: normal to warning from 0.6 to 0.8, warning to critical up
// to 0.9, and critical to emergency up to 1. A level of 0.7 is halfway to the warning colour, and
// 0.85 halfway from warning to critical. The clamp gives the plain normal colour below 0.6 and the
// plain emergency colour above 1.
engine::Color ThermalDebugUI::TemperatureColor(float level) const {
    const auto blend = [level](const engine::Color& from, const engine::Color& to, float begins, float length) {
        return engine::Lerp(from, to, std::clamp((level - begins) / length, 0.0f, 1.0f));
    };
    if (level < 0.8f) return blend(normalColor, warningColor, 0.6f, 0.2f);
    return level < 0.9f ? blend(warningColor, criticalColor, 0.8f, 0.1f)
                        : blend(criticalColor, emergencyColor, 0.9f, 0.1f);
}

// Pivot and anchors share one point, so the box touches its edges from within. For the top left, a
// share of (0, 1) turns the offset (10, 10) into (10, -10), which is right and down. It runs with
// each refresh, so a new anchor takes effect without further calls.
void ThermalDebugUI::PlaceBox() {
    engine::RectTransform& place = engine::RectTransform::Of(*box);
    place.SetPivot(anchor.share);
    place.SetAnchors(anchor.share, anchor.share);
    // Moves the box away from the edges that it is anchored to. A centred box stays in the middle.
    place.SetAnchoredPosition(offset * (1.0f - 2.0f * anchor.share));
}

void ThermalDebugUI::Refresh() {
    nextRefresh = engine::Time::Real() + 0.5;
    PlaceBox();
    titleText->SetText(fmt::format("<size={}>Thermal Monitor", fontSize + 4));
    const ThermalManager& manager = *ThermalManager::Instance();
    const float level = manager.CurrentTemperatureLevel();
    stateText->SetText(fmt::format("<size={}>State: {}", fontSize, engine::NameOf(manager.CurrentState())));
    // The state is used as an index, so the colours must stand in the order of the enumerators.
    // `at` throws if a state has no colour here.
    stateText->color = std::array{normalColor, warningColor, criticalColor, emergencyColor}.at(
        static_cast<std::size_t>(manager.CurrentState()));
    // The right anchor follows the level, so at 0.7 the bar covers the left 70% of its parent.
    fill->Rect().SetAnchors({0, 0}, {level, 1});
    fill->color = TemperatureColor(level);

    // The pretended temperature is handed to the sensor reading. The result may be empty, and then
    // N/A is shown beside the percentage, which comes from the manager.
    const auto heat = services::Sensors::ReadHeat(ManualThermalDetector::pretendedCelsius);
    factsText->SetText(
        fmt::format("<size={}>Temperature: {:.0f}% ({})\nGranular Data: {}\nCharging: {}\nAdaptive Perf: "
                    "{}\nTarget FPS: {}\nCurrent FPS: {:.0f}",
                    fontSize, level * 100, heat ? fmt::format("{:.0f} °C", heat->celsius) : "N/A",
                    manager.HasGranularThermalData() ? "Yes" : "No (using heuristics)",
                    manager.IsCharging() ? "Yes" : "No", manager.IsAdaptivePerformanceActive() ? "Active" : "Fallback",
                    engine::Program::FrameRate(), FrameRateController::CurrentFrameRate()));
}

} // namespace ThermalManagement
