#pragma once

#include "engine/drawing/Picture.h"
#include "engine/drawing/Texture.h"

#include <list>
#include <string>

namespace engine {

/// What a panel is made of: a picture that is repeated over its face, so that its grain never stretches.
struct Picture::Material {
    Picture picture;
    glm::vec4 inset{0}; ///< From the panel's edges to the face, in units: left, top, right, bottom.
    float radius = 0;   ///< Of the face's corners.
};

/// What is known of one picture, and the textures it has been drawn into.
struct Picture::Source {
    struct Drawn {
        bool greyscale;
        Texture texture;
    };
    struct Wish {
        glm::ivec2 size;
        std::uint64_t first, last; ///< Frames.
    };

    std::string path; ///< Empty when there is no such picture.
    bool isVector = false;
    glm::vec2 size{0};
    glm::vec4 border{0};
    Material material;
    float light = 0;          ///< How much volume it gets.
    std::list<Drawn> drawn;   ///< A list, because their addresses are given away.
    std::vector<Wish> wishes; ///< Sizes that had to do with another one lately.
    bool isOrdered = false;   ///< A size of it is being drawn in the background.

    const Texture* At(glm::vec2 pixels, bool greyscale);

private:
    Texture* FindExact(glm::ivec2 wanted, bool greyscale);
    Texture* FindNearest(glm::ivec2 wanted, bool greyscale);
    bool IsSteady(glm::ivec2 wanted);
};

/// Keeps all pictures, and sees to it that they are drawn in the sizes that frames want.
class PictureStore {
public:
    static Picture::Source& Find(const std::string& name);

    /// Takes in what the background has finished. From now on pictures that are missing are noted, and left out.
    static void BeginFrame(glm::ivec2 screen);
    /// Draws what was missing, with all processors at once: a screen that opens needs dozens. True when there was
    /// something, so that the frame has to be made again.
    static bool DrawMissing();

    enum class SizePolicy {
        Exact, ///< Each picture in just the size that is wanted, also one that changes all the time: for a still.
        Near,  ///< While a picture grows or shrinks, a size near to it will do.
        /// And no frame waits for a large picture, a sharper one or one for the window's new size: what there is
        /// stretches meanwhile.
        Background
    };
    static SizePolicy CurrentSizePolicy();
    static void SetSizePolicy(SizePolicy sizePolicy);
    static void WaitForBackground();
};

} // namespace engine
