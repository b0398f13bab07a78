#pragma once

#include "engine/drawing/Frame.h"
#include "engine/drawing/cells/FrameCells.h"

#include <memory>

struct SDL_Window;

namespace engine {

/// Brings frames into a window.
class Display {
public:
    /// With the graphics card. In memory where there is none, or the processor imitates one.
    static std::unique_ptr<Display> Open(SDL_Window* window);
    virtual ~Display() = default;
    virtual glm::ivec2 Size() const = 0; ///< In pixels.
    virtual const char* Name() const = 0;
    /// Outside the changed cells the frame looks as the last one did. One of another size is stretched.
    virtual void Show(const Frame& frame, const FrameCells& cells) = 0;
};

} // namespace engine
