#pragma once

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

class Texture;

/// A picture asset, named by its path without ending ("Icons/coin"). SVG pictures are drawn once per size, so they are
/// sharp at any; a field of this type costs nothing until it is drawn.
class Picture {
public:
    Picture() = default;
    explicit Picture(std::string name);

    bool IsEmpty() const { return name.empty(); }
    const std::string& Name() const { return name; }
    glm::vec2 Size() const; ///< As drawn by its author, in units.
    /// Nine-slice borders in units: left, top, right, bottom. Zero when the picture isn't sliced.
    glm::vec4 Border() const;
    /// The texture for this many pixels, made or found; it is yours until the frame ends. None when there is no such
    /// picture (logged once). While the size changes from frame to frame, one of nearly that size is taken.
    const Texture* At(glm::vec2 pixels, bool greyscale = false) const;

    const std::string& ToText() const { return name; }
    void FromText(std::string_view text);
    bool operator==(const Picture& other) const { return name == other.name; }

    struct Source;
    struct Material;
    /// None for a picture that is only its nine slices.
    const Material* GetMaterial() const;

private:
    Source* Find() const;
    std::string name;
    mutable Source* source = nullptr; // of the picture store, which keeps it forever
};

} // namespace engine
