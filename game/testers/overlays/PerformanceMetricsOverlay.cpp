/*
 * Builds the text of the performance overlay and gives testers a switch for it. Text joins five
 * sections. Four come from free functions that read the engine and the device at the moment of the
 * call, while the battery section is a member because it also needs `batteryHistory`. OnUpdate
 * feeds that history whether or not the overlay is shown, so the usage figures can cover time
 * before it was switched on. The option and the overlay reach the component through Instance, so
 * both are tied to Available.
 */
#include "game/testers/overlays/PerformanceMetricsOverlay.h"

#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/window/Program.h"
#include "engine/window/Window.h"
#include "engine/world/Drawable.h"
#include "game/core/testers/Option.h"
#include "game/core/testers/Overlay.h"
#include "game/device/FrameRateController.h"
#include "game/device/QualitySettings.h"
#include "services/device/Device.h"
#include "services/device/Sensors.h"

namespace {

namespace Sensors = services::Sensors;
using Metrics = PerformanceMetricsOverlay;

const engine::Registered<Metrics> registeredPerformanceMetricsOverlay;
const testers::Option showMetricsOption{"Performance Stat",
                                        "ShowPerformanceOverlay",
                                        [] { return Metrics::Instance()->ShowOverlay; },
                                        [](bool on) { Metrics::Instance()->ShowOverlay = on; },
                                        {.needs = &Metrics::Available}};
// Available is tested before Instance is dereferenced, so the overlay counts as hidden while no
// component exists.
const testers::Overlay metricsOverlay{"Performance",
                                      [] { return Metrics::Available() && Metrics::Instance()->ShowOverlay; },
                                      [] { return Metrics::Instance()->Text(); }};

/// The renderer doesn't report how long the graphics card took.
std::string PerformanceSection() {
    // The frame work is in seconds, so 0.0042 is shown as 4.20 ms.
    return fmt::format("FPS: {:.1f}\nCPU Frame Time: {:.2f} ms\nGPU Frame Time: N/A\n",
                       FrameRateController::CurrentFrameRate(), engine::Program::LastFrameWork() * 1000);
}

std::string MemorySection() {
    // A missing reading becomes N/A instead of 0. The shift by 20 bits divides by 1,048,576 and
    // drops the remainder, so 1,572,864 bytes are shown as 1 MB.
    const auto line = [](const char* label, std::optional<std::int64_t> bytes) {
        return bytes ? fmt::format("{}: {} MB\n", label, *bytes >> 20) : fmt::format("{}: N/A\n", label);
    };
    const Sensors::Memory memory = Sensors::ReadMemory();
    return line("Heap", memory.heap) + line("Heap Used", memory.heapUsed) + line("Resident", memory.resident) +
           line("Most Resident", memory.peakResident) + line("GC Memory", std::nullopt);
}

// Counts the given objects and then, by recursion, their descendants. Two roots, one of which has
// three childless children, give 2 + 3 = 5. An empty span gives 0 and ends the recursion.
std::size_t CountObjects(std::span<engine::SceneObject* const> objects) {
    std::size_t count = objects.size();
    for (const engine::SceneObject* object : objects) count += CountObjects(object->Children());
    return count;
}

/// Counts one mesh for each drawable in the world and each graphic of the UI. None of them has bones.
std::string ObjectSection() {
    using engine::SceneManager;
    std::size_t objects = 0;
    for (const auto& scene : SceneManager::Loaded()) objects += CountObjects(scene->Roots());
    const std::size_t renderers = SceneManager::FindAll<engine::Drawable>().size();
    // The same sum fills both the static and the total line, because the skinned count is fixed at
    // 0.
    const std::size_t meshes = renderers + SceneManager::FindAll<engine::Graphic>().size();
    return fmt::format("Objects: {}\nRenderers: {}\nMeshes (static): {}\nMeshes (skinned): 0\nMeshes (total): {}\n"
                       "UI Canvases: {}\n",
                       objects, renderers, meshes, meshes, SceneManager::FindAll<engine::Canvas>().size());
}

std::string SystemSection() {
    const auto threads = Sensors::CountThreads();
    return fmt::format(
        "Threads: {}\nQuality: {}\nPlatform: Linux\nDevice: {}\nOS: {}\nShader Level: N/A\nGraphics API: {}\n",
        threads ? std::to_string(*threads) : "N/A", QualitySettings::QualityName(), services::Device::Model(),
        services::Device::OperatingSystem(), engine::Window::RendererName());
}

} // namespace

std::string PerformanceMetricsOverlay::BatterySections() const {
    const Sensors::Battery battery = Sensors::ReadBattery();
    // A negative level means that there is no reading. Otherwise it is a share of 1, so 0.57 is
    // shown as 57%.
    std::string text =
        fmt::format("Battery: {} ({})\n", battery.level < 0 ? "N/A" : fmt::format("{:.0f}%", battery.level * 100),
                    engine::NameOf(battery.state));
    // Without a known battery state the usage lines are left out altogether.
    if (battery.state != Sensors::BatteryState::Unknown)
        for (const int minutes : BatteryHistory::spansInMinutes)
            text += fmt::format("Battery Usage ({}m): {}%\n", minutes, batteryHistory.PercentUsed(minutes));
    return text + (battery.celsius ? fmt::format("Temperature: {:.1f} °C", *battery.celsius) : "Temperature: N/A");
}

std::string PerformanceMetricsOverlay::Text() const {
    // The first four sections end with a line break, but the battery section doesn't, so a section
    // added after it would need its own.
    return PerformanceSection() + MemorySection() + ObjectSection() + SystemSection() + BatterySections();
}
