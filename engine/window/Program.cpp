#include "engine/window/Program.h"

#include "engine/scene/Loop.h"
#include "engine/window/Window.h"
#include "engine/window/WindowEvents.h"

#include <chrono>
#include <thread>

namespace engine {
namespace {
using SteadyClock = std::chrono::steady_clock;
using Duration = std::chrono::duration<double>;
int frameRate = 0;
} // namespace

void Program::SetFrameRate(int framesPerSecond) { frameRate = framesPerSecond; }

void Program::Run() {
    auto last = SteadyClock::now();
    while (!Loop::IsQuitting()) {
        WindowEvents::Collect();
        if (!Window::IsVisible() && !WindowEvents::AreWaiting()) { // the game stands still until it is seen again
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
            last = SteadyClock::now();
            continue;
        }
        const auto now = SteadyClock::now();
        Loop::Step(Duration(now - last).count());
        last = now;
        if (frameRate <= 0) continue;
        const Duration shortest(1.0 / frameRate);
        std::this_thread::sleep_until(now + std::chrono::duration_cast<SteadyClock::duration>(shortest));
    }
    Loop::Shutdown();
    Window::Close();
}

} // namespace engine
