#pragma once

#include "engine/drawing/Painter.h"
#include "engine/drawing/Picture.h"
#include "engine/text/TextBlock.h"

#include <map>

namespace engine {

struct Placement;

/// What `<sprite=n>` shows.
using IconSheet = std::map<int, Picture>;

/// Colours and rims of a text. Lengths are units.
struct TextPaint {
    Color color;
    Color outlineColor{0, 0, 0, 1};
    float outline = 0;
    Color shadowColor{0, 0, 0, 1};
    glm::vec2 shadow{0}; ///< x right, y down.
    bool operator==(const TextPaint&) const = default;
};

/// The triangles of a text, kept from frame to frame. Glyphs are drawn once for the size that they have on the screen,
/// so they are sharp at any; while a text grows or shrinks, they are stretched until it rests.
class GlyphRun {
public:
    /// Icons that the own sheet lacks are those of the look.
    void Draw(const TextBlock& block, const TextPaint& paint, const Placement& placement,
              const IconSheet* icons = nullptr);
    /// The text has changed.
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
