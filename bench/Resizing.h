#pragma once

#include <benchmark/benchmark.h>
#include <functional>

/// Pulls the window from 540x960 to 1080x1920 and back, then lets it jump between small, large and wide. It is played
/// in real time, as pictures are drawn anew beside the frames. The slowest frame is what counts.
void MeasureResizing(
    benchmark::State& state, const std::function<void()>& beforeEachFrame = [] {});
