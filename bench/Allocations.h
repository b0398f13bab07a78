#pragma once

#include <benchmark/benchmark.h>

/// Reports how many allocations the measured loop makes per iteration. Put it right before the loop:
///
///     const Allocations allocations(state);
///     for (auto _ : state) ...
class Allocations {
public:
    explicit Allocations(benchmark::State& state);
    ~Allocations();

private:
    benchmark::State& state;
    long before;
};
