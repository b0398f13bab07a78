#pragma once

#include <cstddef>

namespace engine {

/// Allocates scene objects and components. Those of one size lie side by side, each at the beginning of a cache line.
///
/// Between two frames, most of a game's data drops out of the processor's caches. Code that goes through all components
/// of a kind then reads a few pages from front to back, instead of one page for each component. Only the main thread
/// may create objects.
class ObjectMemory {
public:
    static constexpr std::size_t lineBytes = 64;

    static void* Allocate(std::size_t bytes);
    /// Keeps the memory for the next object of that size, unless it is larger than 4 KB.
    static void Free(void* memory, std::size_t bytes);

    /// Starts to load memory into the cache before it is read. Any address is allowed.
    static void Prefetch(const void* from, std::size_t bytes = lineBytes) {
        for (std::size_t at = 0; at < bytes; at += lineBytes) __builtin_prefetch(static_cast<const char*>(from) + at);
    }
};

} // namespace engine
