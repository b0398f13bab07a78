/*
 * Turns a laid-out text into triangles and paints them at any placement. `Draw` lets
 * `ScaleForGlyphs` choose a resolution, calls `Build` if that, the paint, the text or the atlas
 * has changed, and then moves a copy of the vertices into place. Vertices are in pixels at
 * `pixelsPerUnit`, whereas sprites and strokes stay in units. `ScaleForGlyphs` counts calls as
 * frames, so a run should be drawn once per frame.
 */
#include "engine/text/GlyphRun.h"

#include "engine/drawing/PictureDrawing.h"
#include "engine/drawing/PictureStore.h"
#include "engine/text/FontFace.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/Look.h"

#include <cmath>
#include <glm/common.hpp>

namespace engine {
namespace {

constexpr float slant = 0.2f;         // of italic letters, as a share of their height
constexpr float smallType = 28;       // in pixels; smaller letters are positioned in quarters of a pixel
constexpr float spriteMiddle = 0.32f; // above the baseline, as a share of the type size
constexpr int steadyFrames = 5;
constexpr float movingStep = 1.25f; // ratio between the glyph sizes that texts in motion use
constexpr float strokeThickness = 0.08f;

// The tolerance is a share of `b`, so with `b` at 0, as before the first build, no positive scale
// is near.
bool IsNear(float a, float b) { return std::abs(a - b) <= 0.01f * b; }

} // namespace

Color GlyphRun::ColorOf(const LetterStyle& style) const {
    // A style's own colour still fades with the whole text: 0.5 in the style and 0.5 in the paint
    // give 0.25.
    return style.color ? style.color->WithAlpha(style.color->a * builtPaint.color.a) : builtPaint.color;
}

void GlyphRun::AddStrokes(const TextBlock& block) {
    strokes.clear();
    for (const TextBlock::Glyph& glyph : block.Glyphs()) {
        const LetterStyle& style = block.Source().runs[glyph.run].style;
        if (!style.struck) continue;
        // The line is at least one pixel thick. Size 20 gives 1.6 units, but at half a pixel per
        // unit the minimum of 2 units wins.
        const float thickness = std::max(glyph.size * strokeThickness, 1 / pixelsPerUnit);
        const glm::vec2 place(glyph.pen.x, glyph.pen.y - glyph.size * spriteMiddle - thickness / 2);
        strokes.push_back({place, {glyph.advance, thickness}, ColorOf(style)});
    }
}

void GlyphRun::AddLayer(const TextBlock& block, glm::vec2 shift, float outline, const Color* color) {
    const auto& runs = block.Source().runs;
    for (const TextBlock::Glyph& glyph : block.Glyphs()) {
        if (glyph.face == nullptr) continue;
        const float pixelSize = glyph.size * pixelsPerUnit;
        glm::vec2 pen = (glyph.pen + shift) * pixelsPerUnit;
        pen.y = std::round(pen.y);
        // For small type, 10.6 becomes 42 quarters: pixel 10 and shift 2. For larger type it
        // becomes 44: pixel 11 and shift 0. Rounding down keeps the shift between 0 and 3 even
        // left of zero: -0.3 gives pixel -1 and shift 2.
        const float quarters = pixelSize < smallType ? std::floor(pen.x * 4) : std::round(pen.x) * 4;
        pen.x = std::floor(quarters / 4);
        const auto& spot = GlyphAtlas::Find(*glyph.face, glyph.id, pixelSize, outline * pixelsPerUnit,
                                            static_cast<int>(quarters - pen.x * 4));
        // Spaces have no image, and neither do glyphs that are too large for the atlas.
        if (spot.size.x <= 0) continue;

        const LetterStyle& style = runs[glyph.run].style;
        const Color shown = color != nullptr ? *color : ColorOf(style);
        const int first = static_cast<int>(vertices.size());
        for (int i = 0; i < 4; ++i) {
            // The corners run from the upper left to the upper right, lower right and lower left.
            // The indices below rely on this order.
            const glm::vec2 corner(i == 1 || i == 2, i >= 2);
            Vertex vertex;
            const glm::vec2 fromPen = spot.offset + spot.size * corner;
            // Above the baseline y is negative, so a point 20 pixels up moves 4 to the right,
            // while the baseline stays in place.
            vertex.position = pen + fromPen - glm::vec2(style.italic ? fromPen.y * slant : 0, 0);
            vertex.uv = glm::mix(spot.uvMin, spot.uvMax, corner);
            vertex.SetColor(shown);
            vertices.push_back(vertex);
        }
        for (const int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(first + corner);
    }
}

void GlyphRun::Build(const TextBlock& block) {
    for (int attempt = 0; attempt < 2; ++attempt) { // repeat this if the atlas has begun another sheet in the meantime
        vertices.clear();
        indices.clear();
        // The age is taken before the glyphs are looked up. If the second attempt also meets a new
        // sheet, the ages differ at the next `Draw`, which builds again.
        atlasAge = GlyphAtlas::Age();
        const float alpha = builtPaint.color.a;
        const Color shadow = builtPaint.shadowColor.WithAlpha(builtPaint.shadowColor.a * alpha);
        const Color rim = builtPaint.outlineColor.WithAlpha(builtPaint.outlineColor.a * alpha);
        // Layers are added from back to front. The shadow has the width of the outline too, so it
        // matches the outlined letters.
        if (builtPaint.shadow != glm::vec2(0)) AddLayer(block, builtPaint.shadow, builtPaint.outline, &shadow);
        if (builtPaint.outline > 0) AddLayer(block, {0, 0}, builtPaint.outline, &rim);
        AddLayer(block, {0, 0}, 0, nullptr);
        if (atlasAge == GlyphAtlas::Age()) break;
    }
    AddStrokes(block);
    sprites.clear();
    for (const TextBlock::Glyph& glyph : block.Glyphs()) {
        const int sprite = block.Source().runs[glyph.run].style.sprite;
        if (glyph.face != nullptr || sprite < 0) continue;
        const float size = glyph.advance; // sprites are square
        sprites.push_back({sprite, {glyph.pen.x, glyph.pen.y - glyph.size * spriteMiddle - size / 2}, size});
    }
}

float GlyphRun::ScaleForGlyphs(float shownScale) {
    const bool isNew = pixelsPerUnit == 0;
    // `lastScale` stays put during small changes, so a slow drift adds up until it counts as
    // motion.
    if (IsNear(shownScale, lastScale)) framesAtRest = std::min(framesAtRest + 1, steadyFrames);
    else framesAtRest = 0, lastScale = shownScale;
    if (IsNear(shownScale, pixelsPerUnit)) return pixelsPerUnit;
    if (isNew || framesAtRest == steadyFrames || PictureStore::CurrentSizePolicy() == PictureStore::SizePolicy::Exact)
        return shownScale;
    const float stretch = shownScale / pixelsPerUnit;
    // In motion, glyphs are stretched within these limits rather than drawn anew in each frame.
    if (stretch > 0.7f && stretch < 1.4f) return pixelsPerUnit;
    // Rounds up to a power of 1.25: a scale of 1.5 gives 1.5625, so glyphs are shrunk slightly,
    // not enlarged. Texts in motion thus share a few sizes and don't fill the atlas with every
    // size in between.
    return std::pow(movingStep, std::ceil(std::log(shownScale) / std::log(movingStep)));
}

void GlyphRun::Draw(const TextBlock& block, const TextPaint& paint, const Placement& placement,
                    const IconSheet* icons) {
    const float scale = placement.Scale().y;
    // Written this way, the test also rejects NaN. The logarithm and the divisions by the scale
    // need a positive number.
    if (!(scale > 0)) return;
    const float wanted = ScaleForGlyphs(scale);
    if (!isBuilt || wanted != pixelsPerUnit || paint != builtPaint || atlasAge != GlyphAtlas::Age()) {
        isBuilt = true;
        pixelsPerUnit = wanted;
        builtPaint = paint;
        Build(block);
    }

    // Static so that its memory is reused. The vertices themselves must stay unmoved for the next
    // frame.
    static std::vector<Vertex> moved;
    moved = vertices;
    const bool isUpright =
        placement.right.y == 0 && placement.down.x == 0 && placement.right.x > 0 && placement.down.y > 0;
    if (isUpright && IsNear(scale, pixelsPerUnit)) { // use exactly the pixels for which each glyph was drawn
        const glm::vec2 origin = glm::round(placement.origin);
        for (Vertex& vertex : moved) vertex.position += origin;
    } else {
        // Back to units first, since the placement applies the scale itself: at 2 pixels per unit,
        // 30 becomes 15.
        for (Vertex& vertex : moved) vertex.position = placement.At(vertex.position / pixelsPerUnit);
    }
    Painter::Triangles(&GlyphAtlas::Sheet(), moved, indices);

    // Keeps the text's axes and moves just the origin, so sprites and strokes turn and grow with
    // the letters.
    const auto from = [&](glm::vec2 place) { return Placement{placement.At(place), placement.right, placement.down}; };
    for (const Sprite& sprite : sprites) {
        const bool isOwn = icons != nullptr && icons->contains(sprite.number);
        drawing::Stretched(isOwn ? icons->at(sprite.number) : Look::TextIcon(sprite.number), from(sprite.place),
                           glm::vec2(sprite.size), {Color{1, 1, 1, paint.color.a}});
    }
    for (const Stroke& stroke : strokes) drawing::Plain(from(stroke.place), stroke.size, stroke.color);
}

} // namespace engine
