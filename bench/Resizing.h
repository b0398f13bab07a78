#pragma once

#include <benchmark/benchmark.h>
#include <functional>

/// Enlarges the window step by step from 540x960 to 1080x1920 and back, then switches between small, large and wide.
/// This takes place in real time, since pictures are redrawn in the background. The slowest frame is what counts.
void MeasureResizing(
    benchmark::State& state, const std::function<void()>& beforeEachFrame = [] {});
