#pragma once

namespace engine {

/// Runs the frames of the game in its window until it quits.
class Program {
public:
    /// The frame time is measured and handed on as it is, whatever its length. Only the time that the game spent off
    /// the screen doesn't count.
    static void Run();

    /// At most this many frames a second; 0 leaves it to the display.
    static void SetFrameRate(int framesPerSecond);
};

} // namespace engine
