#include "engine/window/Program.h"

#include "engine/core/Task.h"
#include "engine/scene/Loop.h"
#include "engine/window/Window.h"
#include "engine/window/WindowEvents.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <thread>

namespace engine {
namespace {
using SteadyClock = std::chrono::steady_clock;
using Duration = std::chrono::duration<double>;
using namespace std::chrono_literals;

constexpr int defaultFrameRate = 60;
constexpr double longestFrame = 1.0 / 3;
constexpr auto unthrottledFrame = 1ms, betweenUnthrottledPictures = 100ms;

int frameRate = 0;
double lastFrameWork = 0;
SteadyClock::time_point unthrottledUntil, nextUnthrottledPicture;

SteadyClock::duration ToClock(double seconds) {
    return std::chrono::duration_cast<SteadyClock::duration>(Duration(seconds));
}
bool IsUnthrottled() { return SteadyClock::now() < unthrottledUntil; }
} // namespace

void Program::SetFrameRate(int framesPerSecond) { frameRate = framesPerSecond; }
int Program::FrameRate() { return frameRate; }
double Program::LastFrameWork() { return lastFrameWork; }

int Program::Leave(int exitCode) {
    for (const auto end = SteadyClock::now() + 2s; Task::AnyRunning(); std::this_thread::sleep_for(1ms)) {
        if (SteadyClock::now() < end) continue;
        std::fflush(nullptr);
        std::_Exit(exitCode);
    }
    return exitCode;
}

void Program::RunUnthrottled(double seconds) { unthrottledUntil = SteadyClock::now() + ToClock(seconds); }

bool Program::ShouldDrawFrame() {
    if (!IsUnthrottled()) return true;
    const auto now = SteadyClock::now();
    if (now < nextUnthrottledPicture) return false;
    nextUnthrottledPicture = now + betweenUnthrottledPictures;
    return true;
}

void Program::Run() {
    auto last = SteadyClock::now(), next = last;
    while (!Loop::IsQuitting()) {
        WindowEvents::Collect();
        // The game is paused until its window is visible again.
        if (!Window::IsVisible() && !WindowEvents::AreWaiting()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
            last = SteadyClock::now();
            continue;
        }
        const auto now = SteadyClock::now();
        const double seconds = Duration(now - last).count();
        if (seconds > longestFrame) onStandstill(seconds);
        Loop::Step(std::min(seconds, longestFrame));
        last = now;
        lastFrameWork = Duration(SteadyClock::now() - now).count();
        // A frame that equals the last one isn't shown, so the display doesn't limit the frame rate.
        // The next frame counts from this one's planned time, because each sleep ends a little late.
        next += IsUnthrottled() ? unthrottledFrame : ToClock(1.0 / (frameRate > 0 ? frameRate : defaultFrameRate));
        next = std::max(next, SteadyClock::now());
        std::this_thread::sleep_until(next);
    }
    Loop::Shutdown();
    Window::Close();
}

} // namespace engine
