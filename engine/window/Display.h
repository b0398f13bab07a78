#pragma once

#include "engine/drawing/Frame.h"
#include "engine/drawing/cells/FrameCells.h"

#include <memory>

struct SDL_Window;

namespace engine {

/// Shows frames in a window.
class Display {
public:
    /// Uses the graphics card by default. If there is none, or the processor emulates it, draws in memory.
    static std::unique_ptr<Display> Open(SDL_Window* window);
    virtual ~Display() = default;
    virtual glm::ivec2 Size() const = 0; ///< In pixels.
    virtual const char* Name() const = 0;
    /// Shows a frame, stretched if its size isn't the window's. Only the changed cells differ from the last frame.
    virtual void Show(const Frame& frame, const FrameCells& cells) = 0;
};

} // namespace engine
