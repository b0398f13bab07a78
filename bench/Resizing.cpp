/*
 * Plays a fixed list of window sizes at no more than about 60 frames a second, and times the work
 * of each frame without the pause that follows it. The size policy is Background while the frames
 * play, including the untimed ones at the start, and is set to Near afterwards. The counters are
 * computed from the sorted times.
 */
#include "bench/Resizing.h"

#include "bench/Screen.h"
#include "engine/drawing/PictureStore.h"
#include "engine/scene/Loop.h"
#include "engine/window/Window.h"

#include <algorithm>
#include <chrono>
#include <thread>

using engine::PictureStore;
using SteadyClock = std::chrono::steady_clock;

constexpr glm::ivec2 defaultSize(540, 960);
constexpr int framesAtRest = 30; // so that the pictures have time to become sharp

/// Returns the window's size in each frame.
static std::vector<glm::ivec2> Sizes() {
    std::vector<glm::ivec2> sizes;
    // Starts at 61 because the window already rests at step 60, which is 540x960. Step 61 gives
    // 549x976, and step 120 gives 1080x1920.
    for (int step = 61; step <= 120; ++step) sizes.push_back(glm::ivec2(9, 16) * step);
    sizes.insert(sizes.end(), framesAtRest, 2 * defaultSize);
    for (int step = 119; step >= 60; --step) sizes.push_back(glm::ivec2(9, 16) * step);
    for (const glm::ivec2 size : {defaultSize, {1200, 2050}, {360, 640}, {1920, 1080}, defaultSize})
        sizes.insert(sizes.end(), framesAtRest, size);
    return sizes;
}

void MeasureResizing(benchmark::State& state, const std::function<void()>& beforeEachFrame) {
    Screen screen;
    const auto play = [&](glm::ivec2 size) {
        beforeEachFrame();
        const auto began = SteadyClock::now();
        if (size != engine::Window::Size()) engine::Window::SetSize(size);
        engine::Loop::Step(1 / 60.0);
        screen.Paint();
        const std::chrono::duration<double, std::milli> took = SteadyClock::now() - began;
        // A frame that took 5 ms sleeps for about 11.7 ms, and one that took longer than 16.667 ms
        // doesn't sleep.
        std::this_thread::sleep_until(began + std::chrono::microseconds(16'667));
        return took.count();
    };
    PictureStore::SetSizePolicy(PictureStore::SizePolicy::Background);
    for (int i = 0; i < framesAtRest; ++i) play(defaultSize);
    std::vector<double> frames;
    for (auto _ : state)
        for (const glm::ivec2 size : Sizes()) frames.push_back(play(size));
    PictureStore::SetSizePolicy(PictureStore::SizePolicy::Near);
    PictureStore::WaitForBackground();

    std::ranges::sort(frames);
    state.counters["median frame ms"] = frames[frames.size() / 2];
    state.counters["slowest frame ms"] = frames.back();
    state.counters["over 33 ms"] =
        static_cast<double>(std::ranges::count_if(frames, [](double ms) { return ms > 33; }));
}
