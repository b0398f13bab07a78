#include "engine/drawing/cells/MemoryTarget.h"

#include "engine/core/InParallel.h"
#include "engine/drawing/Texture.h"
#include "engine/drawing/cells/FrameCells.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <utility>

#ifdef __x86_64__
#include <immintrin.h>
#endif

#define INLINE [[gnu::always_inline]] inline

namespace engine {
namespace {

static_assert(std::endian::native == std::endian::little);

constexpr std::size_t cellsPerShare = 32;  // the number that a thread takes at a time
constexpr std::size_t sharesPerThread = 4; // with fewer, waking a thread isn't worth it
constexpr std::size_t maxPainters = 4;

/// Returns a texel and the next one as a single number.
INLINE std::uint64_t PairAt(const Pixel* pixel) {
    std::uint64_t pair;
    std::memcpy(&pair, pixel, sizeof(pair));
    return pair;
}

namespace byFours {
constexpr int width = 4;
/// Two colour channels of each pixel, with room for their differences.
using Lanes = std::int16_t __attribute__((vector_size(16)));
/// Returns a share of `whole`, rounded. `share` is in units of 1/32768.
INLINE Lanes Part(Lanes whole, Lanes share) {
#ifdef __x86_64__
    return (Lanes(_mm_mulhi_epi16(__m128i(whole * 4), __m128i(share))) + 1) >> 1;
#else
    using Products = std::int32_t __attribute__((vector_size(32)));
    const Products products = __builtin_convertvector(whole, Products) * __builtin_convertvector(share, Products);
    return __builtin_convertvector((products + (1 << 14)) >> 15, Lanes);
#endif
}
#include "engine/drawing/cells/CellPainter.inc"
} // namespace byFours

#ifdef __x86_64__
#pragma clang attribute push(__attribute__((target("avx2"))), apply_to = function)
namespace byEights {
constexpr int width = 8;
using Lanes = std::int16_t __attribute__((vector_size(32)));
INLINE Lanes Part(Lanes whole, Lanes share) { return Lanes(_mm256_mulhrs_epi16(__m256i(whole), __m256i(share))); }
#include "engine/drawing/cells/CellPainter.inc"
} // namespace byEights
#pragma clang attribute pop

bool CanDrawEightAtOnce() {
    __builtin_cpu_init();
    return __builtin_cpu_supports("avx2");
}
#else
namespace byEights = byFours;
bool CanDrawEightAtOnce() { return false; }
#endif

} // namespace

bool MemoryTarget::drawsEightAtOnce = CanDrawEightAtOnce();

void MemoryTarget::Draw(const FrameCells& cells) const {
    const std::size_t shares = (cells.Changed().size() + cellsPerShare - 1) / cellsPerShare;
    InParallel(shares, std::min(maxPainters, shares / sharesPerThread), [this, &cells](std::size_t share) {
        const std::span<const int> rest = cells.Changed().subspan(share * cellsPerShare);
        for (const int cell : rest.first(std::min(cellsPerShare, rest.size())))
            (drawsEightAtOnce ? byEights::DrawCell : byFours::DrawCell)(cells, cell, *this);
    });
}

} // namespace engine
