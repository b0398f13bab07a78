#pragma once

#include <cstddef>

namespace engine {

/// Where scene objects and components lie: those of one size side by side, each at the beginning of a cache line.
///
/// Between two frames most of a game drops out of the processor's caches. Whoever then walks all components of a kind
/// reads a few pages from front to back, instead of one page for each. Only the main thread makes objects.
class ObjectMemory {
public:
    static constexpr std::size_t lineBytes = 64;

    static void* Allocate(std::size_t bytes);
    /// It is used again for the next of that size, and never goes back to the system.
    static void Free(void* memory, std::size_t bytes);

    /// Asks for memory that will be read soon. Any address will do.
    static void Prefetch(const void* from, std::size_t bytes = lineBytes) {
        for (std::size_t at = 0; at < bytes; at += lineBytes) __builtin_prefetch(static_cast<const char*>(from) + at);
    }
};

} // namespace engine
