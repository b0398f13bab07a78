#pragma once

#include "engine/drawing/Picture.h"
#include "engine/drawing/Texture.h"

#include <list>
#include <string>

namespace engine {

struct SharedSheet;

/// What is known of one picture, and the textures it has been drawn into.
struct Picture::Source {
    struct Drawn {
        glm::ivec2 size;
        bool greyscale;
        SharedSheet* sheet;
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
    std::list<Drawn> drawn;   ///< A list, because their addresses are given away.
    std::vector<Wish> wishes; ///< Sizes that had to do with another one lately.

    const Texture* At(glm::vec2 pixels, bool greyscale);

    /// Draws it into memory. May be called from any thread.
    Bitmap Render(glm::ivec2 wanted, bool greyscale) const;
    const Texture* Keep(Bitmap bitmap, glm::ivec2 wanted, bool greyscale);

private:
    Drawn* FindExact(glm::ivec2 wanted, bool greyscale);
    Drawn* FindNear(glm::ivec2 wanted, bool greyscale);
    bool IsSteady(glm::ivec2 wanted);
};

/// Keeps all pictures and the sheets that their textures lie on. Small ones share sheets, so that a crowd of sprites is
/// drawn in one call.
class PictureStore {
public:
    static Picture::Source& Find(const std::string& name);

    /// Frees the sheet that was of no use for longest when there are more than the memory limit allows. From now on
    /// pictures that are missing are noted, and left out.
    static void BeginFrame();
    /// Draws what was missing, with all processors at once: a screen that opens needs dozens. True when there was
    /// something, so that the frame has to be drawn again.
    static bool DrawMissing();
    static void SetMemoryLimit(std::size_t bytes);

    /// Draws every picture in exactly the size it is wanted in, also one that changes its size all the time: for a
    /// still.
    static void SetExact(bool exact);

private:
    static void Free(SharedSheet& sheet);
};

} // namespace engine
