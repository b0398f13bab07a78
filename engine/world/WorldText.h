#pragma once

#include "engine/text/GlyphRun.h"
#include "engine/world/Drawable.h"

namespace engine {

/// A text in the world, around the object's origin. It lies in the object's x-y plane, like a sprite.
class WorldText : public Drawable {
public:
    std::string text;
    std::string font = "display";
    float height = 0.5f; ///< Type size, in units.
    Color color;
    float outline = 0; ///< Width, in units.
    Color outlineColor{0, 0, 0, 1};
    bool facesCamera = false;
    glm::vec2 pivot{0.5f}; ///< Point of the text at the object's origin, from (0, 0) at the lower left to (1, 1).

    void Describe(Fields& f) override;
    void Draw(const View& view) override;

private:
    TextBlock block;
    GlyphRun run;
    std::string builtText, builtFont;
    float builtHeight = 0;
};

} // namespace engine
