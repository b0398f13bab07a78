#pragma once

#include "engine/drawing/Picture.h"
#include "engine/drawing/Texture.h"

#include <list>
#include <string>

namespace engine {

/// The material of a panel: a picture that is repeated over its face, so that the grain is never stretched.
struct Picture::Material {
    Picture picture;
    glm::vec4 inset{0}; ///< Distance from the panel's edges to its face, in units: left, top, right, bottom.
    float radius = 0;   ///< Radius of the face's corners.
};

/// What is known about one picture, and its textures.
struct Picture::Source {
    struct Drawn {
        bool greyscale;
        Texture texture;
    };
    struct Wish {
        glm::ivec2 size;
        std::uint64_t first, last; ///< Frame numbers.
    };

    std::string path; ///< Empty if there is no such picture, or if it can't be read.
    bool isVector = false;
    glm::vec2 size{0};
    glm::vec4 border{0};
    Material material;
    float light = 0;          ///< How strongly the picture is lit (see `Light`).
    std::list<Drawn> drawn;   ///< A list, since its elements' addresses are handed out.
    std::vector<Wish> wishes; ///< Sizes that were requested recently, but shown with a texture of a similar size.
    bool isOrdered = false;   ///< Whether a size is being drawn in the background.

    const Texture* At(glm::vec2 pixels, bool greyscale);

private:
    Texture* FindExact(glm::ivec2 wanted, bool greyscale);
    Texture* FindNearest(glm::ivec2 wanted, bool greyscale);
    bool IsSteady(glm::ivec2 wanted);
};

/// Keeps all pictures, and draws them in the sizes that frames need.
class PictureStore {
public:
    static Picture::Source& Find(const std::string& name);

    /// Adds pictures that were finished in the background. From now on, the frame leaves out pictures that haven't been
    /// drawn yet, until `DrawMissing` has drawn them.
    static void BeginFrame(glm::ivec2 screen);
    /// Draws the missing pictures on several threads, since a newly opened screen needs dozens. Returns true if there
    /// were any, so that the frame has to be made again.
    static bool DrawMissing();

    enum class SizePolicy {
        /// Never replaces a size with a similar one, even if it changes all the time. For still images.
        Exact,
        Near, ///< Uses a similar size while a picture grows or shrinks.
        /// Like `Near`. In addition, no frame waits for a large picture, for a slightly sharper one, or for one in the
        /// window's new size. Existing textures, or small versions, are stretched in the meantime.
        Background
    };
    static SizePolicy CurrentSizePolicy();
    static void SetSizePolicy(SizePolicy sizePolicy);
    static void WaitForBackground();
};

} // namespace engine
