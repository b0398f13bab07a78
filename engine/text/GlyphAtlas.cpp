#include "engine/text/GlyphAtlas.h"

#include "engine/drawing/Texture.h"
#include "engine/text/FontFace.h"

#include <cmath>
#include <memory>
#include <unordered_map>

namespace engine {
namespace {

constexpr int sheetSize = 2048;
constexpr int gap = 1; // keeps neighbours out of smoothed edges

struct Key {
    const FontFace* face;
    std::uint32_t glyph;
    std::uint32_t look; // size and outline in eighths of a pixel, shift
    bool operator==(const Key&) const = default;
};
struct KeyHash {
    std::size_t operator()(const Key& key) const {
        return (reinterpret_cast<std::uintptr_t>(key.face) >> 4) * 31 + key.glyph * 0x9e3779b1u +
               key.look * 0x85ebca6bu;
    }
};

struct Atlas {
    std::unique_ptr<Texture> sheet = std::make_unique<Texture>(Bitmap({sheetSize, sheetSize}, {255, 255, 255, 0}));
    std::unordered_map<Key, GlyphAtlas::Spot, KeyHash> spots;
    glm::ivec2 next{gap};
    int rowHeight = 0;
    unsigned age = 1;

    /// Glyphs fill rows from the left; false when the sheet is full.
    bool Reserve(glm::ivec2 size) {
        if (next.x + size.x + gap > sheetSize) next = {gap, next.y + rowHeight + gap}, rowHeight = 0;
        rowHeight = std::max(rowHeight, size.y);
        return next.y + size.y + gap <= sheetSize;
    }
    void Clear() {
        spots.clear();
        next = glm::ivec2(gap);
        rowHeight = 0;
        ++age;
        sheet->Write({0, 0}, Bitmap({sheetSize, sheetSize}, {255, 255, 255, 0}));
    }
};
Atlas& Shared() {
    static auto* atlas = new Atlas;
    return *atlas;
}

} // namespace

const Texture& GlyphAtlas::Sheet() { return *Shared().sheet; }
unsigned GlyphAtlas::Age() { return Shared().age; }

const GlyphAtlas::Spot& GlyphAtlas::Find(const FontFace& face, std::uint32_t glyph, float pixelSize, float outline,
                                         int shift) {
    Atlas& atlas = Shared();
    const auto sizeStep = static_cast<std::uint32_t>(std::lround(pixelSize * 8));
    const auto outlineStep = static_cast<std::uint32_t>(std::lround(outline * 8));
    const Key key{&face, glyph, sizeStep << 12 | (outlineStep & 0x3ff) << 2 | static_cast<std::uint32_t>(shift)};
    if (const auto found = atlas.spots.find(key); found != atlas.spots.end()) return found->second;

    const GlyphImage image = face.Draw(glyph, static_cast<float>(sizeStep) / 8, static_cast<float>(outlineStep) / 8,
                                       static_cast<float>(shift) / 4);
    GlyphAtlas::Spot spot;
    const glm::ivec2 size(image.width, image.height);
    if (size.x > 0 && size.y > 0 && size.x < sheetSize / 2 && size.y < sheetSize / 2) {
        if (!atlas.Reserve(size)) {
            atlas.Clear();
            atlas.Reserve(size);
        }
        Bitmap pixels(size);
        for (int y = 0; y < size.y; ++y)
            for (int x = 0; x < size.x; ++x)
                pixels.At(x, y) = {255, 255, 255, image.coverage[static_cast<std::size_t>(y) * size.x + x]};
        atlas.sheet->Write(atlas.next, pixels);
        spot = {glm::vec2(atlas.next) / float(sheetSize),
                glm::vec2(atlas.next + size) / float(sheetSize),
                {image.left, -image.top},
                size};
        atlas.next.x += size.x + gap;
    }
    return atlas.spots.emplace(key, spot).first->second;
}

} // namespace engine
