#pragma once

#include "engine/core/Event.h"

namespace engine {

/// Runs the frames of the game in its window until it quits.
class Program {
public:
    /// The frame time is measured and handed on as it is, up to a third of a second: neither time off the screen nor a
    /// standstill of the machine is played in one leap.
    static void Run();
    /// After a longer frame, with its real seconds.
    inline static Event<double> onStandstill;
    /// What `main` returns with. Tasks may still run, and the end takes apart what they use: they get two seconds, and
    /// then the process ends on the spot.
    static int Leave(int exitCode);

    /// At most this many frames a second; 0 is the usual 60.
    static void SetFrameRate(int framesPerSecond);
    static int FrameRate();
    /// Seconds that the last frame took, without the wait for the next one.
    static double LastFrameWork();

    /// For the start, which takes a stage a frame: for this long frames follow each other at once, and few of them are
    /// drawn. 0 ends it.
    static void RunUnthrottled(double seconds);

private:
    friend class Window;
    /// Whether the frame that runs is to be drawn.
    static bool ShouldDrawFrame();
};

} // namespace engine
