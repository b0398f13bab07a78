/*
 * Opens a font in two libraries at once: HarfBuzz turns letters into positioned glyphs, and
 * FreeType draws those glyphs. `Load` fills an `Impl` with both views of the same file, and the
 * constructor derives the metrics from it. The glyph numbers that `Shape` returns are the ones
 * that `Draw` expects. Both methods are const but change what `Impl` points to, namely the shared
 * buffer and the size set in the face, so calls on one face must not overlap.
 */
#include "engine/text/FontFace.h"

#include "engine/assets/Assets.h"

#include <cmath>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include FT_STROKER_H
#include <harfbuzz/hb-ot.h>
#include <harfbuzz/hb.h>
#include <optional>

namespace engine {
namespace {

// The library isn't released, because faces in static storage still need it when they are
// destroyed at exit.
FT_Library Library() {
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

// FreeType counts in 64ths of a pixel: 1.5 pixels become 96.
FT_F26Dot6 Fixed(float pixels) { return std::lround(pixels * 64); }

} // namespace

// Both libraries read `content` in place, so it must outlive them. The destructor's body runs
// before the members are destroyed, which ensures this. Its null checks let `Load` give up when
// only some of the fields are set.
struct FontFace::Impl {
    std::string content; // only for the game's own files; system files are read as needed
    FT_Face face = nullptr;
    hb_font_t* font = nullptr;
    hb_buffer_t* buffer = nullptr;
    float unitsPerEm = 1000;

    ~Impl() {
        if (buffer != nullptr) hb_buffer_destroy(buffer);
        if (font != nullptr) hb_font_destroy(font);
        if (face != nullptr) FT_Done_Face(face);
    }
};

FontFace::FontFace(std::unique_ptr<Impl> made) : impl(std::move(made)) {
    ascent = static_cast<float>(impl->face->ascender) / impl->unitsPerEm;
    // FreeType gives the descender as a negative number: -300 with 1000 units per em becomes 0.3.
    descent = static_cast<float>(-impl->face->descender) / impl->unitsPerEm;
    hb_position_t height = 0;
    // A font without this value keeps the default from the header.
    if (hb_ot_metrics_get_position(impl->font, HB_OT_METRICS_TAG_CAP_HEIGHT, &height))
        capHeight = static_cast<float>(height) / impl->unitsPerEm;
}
FontFace::~FontFace() = default;

std::unique_ptr<FontFace> FontFace::Load(const std::string& path, int index) {
    auto impl = std::make_unique<Impl>();
    hb_blob_t* blob = nullptr;
    if (path.starts_with('/')) {
        if (FT_New_Face(Library(), path.c_str(), index, &impl->face) != 0) return nullptr;
        blob = hb_blob_create_from_file(path.c_str());
    } else {
        std::optional<std::string> content = Assets::TryRead(path);
        if (!content) return nullptr;
        impl->content = std::move(*content);
        const auto* bytes = reinterpret_cast<const FT_Byte*>(impl->content.data());
        if (FT_New_Memory_Face(Library(), bytes, static_cast<FT_Long>(impl->content.size()), index, &impl->face) != 0)
            return nullptr;
        // The blob only points into `impl->content` and has no function to free it. The string
        // stays at its address because the `Impl` is on the heap and just its pointer moves.
        blob = hb_blob_create(impl->content.data(), impl->content.size(), HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    }
    if (!FT_IS_SCALABLE(impl->face)) return nullptr;
    hb_face_t* face = hb_face_create(blob, index);
    // HarfBuzz counts references: the face holds the blob and the font holds the face. After both
    // are released here, destroying the font frees all three.
    hb_blob_destroy(blob);
    impl->unitsPerEm = impl->face->units_per_EM;
    impl->font = hb_font_create(face);
    hb_face_destroy(face);
    hb_ot_font_set_funcs(impl->font);
    impl->buffer = hb_buffer_create();
    return std::unique_ptr<FontFace>(new FontFace(std::move(impl)));
}

bool FontFace::Has(char32_t letter) const { return FT_Get_Char_Index(impl->face, letter) != 0; }

void FontFace::Shape(std::u32string_view text, int begin, int end, const std::string& language,
                     std::vector<ShapedGlyph>& glyphs) const {
    hb_buffer_t* buffer = impl->buffer;
    hb_buffer_clear_contents(buffer);
    // The whole text is passed with a range, so that letters next to the range can affect joined
    // forms. The clusters therefore count from the start of the text, not from `begin`.
    hb_buffer_add_utf32(buffer, reinterpret_cast<const std::uint32_t*>(text.data()), static_cast<int>(text.size()),
                        static_cast<unsigned>(begin), end - begin);
    hb_buffer_set_language(buffer, hb_language_from_string(language.data(), static_cast<int>(language.size())));
    // This fills in the script and direction from the letters. It keeps the language, which is
    // already set. Right-to-left text comes out in visual order, from left to right.
    hb_buffer_guess_segment_properties(buffer);
    hb_shape(impl->font, buffer, nullptr, 0);
    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, &count);
    const float em = impl->unitsPerEm;
    for (unsigned i = 0; i < count; ++i)
        glyphs.push_back(
            {infos[i].codepoint, static_cast<int>(infos[i].cluster), static_cast<float>(positions[i].x_advance) / em,
             static_cast<float>(positions[i].x_offset) / em, static_cast<float>(positions[i].y_offset) / em});
}

GlyphImage FontFace::Draw(std::uint32_t glyph, float pixelSize, float outline, float shift) const {
    GlyphImage image;
    FT_Face face = impl->face;
    // At 72 dots per inch, a point is a pixel, so the type size can be given in pixels.
    if (FT_Set_Char_Size(face, 0, Fixed(pixelSize), 72, 72) != 0) return image;
    if (FT_Load_Glyph(face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return image;
    // The outline moves before it is turned into pixels, so a shift of 0.25, or 16 units, changes
    // the coverage at the edges.
    FT_Outline_Translate(&face->glyph->outline, Fixed(shift), 0);

    FT_Glyph drawn = nullptr;
    if (FT_Get_Glyph(face->glyph, &drawn) != 0) return image;
    if (outline > 0) {
        FT_Stroker stroker = nullptr;
        FT_Stroker_New(Library(), &stroker);
        FT_Stroker_Set(stroker, Fixed(outline), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        // The arguments 0 and 1 choose the outer border and replace the former glyph. The filled
        // border covers the letter as well as its rim.
        FT_Glyph_StrokeBorder(&drawn, stroker, 0, 1);
        FT_Stroker_Done(stroker);
    }
    // On success this frees the outline and puts the bitmap glyph into `drawn`. `FT_Done_Glyph`
    // below thus frees the right object in either case.
    if (FT_Glyph_To_Bitmap(&drawn, FT_RENDER_MODE_NORMAL, nullptr, 1) == 0) {
        const auto* bitmapGlyph = reinterpret_cast<FT_BitmapGlyph>(drawn);
        const FT_Bitmap& bitmap = bitmapGlyph->bitmap;
        image = {
            static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows), bitmapGlyph->left, bitmapGlyph->top, {}};
        image.coverage.reserve(bitmap.width * bitmap.rows);
        for (unsigned row = 0; row < bitmap.rows; ++row) {
            // `pitch` is the distance between rows and can exceed the width, so rows are copied
            // singly to leave out the padding.
            const std::uint8_t* line = bitmap.buffer + static_cast<std::ptrdiff_t>(row) * bitmap.pitch;
            image.coverage.insert(image.coverage.end(), line, line + bitmap.width);
        }
    }
    FT_Done_Glyph(drawn);
    return image;
}

} // namespace engine
