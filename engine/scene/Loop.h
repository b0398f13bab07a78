#pragma once

#include <functional>

namespace engine {

/// The frame loop. Parts of the engine and of the game add their work to its phases.
class Loop {
public:
    /// The phases of a frame, in order. `FixedStep` runs once for each fixed step that is due, before `OnFixedUpdate`.
    enum class Phase { Messages, Input, FixedStep, Updates, Tweens, Layout, Draw, Save };

    /// Runs `work` in this phase of every frame from now on, after all work that was added before it.
    static void Add(Phase phase, std::function<void()> work);

    /// Runs one frame, `realSeconds` after the last one.
    static void Step(double realSeconds);

    static void Quit() { quitting = true; }
    static bool IsQuitting() { return quitting; }
    /// Calls `OnAppQuit` on all active components, saves, and destroys all objects.
    static void Shutdown();
    /// Lets another game begin in the same process after a shutdown.
    static void RestartForTest() { quitting = false; }

private:
    static void Run(Phase phase);
    inline static bool quitting = false;
};

} // namespace engine
