#include "engine/scene/ObjectMemory.h"

#include <new>
#include <sys/mman.h>
#include <utility>

namespace engine {
namespace {

#if __has_feature(address_sanitizer)
constexpr std::size_t largestOnShelves = 0; // the sanitizer has to see each allocation
#else
constexpr std::size_t largestOnShelves = 4096;
#endif
constexpr std::size_t boardBytes = 32 << 10, blockBytes = 2 << 20; // a block is one huge page

/// Memory that hasn't been handed out yet.
struct Rest {
    char* begin = nullptr;
    std::size_t bytes = 0;

    char* Cut(std::size_t wanted) {
        bytes -= wanted;
        return std::exchange(begin, begin + wanted);
    }
};

/// The memory for objects that need the same number of cache lines.
struct Shelf {
    struct Gap {
        Gap* next;
    };
    Gap* gaps = nullptr;
    Rest board;
};

/// Returns the number of cache lines for an object, always an odd one: objects whose addresses are a power of two apart
/// would all compete for the same few places in a cache.
constexpr std::size_t LinesOf(std::size_t bytes) {
    return (bytes + ObjectMemory::lineBytes - 1) / ObjectMemory::lineBytes | 1;
}

constinit Shelf shelves[LinesOf(largestOnShelves) + 1];
constinit Rest block;

Rest NewBoard(std::size_t bytes) {
    if (block.bytes < bytes) {
        block = {static_cast<char*>(::operator new (blockBytes, std::align_val_t{blockBytes})), blockBytes};
        madvise(block.begin, blockBytes, MADV_HUGEPAGE); // only a hint: small pages work, too
    }
    return {block.Cut(bytes), bytes};
}

} // namespace

void* ObjectMemory::Allocate(std::size_t bytes) {
    if (bytes > largestOnShelves) return ::operator new(bytes);
    Shelf& shelf = shelves[LinesOf(bytes)];
    if (shelf.gaps != nullptr) return std::exchange(shelf.gaps, shelf.gaps->next);
    const std::size_t rounded = LinesOf(bytes) * lineBytes;
    if (shelf.board.bytes == 0) shelf.board = NewBoard(boardBytes / rounded * rounded);
    return shelf.board.Cut(rounded);
}

void ObjectMemory::Free(void* memory, std::size_t bytes) {
    if (bytes > largestOnShelves) return ::operator delete(memory);
    Shelf& shelf = shelves[LinesOf(bytes)];
    shelf.gaps = new (memory) Shelf::Gap{shelf.gaps};
}

} // namespace engine
