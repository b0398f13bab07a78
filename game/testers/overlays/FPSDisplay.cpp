#include "game/core/singletons/SceneSingleton.h"
#include "game/core/testers/Option.h"
#include "game/core/testers/Overlay.h"

/// Shows the smoothed frame time in one line.
class FPSDisplay : public SceneSingleton<FPSDisplay> {
public:
    inline static bool isShown = false;

    std::string Text() const {
        return fmt::format("{:.1f} ms ({:.0f} fps)", deltaTime * 1000, deltaTime > 0 ? 1 / deltaTime : 0);
    }
    void OnUpdate() override { deltaTime += (engine::Time::UnscaledDelta() - deltaTime) * 0.1f; }

private:
    float deltaTime = 0;
};

namespace {

const engine::Registered<FPSDisplay> registeredFPSDisplay;
const testers::Option showFrameCounterOption{
    "Performance Stat", "ShowFrameCounter", &FPSDisplay::isShown, {.needs = &FPSDisplay::Available}};
const testers::Overlay frameCounterOverlay{"FrameCounter", [] { return FPSDisplay::isShown; },
                                           [] { return FPSDisplay::Instance()->Text(); }};

} // namespace
