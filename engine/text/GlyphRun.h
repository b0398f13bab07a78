#pragma once

#include "engine/drawing/Painter.h"
#include "engine/drawing/Picture.h"
#include "engine/text/TextBlock.h"

#include <map>

namespace engine {

struct Placement;

/// The pictures for `<sprite=n>`, by their numbers.
using IconSheet = std::map<int, Picture>;

/// Colours, outline and shadow of a text. Lengths are in units.
struct TextPaint {
    Color color;
    Color outlineColor{0, 0, 0, 1};
    float outline = 0;
    Color shadowColor{0, 0, 0, 1};
    glm::vec2 shadow{0}; ///< x points right, y down.
    bool operator==(const TextPaint&) const = default;
};

/// The triangles of a text, which are kept from frame to frame. Glyphs are drawn for the size that they have on the
/// screen, so that they are sharp. While a text grows or shrinks, glyphs of a similar size are stretched.
class GlyphRun {
public:
    /// Draws the text. Sprites that aren't in `icons` are taken from "look.json".
    void Draw(const TextBlock& block, const TextPaint& paint, const Placement& placement,
              const IconSheet* icons = nullptr);
    /// Call this when the text has changed.
    void Forget() { isBuilt = false; }

private:
    struct Sprite {
        int number;
        glm::vec2 place;
        float size;
    };
    struct Stroke {
        glm::vec2 place, size;
        Color color;
    };
    void AddStrokes(const TextBlock& block);
    Color ColorOf(const LetterStyle& style) const;
    float ScaleForGlyphs(float shownScale);
    void Build(const TextBlock& block);
    void AddLayer(const TextBlock& block, glm::vec2 shift, float outline, const Color* color);

    std::vector<Vertex> vertices; // in pixels from the upper left corner of the text
    std::vector<int> indices;
    std::vector<Sprite> sprites;
    std::vector<Stroke> strokes;
    TextPaint builtPaint;
    float pixelsPerUnit = 0, lastScale = 0;
    int framesAtRest = 0;
    unsigned atlasAge = 0;
    bool isBuilt = false;
};

} // namespace engine
