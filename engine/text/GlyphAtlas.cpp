#include "engine/text/GlyphAtlas.h"

#include "engine/drawing/Sheets.h"
#include "engine/text/FontFace.h"

#include <cmath>
#include <memory>
#include <unordered_map>

namespace engine {
namespace {

constexpr int largestGlyph = 1024; // pixels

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

/// The spots on the sheet as it is now.
auto& Spots() {
    static auto* spots = new std::unordered_map<Key, GlyphAtlas::Spot, KeyHash>;
    static unsigned age = 0;
    if (age != GlyphAtlas::Age()) spots->clear();
    age = GlyphAtlas::Age();
    return *spots;
}

} // namespace

const Texture& GlyphAtlas::Sheet() { return Sheets::Shared(); }
unsigned GlyphAtlas::Age() { return static_cast<unsigned>(Sheet().Sheet()->number); }

const GlyphAtlas::Spot& GlyphAtlas::Find(const FontFace& face, std::uint32_t glyph, float pixelSize, float outline,
                                         int shift) {
    const auto sizeStep = static_cast<std::uint32_t>(std::lround(pixelSize * 8));
    const auto outlineStep = static_cast<std::uint32_t>(std::lround(outline * 8));
    const Key key{&face, glyph, sizeStep << 12 | (outlineStep & 0x3ff) << 2 | static_cast<std::uint32_t>(shift)};
    const auto& known = Spots();
    if (const auto found = known.find(key); found != known.end()) return found->second;

    const GlyphImage image = face.Draw(glyph, static_cast<float>(sizeStep) / 8, static_cast<float>(outlineStep) / 8,
                                       static_cast<float>(shift) / 4);
    GlyphAtlas::Spot spot;
    const glm::ivec2 size(image.width, image.height);
    if (size.x > 0 && size.y > 0 && size.x < largestGlyph && size.y < largestGlyph) {
        Bitmap rimmed(size + 2, {255, 255, 255, 0});
        for (int y = 0; y < size.y; ++y)
            for (int x = 0; x < size.x; ++x)
                rimmed.At(x + 1, y + 1).a = image.coverage[static_cast<std::size_t>(y) * size.x + x];
        const Texture placed = Sheets::PlaceShared(rimmed);
        spot = {placed.OnSheet({0, 0}), placed.OnSheet({1, 1}), {image.left, -image.top}, size};
    }
    return Spots().emplace(key, spot).first->second;
}

} // namespace engine
