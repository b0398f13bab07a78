#pragma once

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

class Texture;

/// A picture asset, named by its path without the extension ("Icons/coin"). SVG pictures are drawn in the sizes
/// that are needed, so that they are sharp. A field of this type costs hardly anything until it is used.
class Picture {
public:
    Picture() = default;
    explicit Picture(std::string name);

    bool IsEmpty() const { return name.empty(); }
    const std::string& Name() const { return name; }
    glm::vec2 Size() const; ///< In units, as set by its author.
    /// Returns the nine-slice borders in units: left, top, right, bottom. They are 0 if the picture isn't sliced.
    glm::vec4 Border() const;
    /// Returns the texture for this size in pixels, which is valid until the end of the frame. Returns nullptr if there
    /// is no such picture (logged once), or if it has yet to be drawn for this frame. May return a texture of another
    /// size.
    const Texture* At(glm::vec2 pixels, bool greyscale = false) const;

    const std::string& ToText() const { return name; }
    void FromText(std::string_view text);
    bool operator==(const Picture& other) const { return name == other.name; }

    struct Source;
    struct Material;
    /// Returns the material that covers a panel's face, or nullptr if the picture has none.
    const Material* GetMaterial() const;

private:
    Source* Find() const;
    std::string name;
    mutable Source* source = nullptr; // owned by the picture store, which never frees it
};

} // namespace engine
