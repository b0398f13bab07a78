/*
 * Blends, fills and samples rows of pixels in vectors of four. Colours are split into two vectors
 * of 16-bit lanes, red with blue and green with alpha, so that a product of two bytes fits, and
 * are joined again after rounding. What is laid onto a row goes through `LayEach`, which stops
 * exactly at `count`, while the sampling functions write whole groups of four and need spare room.
 * `Stretch` stays within one row and leaves groups near the sheet's edge to `Sample`, which clamps
 * each place.
 */
#include "engine/drawing/PixelRows.h"

#include <algorithm>
#include <bit>
#include <cstring>

namespace engine::rows {
namespace {

// The masks and shifts below need red in the lowest byte of a loaded pixel and alpha in the
// highest.
static_assert(std::endian::native == std::endian::little);

using Four = std::uint32_t __attribute__((vector_size(16)));  // pixels
using Lanes = std::uint16_t __attribute__((vector_size(16))); // two colours of each, with room for a product
using Halves = std::uint64_t __attribute__((vector_size(16)));

constexpr std::uint32_t opaque = 0xff000000;

std::uint32_t Bits(Pixel pixel) { return std::bit_cast<std::uint32_t>(pixel); }
Four Same(Pixel pixel) { return Four{} + Bits(pixel); }
Four Load(const Pixel* pixels) {
    Four four;
    std::memcpy(&four, pixels, sizeof(four));
    return four;
}
inline Four LoadFew(const Pixel* pixels, int count) {
    return Four{Bits(pixels[0]), count > 1 ? Bits(pixels[1]) : 0, count > 2 ? Bits(pixels[2]) : 0, 0};
}
void Store(Pixel* to, Four four) { std::memcpy(static_cast<void*>(to), &four, sizeof(four)); }

Lanes RedBlue(Four pixels) { return Lanes(pixels) & 0xff; }
Lanes GreenAlpha(Four pixels) { return Lanes(pixels) >> 8; }
Four Join(Lanes redBlue, Lanes greenAlpha) { return Four(redBlue | greenAlpha << 8); }
Lanes InBothLanes(Four numbers) { return Lanes(numbers | numbers << 16); }
// Divides by 255 with rounding. The largest product, 255 * 255 = 65025, grows to 65407 on the way,
// which still fits in a lane, and gives 255.
inline Lanes By255(Lanes product) {
    product += 128;
    return (product + (product >> 8)) >> 8;
}

inline Four Tinted(Four pixels, Four tint) {
    return Join(By255(RedBlue(pixels) * RedBlue(tint)), By255(GreenAlpha(pixels) * GreenAlpha(tint)));
}

inline Four Over(Four below, Four pixels) {
    // Both shares add up to 255, so the sum of the two products can't overflow a lane. A colour of
    // 200 with alpha 128 over 100 gives (200 * 128 + 100 * 127) / 255, rounded to 150.
    const Lanes shown = InBothLanes(pixels >> 24), kept = 255 - shown;
    return Join(By255(RedBlue(pixels) * shown + RedBlue(below) * kept),
                By255(GreenAlpha(pixels) * shown + GreenAlpha(below) * kept)) |
           opaque;
}

inline Four Added(Four below, Four pixels) {
    const Lanes shown = InBothLanes(pixels >> 24);
    // A sum above 255 has bit 8 set, which the negation turns into a lane of ones, so 300 becomes
    // 255.
    const auto capped = [](Lanes sum) { return (sum | -(sum >> 8)) & 0xff; };
    return Join(capped(By255(RedBlue(pixels) * shown) + RedBlue(below)),
                capped(By255(GreenAlpha(pixels) * shown) + GreenAlpha(below))) |
           opaque;
}

/// By shares of 256.
inline Four Mixed(Four a, Four b, Lanes share) {
    // With shares from 0 to 256, the sums below reach at most 255 * 256 + 128 = 65408, which fits
    // in a lane.
    const Lanes rest = 256 - share;
    return Join((RedBlue(a) * rest + RedBlue(b) * share + 128) >> 8,
                (GreenAlpha(a) * rest + GreenAlpha(b) * share + 128) >> 8);
}

template <class Mix> void LayEach(Pixel* onto, const Pixel* pixels, int count, Mix mix) {
    if (count < 4) {
        const Four few = mix(LoadFew(onto, count), LoadFew(pixels, count));
        for (int i = 0; i < count; ++i) onto[i] = std::bit_cast<Pixel>(few[i]);
        return;
    }
    // The last four may overlap those before, so they are mixed while nothing is laid yet.
    const int lastAt = count - 4;
    // With 6 pixels, this mixes 2 to 5, and the loop then lays 0 to 3. Mixed after the loop,
    // pixels 2 and 3 would be blended twice.
    const Four last = mix(Load(onto + lastAt), Load(pixels + lastAt));
    for (int i = 0; i < lastAt; i += 4) Store(onto + i, mix(Load(onto + i), Load(pixels + i)));
    Store(onto + lastAt, last);
}

/// A texel and its next neighbour, as one number.
std::uint64_t PairAt(const Pixel* pixel) {
    std::uint64_t pair;
    std::memcpy(&pair, pixel, sizeof(pair));
    return pair;
}
// The shuffles collect the four left texels in one vector and their right neighbours in the other.
// An offset of one row's width reads the same columns in the row below.
inline Four MixPairs(const Pixel* const (&at)[4], std::ptrdiff_t offset, Lanes share) {
    const Four low = Four(Halves{PairAt(at[0] + offset), PairAt(at[1] + offset)});
    const Four high = Four(Halves{PairAt(at[2] + offset), PairAt(at[3] + offset)});
    return Mixed(__builtin_shufflevector(low, high, 0, 2, 4, 6), __builtin_shufflevector(low, high, 1, 3, 5, 7), share);
}

/// Four places along one axis of a texture, kept where there is a next texel.
class Places {
public:
    // The last place is just short of the last texel, so that a next texel exists and can still
    // get its full share. With a length of 4 it is 196607: texel 2, with a share of 256 for texel
    // 3. The length must be at least 2.
    Places(int start, int step, int length) : last((length - 1) * texel - 1), step(step * 4) {
        next = Numbers{0, step, 2 * step, 3 * step} + start;
    }
    Four Take() {
        Numbers places = next < 0 ? 0 : next;
        places = places > last ? last : places;
        next = Numbers(Four(next) + static_cast<std::uint32_t>(step)); // past the last place it may wrap around
        return Four(places);
    }
    static Lanes ShareOf(Four places) { return InBothLanes(((places & 0xffff) + 128) >> 8); }

private:
    using Numbers = std::int32_t __attribute__((vector_size(16)));
    Numbers next;
    int last, step;
};

} // namespace

void Lay(Pixel* onto, const Pixel* pixels, int count, Pixel tint, Blend blend) {
    const Four tints = Same(tint);
    if (blend == Blend::Add)
        return LayEach(onto, pixels, count, [tints](Four below, Four own) { return Added(below, Tinted(own, tints)); });
    if (Bits(tint) != 0xffffffff)
        return LayEach(onto, pixels, count, [tints](Four below, Four own) { return Over(below, Tinted(own, tints)); });
    LayEach(onto, pixels, count, [](Four below, Four own) { // most of a picture is solid, or not there at all
        constexpr std::uint64_t both = std::uint64_t(opaque) << 32 | opaque;
        const Halves halves = Halves(own);
        // Tests four alphas at once. If all are 255, nothing below stays visible, and if all are
        // 0, nothing changes.
        if ((halves[0] & halves[1] & both) == both) return own;
        return ((halves[0] | halves[1]) & both) == 0 ? below : Over(below, own);
    });
}

void Fill(Pixel* onto, int count, Pixel color, Blend blend) {
    const Four colors = Same(color);
    if (blend == Blend::Add) LayEach(onto, onto, count, [colors](Four below, Four) { return Added(below, colors); });
    else if (color.a == 255) LayEach(onto, onto, count, [colors](Four, Four) { return colors; });
    else LayEach(onto, onto, count, [colors](Four below, Four) { return Over(below, colors); });
}

void SwapRedAndBlue(Pixel* to, const Pixel* pixels, int count) {
    LayEach(to, pixels, count, [](Four, Four own) {
        const Four redBlue = Four(RedBlue(own));
        // The exclusive or leaves green and alpha. Each shift moves one colour to its new byte and
        // pushes the other out: 0x44332211 becomes 0x44112233.
        return (own ^ redBlue) | redBlue << 16 | redBlue >> 16;
    });
}

void Between(Pixel* to, const Pixel* upper, const Pixel* lower, int count, int share) {
    const Lanes shares = Lanes{} + static_cast<std::uint16_t>(share);
    // Reads and writes whole groups, so a count of 5 touches 8 pixels in each row.
    for (int i = 0; i < count; i += 4) Store(to + i, Mixed(Load(upper + i), Load(lower + i), shares));
}

void Stretch(Pixel* to, int count, const Bitmap& from, int row, int start, int step) {
    const Pixel* texels = from.Row(row);
    const int end = (from.Size().x - 1) * texel;
    Four places = Four{0, 1, 2, 3} * static_cast<std::uint32_t>(step) + static_cast<std::uint32_t>(start);
    for (int i = 0; i < count; i += 4, start += 4 * step, places += static_cast<std::uint32_t>(4 * step)) {
        // Each place needs a right neighbour. The places are evenly spaced, so checking the outer
        // two is enough, whatever the sign of the step.
        if (std::min(start, start + 3 * step) < 0 || std::max(start, start + 3 * step) >= end) { // the sheet's edge
            Sample(to + i, 4, from, {start, row * texel}, {step, 0});
            continue;
        }
        const Pixel *first = texels + (start >> 16), *last = texels + ((start + 3 * step) >> 16);
        const Lanes share = Places::ShareOf(places);
        // What moves has about a texel for each pixel, and the middle of a panel one for many.
        if (last == first + 3) Store(to + i, Mixed(Load(first), Load(first + 1), share));
        else if (last == first) Store(to + i, Mixed(Same(first[0]), Same(first[1]), share));
        else
            Store(to + i, MixPairs({first, texels + ((start + step) >> 16), texels + ((start + 2 * step) >> 16), last},
                                   0, share));
    }
}

void Sample(Pixel* to, int count, const Bitmap& from, glm::ivec2 start, glm::ivec2 step) {
    Places alongX(start.x, step.x, from.Size().x), alongY(start.y, step.y, from.Size().y);
    for (int i = 0; i < count; i += 4) {
        const Four placesX = alongX.Take(), placesY = alongY.Take(), x = placesX >> 16, y = placesY >> 16;
        const Pixel* const at[] = {&from.At(x[0], y[0]), &from.At(x[1], y[1]), &from.At(x[2], y[2]),
                                   &from.At(x[3], y[3])};
        const Lanes share = Places::ShareOf(placesX);
        // Mixes along x in the upper and the lower row, then between the two. The width serves as
        // the offset to the next row, so rows must follow each other in memory without gaps.
        Store(to + i, Mixed(MixPairs(at, 0, share), MixPairs(at, from.Size().x, share), Places::ShareOf(placesY)));
    }
}

} // namespace engine::rows
