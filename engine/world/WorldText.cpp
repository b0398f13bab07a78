#include "engine/world/WorldText.h"

#include "engine/drawing/PictureDrawing.h"

namespace engine {

static const Registered<WorldText> registeredWorldText;

void WorldText::Describe(Fields& f) {
    Drawable::Describe(f);
    f("text", text)("font", font)("height", height)("color", color)("outline", outline)("outlineColor", outlineColor);
    f("facesCamera", facesCamera)("pivot", pivot);
}

void WorldText::Draw(const View& view) {
    if (text.empty() || color.a <= 0) return;
    if (text != builtText || font != builtFont || height != builtHeight) {
        TextFormat format{.font = font, .size = height * pictureUnitsPerUnit, .wrap = TextWrap::Never, .align = 0.5f};
        format.minSize = format.size;
        block = TextBlock(Markup::Read(text), format);
        run.Forget();
        builtText = text;
        builtFont = font;
        builtHeight = height;
    }
    const TextPaint paint{.color = color,
                          .outlineColor = outlineColor.WithAlpha(outlineColor.a * color.a),
                          .outline = outline * pictureUnitsPerUnit};
    run.Draw(block, paint, PlaceRectangle(view, block.Size(), facesCamera, pivot));
}

} // namespace engine
