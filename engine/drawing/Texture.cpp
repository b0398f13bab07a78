/*
 * Keeps a sheet's pixels together with two records that have to follow each change: its coverage,
 * and the box of changes that the graphics card's copy lacks. A texture is a view of a sheet, with
 * its place converted once to the sheet's coordinates.
 */
#include "engine/drawing/Texture.h"

#include <algorithm>
#include <glm/common.hpp>

namespace engine {

// The first sheet gets number 1, which leaves 0 for figures without a sheet.
static std::uint64_t sheetsMade = 0;

TextureSheet::TextureSheet(glm::ivec2 size) : bitmap(size), coverage(size), number(++sheetsMade), changedTo(size) {}

TextureSheet::TextureSheet(Bitmap pixels)
    : bitmap(std::move(pixels)), coverage(bitmap.Size()), number(++sheetsMade), changedTo(bitmap.Size()) {
    coverage.Note(bitmap, {0, 0}, bitmap.Size());
}

void TextureSheet::Write(glm::ivec2 at, const Bitmap& part) {
    const glm::ivec2 end = at + part.Size();
    if (at.x < 0 || at.y < 0 || end.x > bitmap.Size().x || end.y > bitmap.Size().y)
        throw std::out_of_range("A part doesn't fit into its texture");
    for (int y = 0; y < part.Size().y; ++y) std::copy_n(part.Row(y), part.Size().x, bitmap.Row(at.y + y) + at.x);
    coverage.Note(bitmap, at, end);
    // An empty box means that nothing is pending, so the new part replaces it. Otherwise the box
    // grows to contain both.
    const bool unchanged = changedFrom == changedTo;
    changedFrom = unchanged ? at : glm::min(changedFrom, at);
    changedTo = unchanged ? end : glm::max(changedTo, end);
}

Texture::Texture(std::shared_ptr<TextureSheet> sheet, glm::ivec2 origin, glm::ivec2 size)
    : sheet(std::move(sheet)), origin(origin), size(size) {
    const glm::vec2 whole = this->sheet->bitmap.Size();
    uvOrigin = glm::vec2(origin) / whole;
    uvSize = glm::vec2(size) / whole;
}

} // namespace engine
