#include "engine/drawing/Texture.h"

#include <algorithm>
#include <glm/common.hpp>

namespace engine {

TextureSheet::TextureSheet(Bitmap bitmap)
    : bitmap(std::move(bitmap)), coverage(this->bitmap.Size()), changedTo(this->bitmap.Size()) {
    coverage.Note(this->bitmap, {0, 0}, changedTo);
    static std::uint64_t made = 0;
    number = ++made;
}

void TextureSheet::Write(glm::ivec2 at, const Bitmap& part) {
    const glm::ivec2 end = at + part.Size();
    if (at.x < 0 || at.y < 0 || end.x > bitmap.Size().x || end.y > bitmap.Size().y)
        throw std::out_of_range("A part doesn't fit into its texture");
    for (int y = 0; y < part.Size().y; ++y) std::copy_n(part.Row(y), part.Size().x, bitmap.Row(at.y + y) + at.x);
    coverage.Note(bitmap, at, end);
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
