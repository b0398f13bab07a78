/*
 * Sorts a bitmap's blocks of 8 x 8 pixels into transparent, opaque and mixed, and answers
 * questions about areas from that alone. `Note` reads the written blocks again from the bitmap,
 * and `AreAll` looks up the results, so an answer is only as fresh as the last `Note`.
 */
#include "engine/drawing/Coverage.h"

#include <array>
#include <bit>
#include <cstring>

namespace engine {

constexpr int blockSize = 8; // pixels

static int BlocksFor(int pixels) { return (pixels + blockSize - 1) / blockSize; }

// `Clear` is 0, so all new blocks start as transparent.
Coverage::Coverage(glm::ivec2 size) : columns(BlocksFor(size.x)), blocks(std::size_t(columns) * BlocksFor(size.y)) {}

void Coverage::Note(const Bitmap& bitmap, glm::ivec2 from, glm::ivec2 to) {
    for (int row = from.y / blockSize; row < BlocksFor(to.y); ++row)
        for (int column = from.x / blockSize; column < BlocksFor(to.x); ++column) {
            Kind& kind = blocks[row * columns + column];
            kind = Kind::Mixed;
            // `At` doesn't check its range, so a block that sticks out of the bitmap isn't read
            // and stays mixed.
            if ((column + 1) * blockSize > bitmap.Size().x || (row + 1) * blockSize > bitmap.Size().y) continue;
            std::uint64_t inAll = ~std::uint64_t(0), inAny = 0; // two pixels are compared at a time
            for (int y = row * blockSize; y < (row + 1) * blockSize; ++y) {
                std::array<std::uint64_t, blockSize / 2> pairs;
                std::memcpy(pairs.data(), &bitmap.At(column * blockSize, y), sizeof(pairs));
                for (const std::uint64_t pair : pairs) inAll &= pair, inAny |= pair;
            }
            constexpr auto alphas = std::bit_cast<std::uint64_t>(std::array{Pixel{.a = 255}, Pixel{.a = 255}});
            // An alpha of 254 anywhere clears a bit in `inAll`, so the block stays mixed.
            if ((inAll & alphas) == alphas) kind = Kind::Solid;
            if ((inAny & alphas) == 0) kind = Kind::Clear;
        }
}

bool Coverage::AreAll(Kind kind, glm::ivec2 first, glm::ivec2 last) const {
    const glm::uvec2 from = glm::uvec2(first) / unsigned(blockSize), to = glm::uvec2(last) / unsigned(blockSize);
    for (unsigned row = from.y; row <= to.y; ++row)
        for (unsigned column = from.x; column <= to.x; ++column)
            if (blocks[row * columns + column] != kind) return false;
    return true;
}

} // namespace engine
