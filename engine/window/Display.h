#pragma once

#include "engine/drawing/Frame.h"
#include "engine/drawing/cells/FrameCells.h"

struct SDL_Window;

namespace engine {

/// Brings frames into a window.
class Display {
public:
    virtual ~Display() = default;
    virtual glm::ivec2 Size() const = 0; ///< In pixels.
    /// Outside the changed cells the frame looks as the last one did.
    virtual void Show(const Frame& frame, const FrameCells& cells) = 0;
};

} // namespace engine
