#pragma once

#include "engine/core/Event.h"

namespace engine {

/// Runs the game's frames in its window until the game quits.
class Program {
public:
    /// Each frame advances the game by the real time since the last one, up to a third of a second. So the game doesn't
    /// jump ahead after its window was minimised or the machine stood still.
    static void Run();
    /// Raised when more than a third of a second has passed between two frames, not counting time while the window is
    /// minimised. The argument is that time in seconds.
    inline static Event<double> onStandstill;
    /// Returns the exit code for `main`. Tasks may still be running, and would use what is destroyed at the exit. They
    /// get two seconds to finish, and then the process ends immediately.
    static int Leave(int exitCode);

    /// Sets the maximum number of frames per second. 0 stands for the usual 60.
    static void SetFrameRate(int framesPerSecond);
    static int FrameRate();
    /// Returns how many seconds the last frame took, without the wait for the next one.
    static double LastFrameWork();

    /// For this many seconds, frames follow each other almost without a pause, and only a few of them are drawn. Used
    /// during start-up. Pass 0 to end this.
    static void RunUnthrottled(double seconds);

private:
    friend class Window;
    /// Returns whether to draw the current frame.
    static bool ShouldDrawFrame();
};

} // namespace engine
