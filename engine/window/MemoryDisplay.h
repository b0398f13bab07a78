#pragma once

#include "engine/drawing/MemoryTarget.h"
#include "engine/window/Display.h"

namespace engine {

/// Draws without a graphics card, and only what has changed.
class MemoryDisplay : public Display {
public:
    /// None on a machine with a card, and where the desktop takes no pixels from memory.
    static std::unique_ptr<Display> OpenIfBetter(SDL_Window* window);
    explicit MemoryDisplay(SDL_Window* window) : window(window) {}

    glm::ivec2 Size() const override;
    void Show(const Frame& frame, std::span<const PixelBox> changed) override;

private:
    SDL_Window* window;
    MemoryTarget target{{0, 0}};
};

} // namespace engine
