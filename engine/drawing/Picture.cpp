/*
 * Looks up a picture's entry in the store on first use and remembers it, so that size, border,
 * material and textures need no further search by name.
 */
#include "engine/drawing/Picture.h"

#include "engine/drawing/PictureStore.h"

namespace engine {

Picture::Picture(std::string name) : name(std::move(name)) {}

void Picture::FromText(std::string_view text) {
    name = text;
    source = nullptr;
}

Picture::Source* Picture::Find() const {
    // The store returns an entry even if loading failed, so this is nullptr only for an empty
    // name.
    if (source == nullptr && !name.empty()) source = &PictureStore::Find(name);
    return source;
}

glm::vec2 Picture::Size() const { return Find() != nullptr ? source->size : glm::vec2(0); }
glm::vec4 Picture::Border() const { return Find() != nullptr ? source->border : glm::vec4(0); }
const Picture::Material* Picture::GetMaterial() const {
    return Find() != nullptr && !source->material.picture.IsEmpty() ? &source->material : nullptr;
}
const Texture* Picture::At(glm::vec2 pixels, bool greyscale) const {
    return Find() != nullptr ? source->At(pixels, greyscale) : nullptr;
}

} // namespace engine
