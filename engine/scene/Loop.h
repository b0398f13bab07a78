#pragma once

#include <functional>

namespace engine {

/// The frame. Parts of the engine and of the game hang their work on its phases.
class Loop {
public:
    /// In the order of a frame. `FixedStep` runs once for each fixed step that is due, before the components.
    enum class Phase { Messages, Input, FixedStep, Updates, Tweens, Layout, Draw, Save };

    /// Runs in every frame from now on, in the order of adding.
    static void Add(Phase phase, std::function<void()> work);

    /// One frame that follows the last one by this many real seconds.
    static void Step(double realSeconds);

    static void Quit() { quitting = true; }
    static bool IsQuitting() { return quitting; }
    /// The last callbacks, the last saves, and the end of all objects.
    static void Shutdown();
    /// After a shutdown, another game begins in the same process.
    static void RestartForTest() { quitting = false; }

private:
    static void Run(Phase phase);
    inline static bool quitting = false;
};

} // namespace engine
