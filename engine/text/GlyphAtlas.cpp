/*
 * Caches drawn glyphs as places on a shared texture sheet. `Find` searches the newest page first,
 * then copies the pixels from the former page, and draws the glyph only if both fail. `ThePages`
 * compares the sheet's number at each call and starts an empty page when it has changed, so a
 * page's spots all belong to one sheet.
 */
#include "engine/text/GlyphAtlas.h"

#include "engine/drawing/Sheets.h"
#include "engine/text/FontFace.h"

#include <cmath>
#include <glm/common.hpp>
#include <memory>
#include <unordered_map>

namespace engine {
namespace {

constexpr int largestGlyph = 1024; // pixels

struct Key {
    const FontFace* face;
    std::uint32_t glyph;
    std::uint32_t look; // size and outline in eighths of a pixel, shift in quarters
    bool operator==(const Key&) const = default;
};
struct KeyHash {
    std::size_t operator()(const Key& key) const {
        // The lowest bits of an address hardly differ between aligned objects, so they are
        // dropped.
        return (reinterpret_cast<std::uintptr_t>(key.face) >> 4) * 31 + key.glyph * 0x9e3779b1u +
               key.look * 0x85ebca6bu;
    }
};

/// The glyphs on one sheet.
struct Page {
    // A page doesn't keep its sheet alive. If the sheet is gone, `Copy` finds nothing and the
    // glyph is drawn again.
    std::weak_ptr<TextureSheet> sheet;
    unsigned age = 0;
    std::unordered_map<Key, GlyphAtlas::Spot, KeyHash> spots;
};
struct Pages {
    // When a sheet is full, all texts move to a new one. Their glyphs are copied from the former sheet, which is
    // quicker than drawing them again.
    Page newest, former;
};

Pages& ThePages() {
    static auto* pages = new Pages;
    if (pages->newest.age != GlyphAtlas::Age())
        pages->former = std::exchange(pages->newest, {GlyphAtlas::Sheet().Sheet(), GlyphAtlas::Age()});
    return *pages;
}

GlyphAtlas::Spot Place(const Bitmap& padded, glm::vec2 offset) {
    const Texture placed = Sheets::PlaceShared(padded);
    return {placed.OnSheet({0, 0}), placed.OnSheet({1, 1}), offset, placed.Size()};
}

std::optional<GlyphAtlas::Spot> Copy(const Page& page, const Key& key) {
    const auto found = page.spots.find(key);
    const auto sheet = page.sheet.lock();
    if (found == page.spots.end() || !sheet || found->second.size.x <= 0) return std::nullopt;
    const GlyphAtlas::Spot& spot = found->second;
    // This turns the share of the sheet back into pixels: 0.25 of 2048 is 512. Rounding removes
    // the float error. The spot excludes the border of one pixel, so the part to copy starts at
    // 511 and is two pixels larger.
    const glm::ivec2 origin = glm::round(spot.uvMin * glm::vec2(sheet->bitmap.Size()));
    return Place(sheet->bitmap.Part(origin - 1, glm::ivec2(spot.size) + 2), spot.offset);
}

GlyphAtlas::Spot Place(const GlyphImage& image) {
    const glm::ivec2 size(image.width, image.height);
    if (size.x <= 0 || size.y <= 0 || size.x >= largestGlyph || size.y >= largestGlyph) return {};
    // The transparent border keeps neighbouring glyphs out when the sheet is sampled between
    // pixels.
    Bitmap padded(size + 2, {255, 255, 255, 0});
    for (int y = 0; y < size.y; ++y)
        for (int x = 0; x < size.x; ++x)
            padded.At(x + 1, y + 1).a = image.coverage[static_cast<std::size_t>(y) * size.x + x];
    // `top` points up but offsets point down, so 14 becomes -14.
    return Place(padded, {image.left, -image.top});
}

} // namespace

const Texture& GlyphAtlas::Sheet() { return Sheets::Shared(); }
unsigned GlyphAtlas::Age() { return static_cast<unsigned>(Sheet().Sheet()->number); }

const GlyphAtlas::Spot& GlyphAtlas::Find(const FontFace& face, std::uint32_t glyph, float pixelSize, float outline,
                                         int shift) {
    const auto sizeStep = static_cast<std::uint32_t>(std::lround(pixelSize * 8));
    const auto outlineStep = static_cast<std::uint32_t>(std::lround(outline * 8));
    // The shift, from 0 to 3, takes two bits, the outline ten and the size the rest. Size 20,
    // outline 1.5 and shift 3 give 160 << 12 | 12 << 2 | 3.
    const Key key{&face, glyph, sizeStep << 12 | (outlineStep & 0x3ff) << 2 | static_cast<std::uint32_t>(shift)};
    const auto& known = ThePages().newest.spots;
    if (const auto found = known.find(key); found != known.end()) return found->second;

    std::optional<Spot> spot = Copy(ThePages().former, key);
    // The rounded values are drawn, not the given ones, so that the image doesn't depend on who
    // asked first: 20.05 and 20 both give 20.
    if (!spot)
        spot = Place(face.Draw(glyph, static_cast<float>(sizeStep) / 8, static_cast<float>(outlineStep) / 8,
                               static_cast<float>(shift) / 4));
    // Call `ThePages` again, since `Place` may have begun another sheet.
    return ThePages().newest.spots.emplace(key, *spot).first->second;
}

} // namespace engine
