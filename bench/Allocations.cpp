/*
 * Replaces the program's global operator new with a counting one, so that an Allocations object
 * can report how far the count rose between its construction and its destruction.
 */
#include "bench/Allocations.h"

#include <atomic>
#include <cstdlib>
#include <new>

static std::atomic<long> count = 0;

void* operator new(std::size_t size) {
    // Relaxed order is enough, because the count guards no other data.
    count.fetch_add(1, std::memory_order_relaxed);
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

Allocations::Allocations(benchmark::State& state) : state(state), before(count) {}
Allocations::~Allocations() {
    state.counters["allocs"] =
        benchmark::Counter(static_cast<double>(count - before), benchmark::Counter::kAvgIterations);
}
