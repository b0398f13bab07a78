/*
 * Keeps a small battery text up to date and offers it as an overlay with its own switch. OnUpdate
 * passes each frame to the battery history and rebuilds `text` only when the history reports a
 * change, so drawing the overlay just returns a finished string.
 */
#include "game/core/singletons/SceneSingleton.h"
#include "game/core/testers/Option.h"
#include "game/core/testers/Overlay.h"
#include "game/testers/overlays/BatteryHistory.h"

/// Shows only the battery. The performance overlay would use more power, and distort the figures.
class ProfilerBatBlock : public SceneSingleton<ProfilerBatBlock> {
public:
    // Static, so the option can take its address and the flag can be read without an instance. It
    // also outlives the component.
    inline static bool isShown = false;
    std::string text = "Battery Level: N/A";

    // Doesn't look at `isShown`, so the history goes on while the block is hidden. Until the first
    // successful update, `text` keeps its N/A.
    void OnUpdate() override {
        if (!history.Update()) return;
        text = fmt::format("Battery Level: {:.0f}%", history.Level() * 100);
        for (const int minutes : BatteryHistory::spansInMinutes)
            text += fmt::format("\nBattery Usage({}m): {}%", minutes, history.PercentUsed(minutes));
    }

private:
    BatteryHistory history;
};

namespace {

const engine::Registered<ProfilerBatBlock> registeredProfilerBatBlock;
const testers::Option showBatteryOption{
    "Performance Stat", "ShowBatteryBlock", &ProfilerBatBlock::isShown, {.needs = &ProfilerBatBlock::Available}};
const testers::Overlay batteryOverlay{"Battery", [] { return ProfilerBatBlock::isShown; },
                                      [] { return ProfilerBatBlock::Instance()->text; }};

} // namespace
